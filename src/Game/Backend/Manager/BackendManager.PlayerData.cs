/*
 * Reads and writes the player's records, files, statistics and display name, and reads the title
 * data. Both ways of reading records meet in GetRecords; read-only records also go to KeepRecord
 * before the caller hears of them. Uploading a file takes three calls in a fixed order,
 * downloading takes a listing and a fetch. The fields _upload and _download hold the running
 * transfer of each direction and refuse a second one until SetUploadCompleted or
 * SetDownloadCompleted clears them. Statistics are sent without reporting an outcome.
 */
using System.Text;
using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>Records and files kept for the player, the name others see, and the levels that open a vendor's shelves.</summary>
public sealed partial class BackendManager
{
    /// <summary>
    /// Serves as the busy mark, too: a FileIdentifier that is null or empty means that no upload is
    /// running.
    /// </summary>
    private FileUploadRequest _upload;
    /// <summary>
    /// Separate from _upload, so a download may run beside an upload.
    /// </summary>
    private FileDownloadRequest _download;

    /// <summary>
    /// On failure the records are null and the version is 0.
    /// </summary>
    public delegate void OnGetPlayerData(bool success, IReadOnlyDictionary<string, PlayerRecord>? records, uint dataVersion);

    public delegate void OnUpdatePlayerData(bool success, uint dataVersion);

    public delegate void OnGetTitleData(bool success, IReadOnlyDictionary<string, string>? texts);

    public delegate void OnUpdateFileStorage(FileStorageResult result);

    /// <summary>
    /// The data is given only with Success and is null with any other result.
    /// </summary>
    public delegate void OnGetFileStorage(FileStorageResult result, string? data);

    /// <summary>
    /// Undefined holds the value 0, so a result that was never set does not pass for Success.
    /// NotFound comes from downloads only.
    /// </summary>
    public enum FileStorageResult
    {
        Undefined,
        Success,
        Failed,
        NotFound,
    }

    /// <summary>No records come when they have not changed since the version given.</summary>
    public void GetPlayerData(OnGetPlayerData onComplete, IEnumerable<string>? keys = null, uint? ifChangedFromDataVersion = null) =>
        GetRecords(new Request.GetPlayerData(keys?.ToArray(), ifChangedFromDataVersion), onComplete);

    /// <summary>
    /// Without keys, the request names none. What arrives is kept locally, which BuyProduct relies
    /// on to refresh the records after a purchase.
    /// </summary>
    public void GetPlayerReadOnlyData(OnGetPlayerData onComplete, IEnumerable<string>? keys = null) =>
        GetRecords(new Request.GetPlayerReadOnlyData(keys?.ToArray()), (success, records, version) =>
        {
            // After a failure there are no records, so the loop runs over an empty dictionary and
            // what was kept earlier stays. Keeping comes before the callback, which may read the
            // kept values.
            foreach (var (key, record) in records ?? new Dictionary<string, PlayerRecord>())
            {
                KeepRecord(key, record.Value);
            }

            onComplete(success, records, version);
        });

    /// <summary>The version is that of the save the records come from; the highest stays with them.</summary>
    public void UpdatePlayerData(OnUpdatePlayerData onComplete, IReadOnlyDictionary<string, string> keysAndData, long dataVersion)
    {
        TestConnection("[BackendManager.KeyValue] Not connected");
        // The version travels as a uint, so callers must pass a value from 0 to 4294967295.
        Ask(Connection.Call<VersionReply>(new Request.UpdatePlayerData(keysAndData, (uint)dataVersion)), "",
            reply => onComplete(true, reply.DataVersion),
            _ => onComplete(false, 0));
    }

    public void GetTitleData(OnGetTitleData onComplete, IEnumerable<string>? keys = null)
    {
        TestConnection("[BackendManager.KeyValue] Not connected");
        Ask(Connection.Call<Dictionary<string, string>>(new Request.GetTitleData(keys?.ToArray())), "",
            texts => onComplete(true, texts),
            _ => onComplete(false, null));
    }

