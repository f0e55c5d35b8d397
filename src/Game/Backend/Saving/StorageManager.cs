using System.Globalization;

namespace Bramblemane.Game;

/// <summary>
/// Saves what the player has, moments after it changed, and brings it to the server. Groups that changed in the same
/// step reach the disk together, so no crash can keep the price and lose the purchase.
/// </summary>
public sealed class StorageManager : Component, IInjectable
{
    public const string SavePrefix = "KT_SAVE_C3E71";
    public const string SaveExt = "sav";

    /// <summary>Spares the disk while something changes in every step.</summary>
    private const float SecondsBetweenSaves = 0.25f;
    private const float SecondsBetweenFailedSaves = 5;

    private readonly List<DataCollection> _monitored = [];
    private readonly List<GroupUpload> _uploads = [];
    private List<DataCollection> _saving = [];
    private RewardPackageCollector? _collector;
    private Task? _writing;

    [Inject]
    private BackendManager _backendManager = null!;

    /// <summary>Stands over everything while nothing can be saved, and asks the player for room on the disk.</summary>
    [Required, Authored]
    private Template _troubleSign = null!;

    private SceneObject? _shownSign;

    /// <summary>The last save did not reach the disk.</summary>
    public bool HasTrouble => _shownSign is not null;

    /// <summary>The number of the save that will hold what changes now.</summary>
    public int NextSave { get; private set; } = 1;

    /// <summary>The number of the last save that reached the disk.</summary>
    public int LastSave { get; private set; }

    /// <summary>Everything that changed is on the disk.</summary>
    public bool IsSaved => _writing is null && !_monitored.Exists(group => group.HaveChangedData());

    public static string GetSavePath(string identifier) =>
        Path.Combine(Profile.Folder, string.Format(CultureInfo.InvariantCulture, "{0}_{1}.{2}", SavePrefix, identifier, SaveExt));

    public void OnBindComplete() => this.Inject();

    protected override void OnDestroy()
    {
        // The last steps of a run are saved like all others.
        if (_writing is not null)
        {
            Task.WaitAny(_writing);
            EndSave(_writing.IsCompletedSuccessfully);
        }

        var changed = _monitored.FindAll(group => group.HaveChangedData());
        if (changed.Count > 0)
        {
            Guard.Run(this, () => SaveFiles.Write(Prepare(changed)()));
        }
    }

    /// <summary>False when there is no such file, or none that can be read; the group is as it was then.</summary>
    public static bool LoadFromFile(string identifier, DataCollection collection, bool validateVersion)
    {
        if (SaveFiles.Read(GetSavePath(identifier)) is not { } fields)
        {
            return false;
        }

        collection.Deserialize(fields, validateVersion);
        return true;
    }

    /// <summary>
    /// Takes over the server's copy of a file group, unless the one here is newer: then that is sent as soon as the
    /// group is monitored. False in <paramref name="result"/> when the server gave no answer to build on.
    /// </summary>
    public IEnumerator<Wait?> CoLoadFromFileStorage(DataCollection collection, LoadResultContainer result)
    {
        var answered = BackendManager.FileStorageResult.Undefined;
        string? text = null;
        _backendManager.GetFileStorage((success, data) => (answered, text) = (success, data), collection.Identifier);
        yield return Wait.Until(() => answered != BackendManager.FileStorageResult.Undefined);
        result.Success = answered != BackendManager.FileStorageResult.Failed;
        if (answered != BackendManager.FileStorageResult.Success)
        {
            if (answered == BackendManager.FileStorageResult.NotFound)
            {
                // An earlier run may have ended before its first upload.
                collection.MarkAll();
            }

            yield break;
        }

        if (!SaveText.TryDecodeJson(text ?? "", out var fields))
        {
            // Nobody can repair a damaged copy by trying again; what is here goes on and replaces it.
            SaveFiles.PutAside(collection.Identifier + "-server", text ?? "");
            Log.W("The server's copy of a save is damaged:", collection.Identifier);
            collection.MarkAll();
        }
        else if (!collection.Deserialize(fields, validateVersion: true))
        {
            collection.MarkAll();
        }
    }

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
    public static void SaveToFile(params IReadOnlyList<DataCollection> groups)
    {
        SaveFiles.Write(Prepare(groups)());
        foreach (var group in groups)
        {
            group.Unlock();
        }
    }

    public void AddFileSaveMonitor(DataCollection collection) => Monitor(collection, null);

    public void AddKeyValueMonitor(DataCollection collection) => Monitor(collection, new RecordsUpload(collection, _backendManager));

    public void AddFileStorageMonitor(DataCollection collection) => Monitor(collection, new FileUpload(collection, _backendManager));

    public void AddCurrencyMonitor(DataCollection collection, VirtualCurrencyModel model) =>
        Monitor(collection, new CurrencyUpload(collection, _backendManager, model));

    public void AddItemsMonitor(DataCollection collection, ItemsModel model) =>
        Monitor(collection, new ItemsUpload(collection, _backendManager, model));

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
        _uploads.ForEach(upload => upload.SendNow());
        while ((_collector?.HoldsEarnings == true || _uploads.Exists(upload => upload.HoldsEarnings)) && Clock.RealTime < last)
        {
            _collector?.SendNow();
            yield return null;
        }
    }

    /// <summary>The text building that is left for another thread once the models are read.</summary>
    private static Func<List<(string Path, string Text)>> Prepare(IReadOnlyList<DataCollection> groups)
    {
        foreach (var group in groups)
        {
            // Time alone is not enough: a clock set back must not make newer progress the older one.
            group.DataVersion = Math.Max(group is MonitorUserDataKeyValueStorage ? 0 : Clock.UtcNow.Ticks, group.DataVersion + 1);
            group.Serialize();
        }

        return () => [.. groups.Select(group => (GetSavePath(group.Identifier), group.BuildAndGet()))];
    }

    private void Monitor(DataCollection collection, GroupUpload? upload)
    {
        if (_monitored.Count == 0)
        {
            StartRoutine(CoSave());
        }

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
            _saving = _monitored.FindAll(group => group.HaveChangedData());
            if (_saving.Count == 0)
            {
                continue;
            }

            var save = NextSave++;
            var build = Prepare(_saving);
            List<(string Path, string Text)> files = [];
            _writing = Task.Run(() => SaveFiles.Write(files = build()));
            yield return Wait.For(_writing);
            var failure = _writing.Exception?.InnerException;
            EndSave(failure is null);
            LastSave = failure is null ? save : LastSave;
            foreach (var (group, file) in failure is null ? _saving.Zip(files) : [])
            {
                _uploads.Find(upload => upload.Group == group)?.OnSaved(file.Text);
            }

            ShowTrouble(failure);
            yield return Wait.RealSeconds(failure is null ? SecondsBetweenSaves : SecondsBetweenFailedSaves);
        }
    }

    private void EndSave(bool isWritten)
    {
        _writing = null;
        foreach (var group in _saving)
        {
            group.Unlock();
            if (!isWritten)
            {
                group.RestoreMarks();
            }
        }
    }

    private void ShowTrouble(Exception? failure)
    {
        if (failure is not null && _shownSign is null)
        {
            Log.W("Saving fails and will be tried again:", failure.Message);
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
