using System.Globalization;
using System.Text;

namespace Bramblemane.Game;

/// <summary>
/// Saves what the player has, moments after it changed, and brings it to the server. Groups that changed in the same
/// step reach the disk together, so no crash can keep the price and lose the purchase.
/// </summary>
public sealed class StorageManager : Component
{
    public const string SavePrefix = "KT_SAVE_C3E71";
    public const string SaveExt = "sav";

    /// <summary>Spares the disk while something changes in every step.</summary>
    private const float SecondsBetweenSaves = 0.25f;
    private const float SecondsBetweenFailedSaves = 5;

    /// <summary>With less room than this, the disk is taken for the reason why the server lets nobody in.</summary>
    private const long LeastFreeBytes = 1024 * 1024;

    private readonly SaveFiles _files = new();
    private readonly List<DataCollection> _monitored = [];
    private readonly List<GroupUpload> _uploads = [];
    private List<DataCollection> _saving = [];
    private RewardPackageCollector? _collector;
    private Task _keeping = Task.CompletedTask;
    private Task _flushing = Task.CompletedTask;
    private int _lastKept;

    [Inject]
    private BackendManager _backendManager = null!;

    /// <summary>Stands over everything while nothing can be saved, and asks the player to look after the disk.</summary>
    [Required, Authored]
    private Template _troubleSign = null!;

    private SceneObject? _shownSign;

    /// <summary>The last save did not reach the disk.</summary>
    public bool HasTrouble => _shownSign is not null;

    /// <summary>The number of the save that will hold what changes now.</summary>
    public int NextSave { get; private set; } = 1;

    /// <summary>The number of the last save that is on the disk for good.</summary>
    public int LastSave { get; private set; }

    /// <summary>Everything that changed is on the disk.</summary>
    public bool IsSaved => LastSave == NextSave - 1 && !HasChanges;

    /// <summary>The player has been given rewards that the account does not hold yet.</summary>
    internal bool AwaitsRewards => _collector?.HoldsEarnings == true;

    /// <summary>The account has not heard of all items yet, nor of the coins inside some of them.</summary>
    internal bool AwaitsItems => _uploads.Exists(upload => upload is ItemsUpload { HoldsEarnings: true });

    private bool HasChanges => _monitored.Exists(group => group.HaveChangedData());

    public static string GetSavePath(string identifier) =>
        Path.Combine(Profile.AccountFolder, string.Format(CultureInfo.InvariantCulture, "{0}_{1}.{2}", SavePrefix, identifier, SaveExt));

    protected override void OnDestroy()
    {
        // The last steps of a run are saved like all others.
        Task.WaitAny(Task.WhenAll(_keeping, _flushing));
        _saving.ForEach(group => group.Unlock());
        try
        {
            SaveToFile(_monitored.FindAll(group => group.HaveChangedData()));
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            Log.W("The last save fails:", exception.Message);
        }
    }

    /// <summary>False for a text that cannot be read; the group is as it was then, and also when the text is too old.</summary>
    public static bool LoadFromMemory(ReadOnlySpan<byte> text, DataCollection collection, bool validateVersion)
    {
        if (!SaveText.TryDecodeJson(text, out var fields))
        {
            return false;
        }

        collection.Deserialize(fields, validateVersion);
        return true;
    }

    /// <summary>Reads the groups from this device. One without a file that can be read stays as it was.</summary>
    public void LoadFromFile(params IReadOnlyList<DataCollection> groups)
    {
        var texts = _files.Read(groups.Select(group => group.Identifier));
        foreach (var group in groups)
        {
            LoadFromMemory(texts.GetValueOrDefault(group.Identifier), group, validateVersion: false);
        }
    }

    /// <summary>
    /// Takes over the server's copy of a file group, unless the one here is newer: then that is sent as soon as the
    /// group is monitored. False in <paramref name="result"/> when the server gave no answer to build on.
    /// </summary>
    public Routine LoadFromFileStorageAsync(DataCollection collection, LoadResultContainer result) =>
        StartRoutine(CoLoadFromFileStorage(collection, result));

    /// <summary>
    /// Takes over the records that came with the login, unless those here are newer and were never sent. After a reset
    /// the server's always win.
    /// </summary>
    public void LoadFromKeyValue(DataCollection collection)
    {
        if (collection.DataVersion > _backendManager.UserDataVersion && !_backendManager.ResetSave)
        {
            collection.MarkAll();
            return;
        }

        collection.Deserialize(collection.ToKeys(), _backendManager.UserData);
        collection.DataVersion = _backendManager.UserDataVersion;
    }

    /// <summary>Writes groups at once, in the calling step.</summary>
    public void SaveToFile(params IReadOnlyList<DataCollection> groups)
    {
        if (groups.Count > 0)
        {
            Serialize(groups);
            Keep(groups);
            foreach (var group in groups)
            {
                group.Unlock();
            }
        }

        _files.Flush();
    }

    /// <summary>
    /// The user's own server refuses logins while the disk is full; a message about the connection would mislead then.
    /// </summary>
    public void ShowWhetherDiskIsFull() =>
        ShowTrouble(new DriveInfo(Profile.Folder).AvailableFreeSpace < LeastFreeBytes ? "The disk is full." : null);

    public void AddFileSaveMonitor(DataCollection collection) => Monitor(collection, null);