    /// <summary>Replaces one of the player's files. One upload at a time.</summary>
    public void UpdateFileStorage(OnUpdateFileStorage onComplete, string fileIdentifier, byte[] data)
    {
        const string Area = "[BackendManager.FileStorage]";
        TestConnection($"{Area} Not connected");
        // A refusal leaves _upload alone, so an upload already running still reports to its own
        // caller.
        if (!string.IsNullOrEmpty(_upload.FileIdentifier) || fileIdentifier.Length == 0 || data.Length == 0)
        {
            Log.E(Area, fileIdentifier.Length == 0 ? "Invalid File Identifier"
                : data.Length == 0 ? "Data is empty"
                : "Does not support multiple file uploads");
            onComplete(FileStorageResult.Failed);
            return;
        }

        // Set before the call starts: it blocks a second upload and holds the callback that
        // SetUploadCompleted needs.
        _upload = new FileUploadRequest(onComplete, fileIdentifier);
        Ask(SendFile(fileIdentifier, data), "",
            _ => SetUploadCompleted(FileStorageResult.Success),
            error =>
            {
                // An earlier upload was left open on the server and blocks this one. It is
                // aborted, and this attempt still ends as Failed, but only once the abort has been
                // answered; until then _upload stays set.
                if (error.Code == ServiceErrorCode.FileOperationPending)
                {
                    AbortFileUpload();
                }
                else
                {
                    SetUploadCompleted(FileStorageResult.Failed);
                }
            });
    }

    public void GetFileStorage(OnGetFileStorage onComplete, string fileIdentifier)
    {
        const string Area = "[BackendManager.FileStorage]";
        TestConnection($"{Area} Not connected");
        if (!string.IsNullOrEmpty(_download.FileIdentifier))
        {
            Log.E(Area, "Does not support multiple file downloads");
            onComplete(FileStorageResult.Failed, null);
            return;
        }

        _download = new FileDownloadRequest(onComplete, fileIdentifier);
        // Null data means that the file is not listed. It is told apart from a failed call, so
        // that the caller does not take a lost connection for a missing file.
        Ask(FetchFile(fileIdentifier), "",
            data => SetDownloadCompleted(data is null ? FileStorageResult.NotFound : FileStorageResult.Success, data),
            _ => SetDownloadCompleted(FileStorageResult.Failed, null));
    }

    /// <summary>Fire and forget: the levels are written again at the next start.</summary>
    public void SetStatistic(IEnumerable<(string Name, int Value)> statistics)
    {
        // There is no callback, so the log is the only sign that nothing was sent.
        if (!IsConnected)
        {
            Log.E("Not connected");
            return;
        }

        Tell(new Request.UpdateStatistics([.. statistics.Select(statistic => new Request.Statistic(statistic.Name, statistic.Value))]));
    }

    public void SetHarmonyLevelStatistic(Harmony harmony, int value) => SetStatistic([(harmony.BackendStatisticKey, value)]);

    /// <summary>Vendors open their shelves by these levels, so what was gained without a connection must arrive, too.</summary>
    public void SetAllHarmonyStatistics()
    {
        var harmonies = _userManager.LocalUser.Harmonies;
        // The levels are looked up only when SetStatistic runs through the sequence; without a
        // connection none is read.
        SetStatistic(_databaseManager.Harmonies.AllHarmonies.Select(harmony => (harmony.BackendStatisticKey, harmonies.Level(harmony))));
    }

