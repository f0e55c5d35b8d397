namespace Bramblemane.Game;

/// <summary>Brings one storage group to the server after it was saved here, however long that takes.</summary>
internal abstract class GroupUpload(DataCollection group, StorageManager storage, BackendManager backend)
{
    /// <summary>A burst of changes is sent as one.</summary>
    protected const float SecondsAfterSave = 3;

    private double _earliest;

    public DataCollection Group => group;

    protected StorageManager Storage => storage;

    protected BackendManager Backend => backend;

    /// <summary>
    /// The number of the save that contains what is to be sent. The upload waits for it, since the server must never know
    /// more than the disk.
    /// </summary>
    protected int NeededSave { get; set; } = 1;

    protected bool IsOnDisk => storage.LastSave >= NeededSave;

    protected bool IsDue => Clock.RealTime >= _earliest && !group.HaveChangedData() && !group.IsLocked;

    public abstract IEnumerator<Wait?> CoRun();

    public abstract void OnSaved(byte[] text, int save);

    protected void SendNotBefore(float seconds) => _earliest = Math.Max(_earliest, Clock.RealTime + seconds);
}

/// <summary>Sends the changed records of the key/value group; newer ones replace those still waiting.</summary>
internal sealed class RecordsUpload(DataCollection group, StorageManager storage, BackendManager backend) : GroupUpload(group, storage, backend)
{
    private const float UploadRetrySeconds = 2;

    private Dictionary<string, string> _waiting = [];
    private long _version;

    public override void OnSaved(byte[] text, int save)
    {
        if (Group.UploadFile)
        {
            NeededSave = save;
            Group.ToJsonKeyValue(_waiting);
            _version = Group.DataVersion;
        }
    }

    public override IEnumerator<Wait?> CoRun()
    {
        while (true)
        {
            if (_waiting.Count == 0 || !IsDue || !IsOnDisk)
            {
                yield return null;
                continue;
            }

            var sending = _waiting;
            _waiting = [];
            bool? isAccepted = null;
            Backend.UpdatePlayerData(
                (success, _) => isAccepted = success,
                sending,
                _version);
            yield return Wait.Until(() => isAccepted is not null);
            if (isAccepted == false)
            {
                foreach (var (key, json) in sending)
                {
                    _waiting.TryAdd(key, json);
                }

                SendNotBefore(UploadRetrySeconds);
            }
        }
    }
}

/// <summary>Sends the whole save text, always the newest, never a queue of them.</summary>
internal sealed class FileUpload(DataCollection group, StorageManager storage, BackendManager backend) : GroupUpload(group, storage, backend)
{
    private const float SecondsAfterSend = 10;

    private byte[]? _waiting;

    public override void OnSaved(byte[] text, int save)
    {
        if (Group.UploadFile)
        {
            NeededSave = save;
            _waiting = text;
            SendNotBefore(SecondsAfterSave);
        }
    }

    public override IEnumerator<Wait?> CoRun()
    {
        while (true)
        {
            if (_waiting is not { } sending || !IsDue || !IsOnDisk)
            {
                yield return null;
                continue;
            }

            _waiting = null;
            var result = BackendManager.FileStorageResult.Undefined;
            Backend.UpdateFileStorage(answered => result = answered, Group.Identifier, sending);
            yield return Wait.Until(() => result != BackendManager.FileStorageResult.Undefined);
            if (result == BackendManager.FileStorageResult.Failed)
            {
                _waiting ??= sending;
            }

            SendNotBefore(SecondsAfterSend);
        }
    }
}

/// <summary>
/// Sends changes instead of sums. What is sent, and under which number, is saved before it goes out: whatever
/// crashes, the same change is asked for again under the same number and counts once.
/// </summary>
internal abstract class ChangesUpload(DataCollection group, StorageManager storage, BackendManager backend) : GroupUpload(group, storage, backend)
{
    private const float SecondsAfterSend = 5;

    /// <summary>Something the server must know before the player can spend it there.</summary>
    public bool HoldsEarnings => HasChanges || HasBegun;

    /// <summary>The player waits for it. Ends when a send fails.</summary>
    public bool IsUrgent { get; set; }

    /// <summary>The server has not accepted everything yet.</summary>
    protected abstract bool HasChanges { get; }

    /// <summary>A part of the changes has its number.</summary>
    protected abstract bool HasBegun { get; }

    /// <summary>
    /// The changes take something that the account may not have been given yet. No account goes below nothing, so sent now
    /// they would cost less, and the player would have it again.
    /// </summary>
    protected abstract bool SpendsUncredited { get; }

    public override void OnSaved(byte[] text, int save) => SendNotBefore(SecondsAfterSave);

    public override IEnumerator<Wait?> CoRun()
    {
        while (true)
        {
            yield return null;
            if (!HoldsEarnings || !(IsUrgent || IsDue) || (!HasBegun && SpendsUncredited))
            {
                continue;
            }

            if (!HasBegun)
            {
                Begin();
                NeededSave = Storage.NextSave;
            }

            yield return Wait.Until(() => IsOnDisk);
            bool? isAccepted = null;
            Send(success => isAccepted = success);
            yield return Wait.Until(() => isAccepted is not null);
            if (isAccepted == true)
            {
                Settle();
            }

            IsUrgent &= isAccepted == true;
            SendNotBefore(SecondsAfterSend);
        }
    }

    /// <summary>Sets aside what will be sent, and marks it to be saved.</summary>
    protected abstract void Begin();

    protected abstract void Send(Action<bool> onComplete);

    /// <summary>Takes off what was accepted.</summary>
    protected abstract void Settle();
}

internal sealed class CurrencyUpload(DataCollection group, StorageManager storage, BackendManager backend, VirtualCurrencyModel model)
    : ChangesUpload(group, storage, backend)
{
    protected override bool HasChanges => model.SoftToSend != 0;

    protected override bool HasBegun => model.SendingNumber.Length > 0;

    protected override bool SpendsUncredited => model.SoftToSend < 0 && (Storage.AwaitsRewards || Storage.AwaitsItems);

    protected override void Begin()
    {
        model.Sending = model.SoftToSend;
        model.SendingNumber = ServerConnection.NewNumber();
        Group.MonitorOf(model).SetChanged();
    }

    protected override void Send(Action<bool> onComplete) =>
        Backend.AddSoftCurrency(success => onComplete(success), model.Sending, model.SendingNumber);

    protected override void Settle()
    {
        model.SettleSent();
        Group.MonitorOf(model).SetChanged();
    }
}

internal sealed class ItemsUpload(DataCollection group, StorageManager storage, BackendManager backend, ItemsModel model)
    : ChangesUpload(group, storage, backend)
{
    protected override bool HasChanges => model.ToSend.Exists(entry => entry.Count != 0);

    protected override bool HasBegun => model.SendingNumber.Length > 0;

    protected override bool SpendsUncredited => model.ToSend.Exists(entry => entry.Count < 0) && Storage.AwaitsRewards;

    protected override void Begin()
    {
        model.ToSend.RemoveAll(entry => entry.Count == 0);
        model.Sending = model.ToSend.ConvertAll(entry => new ItemsModel.Entry { Id = entry.Id, Count = entry.Count });
        model.SendingNumber = ServerConnection.NewNumber();
        Group.MonitorOf(model).SetChanged();
    }

    protected override void Send(Action<bool> onComplete) =>
        Backend.ChangeItems(success => onComplete(success), model.Sending.ConvertAll(entry => new ItemChange(entry.Id, entry.Count)), model.SendingNumber);

    protected override void Settle()
    {
        model.SettleSent();
        Group.MonitorOf(model).SetChanged();
    }
}