    public void AddKeyValueMonitor(DataCollection collection) => Monitor(collection, new RecordsUpload(collection, this, _backendManager));

    public void AddFileStorageMonitor(DataCollection collection) => Monitor(collection, new FileUpload(collection, this, _backendManager));

    public void AddCurrencyMonitor(DataCollection collection, VirtualCurrencyModel model) =>
        Monitor(collection, new CurrencyUpload(collection, this, _backendManager, model));

    public void AddItemsMonitor(DataCollection collection, ItemsModel model) =>
        Monitor(collection, new ItemsUpload(collection, this, _backendManager, model));

    public void AddRewardPackageMonitor(RewardPackageController controller)
    {
        _collector = new RewardPackageCollector(this, _backendManager, controller);
        StartRoutine(_collector.CoRun());
    }

    /// <summary>Brings what the player earned to the server now, so that it can be spent there. Gives up after a few seconds.</summary>
    public IEnumerator<Wait?> CoSendEarnings()
    {
        const float MostSeconds = 5;
        var last = Clock.RealTime + MostSeconds;
        var earnings = _uploads.OfType<ChangesUpload>().ToList();
        earnings.ForEach(upload => upload.IsUrgent = true);
        while ((AwaitsRewards || earnings.Exists(upload => upload.HoldsEarnings)) && Clock.RealTime < last)
        {
            _collector?.SendNow();
            yield return null;
        }

        earnings.ForEach(upload => upload.IsUrgent = false);
    }

    private static void Serialize(IReadOnlyList<DataCollection> groups)
    {
        foreach (var group in groups)
        {
            // Time alone is not enough: a clock set back must not make newer progress the older one.
            group.DataVersion = Math.Max(group is MonitorUserDataKeyValueStorage ? 0 : Clock.UtcNow.Ticks, group.DataVersion + 1);
            group.Serialize();
        }
    }

    private byte[][] Keep(IReadOnlyList<DataCollection> groups)
    {
        byte[][] texts = [.. groups.Select(group => group.BuildAndGet())];
        _files.Keep(groups.Select(group => group.Identifier).Zip(texts));
        return texts;
    }

    private IEnumerator<Wait?> CoLoadFromFileStorage(DataCollection collection, LoadResultContainer result)
    {
        var answered = BackendManager.FileStorageResult.Undefined;
        string? data = null;
        _backendManager.GetFileStorage((success, text) => (answered, data) = (success, text), collection.Identifier);
        yield return Wait.Until(() => answered != BackendManager.FileStorageResult.Undefined);
        result.Success = answered != BackendManager.FileStorageResult.Failed;
        if (!result.Success)
        {
            yield break;
        }

        var text = Encoding.UTF8.GetBytes(data ?? "");
        var isWhole = SaveText.TryDecodeJson(text, out var fields);
        if (!isWhole && answered == BackendManager.FileStorageResult.Success)
        {
            // A damaged copy stays damaged, however often it is fetched: play goes on with the save here, which then replaces it.
            SaveFiles.PutAside(collection.Identifier + "-server", text);
            Log.W("The server's copy of a save is damaged:", collection.Identifier);
        }

        if (!isWhole || !collection.Deserialize(fields, validateVersion: true))
        {
            collection.MarkAll();
        }
    }

    private void Monitor(DataCollection collection, GroupUpload? upload)
    {
        if (_monitored.Count == 0)
        {
            StartRoutine(CoSave());
            StartRoutine(CoFlush());
        }

        collection.PrepareSaving();
        _monitored.Add(collection);
        if (upload is not null)
        {
            _uploads.Add(upload);
            StartRoutine(upload.CoRun());
        }
    }

    private IEnumerator<Wait?> CoSave()
    {
        while (true)
        {
            yield return null;
            if (!HasChanges)
            {
                continue;
            }

            var save = NextSave++;
            var pause = Wait.RealSeconds(SecondsBetweenSaves);
            var groups = _saving = _monitored.FindAll(group => group.HaveChangedData());
            Serialize(groups);
            var keeping = Task.Run(() => Keep(groups));
            _keeping = keeping;
            yield return Wait.For(keeping);

            _saving = [];
            _lastKept = save;
            foreach (var (group, text) in groups.Zip(keeping.Result))
            {
                _uploads.Find(upload => upload.Group == group)?.OnSaved(text, save);
                group.Unlock();
            }

            yield return pause;
        }
    }

    /// <summary>Runs beside the saves, so that a slow disk never holds up the next one.</summary>
    private IEnumerator<Wait?> CoFlush()
    {
        while (true)
        {
            yield return null;
            if (LastSave == _lastKept)
            {
                continue;
            }

            var save = _lastKept;
            _flushing = Task.Run(_files.Flush);
            yield return Wait.For(_flushing);
            ShowTrouble(_flushing.Exception?.InnerException?.Message);
            if (HasTrouble)
            {
                yield return Wait.RealSeconds(SecondsBetweenFailedSaves);
            }
            else
            {
                LastSave = save;
            }
        }
    }

    private void ShowTrouble(string? failure)
    {
        if (failure is not null && _shownSign is null)
        {
            Log.W("Saving fails and will be tried again:", failure);
            _shownSign = _troubleSign.Instantiate();
            _shownSign.KeepForWholeRun();
        }
        else if (failure is null)
        {
            _shownSign?.Destroy();
            _shownSign = null;
        }
    }
}