    /// <summary>
    /// Only success is reported: onStored is not called when the player's own server fails to store
    /// the name.
    /// </summary>
    public void UpdatePlayerName(int firstNameIndex, int lastName1Index, int lastName2Index, Action? onStored = null)
    {
        TestConnection("Not Connected");
        var change = new Request.UpdateDisplayName(PlayerNames.IndexesToString(firstNameIndex, lastName1Index, lastName2Index));
        Ask(Connection.CallOnce<JsonElement>(change, ServerConnection.NewNumber()), FunctionTimeUpdatePlayerName,
            _ => onStored?.Invoke(),
            _ => { });
        // Null when no separate friends server has been used; the call above is then enough. If
        // that server cannot be told, its session is ended, so that the next login brings the
        // stored name along.
        if (_friendsConnection is { } friends)
        {
            // A login says the name, too.
            Ask(friends.Call<JsonElement>(change), "", _ => { }, _ => friends.EndSession());
        }
    }

    private void OnUserLoaded(Game.UserLoaded raised)
    {
        // A user with Local set causes no calls here; only one loaded otherwise sends its levels
        // and declines a stored gift.
        if (!raised.Local)
        {
            SetAllHarmonyStatistics();
            DeclineStoredGift();
        }
    }

    /// <summary>
    /// Shared by both kinds of records, which differ only in the request and in what happens to the
    /// reply.
    /// </summary>
    private void GetRecords(Request request, OnGetPlayerData onComplete)
    {
        TestConnection("[BackendManager.KeyValue] Not connected");
        Ask(Connection.Call<RecordsReply>(request), "",
            reply => onComplete(true, reply.Data, reply.DataVersion),
            _ => onComplete(false, null, 0));
    }

    /// <summary>
    /// The order is fixed: the first call yields the address for the bytes, and the last one closes
    /// the upload. A failing step throws and leaves the rest undone, which Ask turns into its
    /// failure callback. The returned true carries no information.
    /// </summary>
    private async Task<bool> SendFile(string name, byte[] data)
    {
        var upload = await Connection.Call<AddressReply>(new Request.InitiateFileUpload(name)).ConfigureAwait(false);
        await Connection.Send(upload.Address, data).ConfigureAwait(false);
        await Connection.Call<JsonElement>(new Request.FinalizeFileUpload(name)).ConfigureAwait(false);
        return true;
    }

    /// <summary>Null when the player has no such file.</summary>
    private async Task<string?> FetchFile(string name)
    {
        // The listing gives the address of each file, so an unknown name ends here without a
        // fetch. The bytes are read as UTF-8, so only files uploaded as UTF-8 text come back
        // unchanged.
        var known = await Connection.Call<FilesReply>(new Request.GetFiles()).ConfigureAwait(false);
        return known.Files.TryGetValue(name, out var address)
            ? Encoding.UTF8.GetString(await Connection.Fetch(address).ConfigureAwait(false))
            : null;
    }

    /// <summary>Clears an upload that was begun and never finished; the caller tries again later.</summary>
    private void AbortFileUpload() => Ask(
        Connection.Call<JsonElement>(new Request.AbortFileUpload(_upload.FileIdentifier)), "",
        _ => SetUploadCompleted(FileStorageResult.Failed),
        _ => SetUploadCompleted(FileStorageResult.Failed));

    /// <summary>
    /// Clears the field before calling back, so that the callback may start the next upload at
    /// once. In the other order that upload would be refused as a second one.
    /// </summary>
    private void SetUploadCompleted(FileStorageResult result)
    {
        var upload = _upload;
        _upload = default;
        upload.OnComplete(result);
    }

    /// <summary>
    /// Keeps the same order as SetUploadCompleted, for the same reason.
    /// </summary>
    private void SetDownloadCompleted(FileStorageResult result, string? data)
    {
        var download = _download;
        _download = default;
        download.OnComplete(result, data);
    }

    /// <summary>
    /// As a struct its default has a null identifier, which is how an idle state is recognised.
    /// </summary>
    private readonly record struct FileUploadRequest(OnUpdateFileStorage OnComplete, string FileIdentifier);

    private readonly record struct FileDownloadRequest(OnGetFileStorage OnComplete, string FileIdentifier);
}
