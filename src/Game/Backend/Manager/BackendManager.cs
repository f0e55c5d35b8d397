using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>
/// The game's one way to its server. Every question is answered exactly once, on the game's thread and in a later step;
/// only what is already known here answers at once.
/// </summary>
public sealed partial class BackendManager : Component
{
    public const string TitleId = "C3E71";
    public const int DefaultErrorCode = 1;
    public const string DefaultErrorMessage = "Connection Error";

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private StorageManager _storageManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    private ServerConnection? _connection;
    private ServerConnection? _friendsConnection;
    private string _backendId = "";
    private PlayerInfo? _playerPayload;
    private OnCompleteHandler? _waiting;

    public delegate void OnCompleteHandler(bool success);

    public delegate void OnGateKeeperComplete(bool success);

    public delegate void OnGetServerTimeUTC(bool success, DateTime time);

    /// <summary>A login has succeeded in this run. It says nothing about the network.</summary>
    public bool IsConnected => _backendId.Length > 0;

    /// <summary>The server answered the last request that it should have answered.</summary>
    public bool IsReachable => _connection?.IsReachable != false;

    public string BackendId => _backendId;

    public bool IsNewlyCreated { get; private set; }

    /// <summary>The player's first day, by the game's clock, whose days turn at the player's midnight.</summary>
    public bool IsFirstDayPlaying => AccountInfo.FirstLogin is not { } first || (first + Clock.UtcOffset).Date == _timeManager.UtcNow().Date;

    public PlayerProfile PlayerProfile => Payload.PlayerProfile;

    public Dictionary<string, int> PlayerVirtualCurrencys => Payload.VirtualCurrencies;

    public IReadOnlyList<ItemInstance> PlayerInventory => Payload.Inventory;

    /// <summary>How often each product of the store had been paid for at the login.</summary>
    public IReadOnlyDictionary<string, int> Purchases => Payload.Purchases;

    public AccountInfo AccountInfo => Payload.AccountInfo;

    public Dictionary<string, string> TitleData => Payload.TitleData;

    public Dictionary<string, PlayerRecord> UserData => Payload.UserData;

    public uint UserDataVersion => Payload.UserDataVersion;

    /// <summary>What only the server writes. Functions that change it call <see cref="KeepRecord"/>.</summary>
    public IReadOnlyDictionary<string, PlayerRecord> UserReadOnlyData => Payload.UserReadOnlyData;

    public bool VersionIsNotAllowed { get; private set; }

    public bool ResetSave { get; private set; }

    public GiftData? Gift { get; private set; }

    /// <summary>Saved in one piece with the animal that came as the gift.</summary>
    private static StorageParameterBool HasTakenGift => Assets.Get<StorageParameterBool>("Has taken the welcome gift");

    private PlayerInfo Payload => _playerPayload ?? throw new InvalidOperationException("Log in before asking for the account.");

    private ServerConnection Connection =>
        _connection ??= new ServerConnection(GameHost.CurrentOptions.ServerUrl, Introduce);

    protected override void OnEnable() => this.ListenWhileEnabled<Game.UserLoaded>(OnUserLoaded);

    protected override void OnDestroy()
    {
        _connection?.Dispose();
        _friendsConnection?.Dispose();
    }

    /// <summary>The account as it was at the login already contains what was asked for under that number.</summary>
    public bool IsApplied(string requestNumber) => Payload.AppliedRequests.Contains(requestNumber);

    /// <summary>Remembers, beyond this run, what the server has just written.</summary>
    public void KeepRecord(string key, string value)
    {
        Payload.UserReadOnlyData[key] = new PlayerRecord(value);
        _userManager.LocalUser.Account?.SetRecord(key, value);
    }

    /// <summary>Makes the account what the save says, and takes it over as if it had come with the login.</summary>
    public void RestoreAccount(Request.RestoreAccount save, string requestNumber, OnCompleteHandler onComplete) => Ask(
        Connection.CallOnce<PlayerInfo>(save, requestNumber), "",
        account =>
        {
            (_playerPayload, IsNewlyCreated) = (account, false);
            Gift = save.IsWelcomed ? null : Gift! with { IsCredited = true };
            onComplete(true);
        },
        _ => onComplete(false));

    public bool HasDataKeySet(string keyName, bool checkTitleData = false, bool checkUserReadOnlyData = false, bool checkUserData = false, string isValue = "")
    {
        if (_playerPayload is null)
        {
            return false;
        }

        if (checkTitleData && TitleData.TryGetValue(keyName, out var text))
        {
            return isValue.Length == 0 || text == isValue;
        }

        return ((checkUserData && UserData.TryGetValue(keyName, out var record)) || (checkUserReadOnlyData && UserReadOnlyData.TryGetValue(keyName, out record)))
            && (isValue.Length == 0 || record.Value == isValue);
    }

    /// <summary>Logs this device in; callers who ask meanwhile are answered together.</summary>
    public void RequestToken(OnCompleteHandler onComplete)
    {
        if (IsConnected)
        {
            Log.E("Backend is already connected.");
        }

        var isUnderWay = _waiting is not null;
        _waiting += onComplete;
        if (!isUnderWay)
        {
            Ask(Connection.LogIn(), "", OnBackendLogin, OnBackendLoginError);
        }
    }

    public void AskGateKeeper(OnGateKeeperComplete onComplete)
    {
        TestConnection("Not connected");
        Ask(Connection.Call<GateKeeperResponse>(new Request.GateKeeper(Version)), FunctionTimeGateKeeper,
            reply =>
            {
                VersionIsNotAllowed = reply.not_allowed_version ?? VersionIsNotAllowed;
                ResetSave = reply.reset_save ?? ResetSave;
                Gift = reply.gift is { } gift ? new GiftData(gift.message, gift.items, gift.hard_currency, gift.soft_currency, gift.is_credited) : Gift;
                onComplete(true);
            },
            _ => onComplete(false));
    }

    /// <summary>The player of that save has not taken the gift yet.</summary>
    public bool HasGiftFor(StorageView save) => Gift is not null && !(save.TryGetValue(HasTakenGift, out var hasTaken) && hasTaken);

    /// <summary>Returns the gift once; the caller gives it to the player.</summary>
    public GiftData? TakeGift()
    {
        var gift = Gift;
        Gift = null;
        if (gift is not null)
        {
            _storageParametersManager.SetValue(HasTakenGift, true);
        }

        return gift;
    }

    /// <summary>The server's time as the clock of this device would show it.</summary>
    public void GetServerTimeUTCLocal(OnGetServerTimeUTC onComplete) =>
        GetTime(new Request.ServerTimeTicksLocal(Clock.UtcOffset.Ticks), onComplete);

    public void GetServerTimeUTC(OnGetServerTimeUTC onComplete) => GetTime(new Request.ServerTimeTicks(), onComplete);

    /// <summary>The first character of the reply is no digit of it.</summary>
    public static bool TryReadTime(string? reply, out DateTime time)
    {
        var isRead = long.TryParse(reply is { Length: > 0 } ? reply[1..] : "", NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var ticks)
            && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks;
        time = new DateTime(isRead ? ticks : 0, DateTimeKind.Utc);
        return isRead;
    }

    /// <summary>An account has one profile. Where that lay before, the one it was copied from may lie still.</summary>
    private static Request.Login Introduce(string lastFolder)
    {
        if (lastFolder.Length > 0)
        {
            DeviceKey.DropIfCopiedFrom(lastFolder);
        }

        return new Request.Login(DeviceKey.Get(), Folder: Profile.AccountFolder, LastFolder: lastFolder, TimeDiff: Clock.UtcOffset.Ticks);
    }

    private void GetTime(Request request, OnGetServerTimeUTC onComplete)
    {
        TestConnection("Not Connected");
        Ask(Connection.Call<string>(request), FunctionTimeGetServerTime,
            reply => onComplete(TryReadTime(reply, out var time), time),
            _ => onComplete(false, default));
    }

    private void OnBackendLogin(LoginReply reply)
    {
        _backendId = reply.PlayerId;
        _playerPayload = reply.Payload;
        IsNewlyCreated = reply.NewlyCreated || reply.LastLogin is null;
        AnswerWaiting(true);
    }

    private void OnBackendLoginError(BackendError error)
    {
        _backendId = "";
        AnswerWaiting(false);
    }

    private void AnswerWaiting(bool success)
    {
        if (!success || _storageManager.HasTrouble)
        {
            _storageManager.ShowWhetherDiskIsFull();
        }

        var waiting = _waiting;
        _waiting = null;
        waiting?.Invoke(success);
    }

    private void DeclineStoredGift()
    {
        if (Gift is not null && _storageParametersManager.GetValueOrDefault(HasTakenGift))
        {
            Gift = null;
            Tell(new Request.GiftIsStored());
        }
    }

    /// <summary>What a new player finds on the doorstep.</summary>
    /// <param name="IsCredited">It was offered in an earlier run, so the balances hold its money already.</param>
    public sealed record GiftData(string Message, string[] Items, int HardCurrency, int SoftCurrency, bool IsCredited);

    internal sealed record GateKeeperResponse(bool? reset_save, bool? not_allowed_version, GateKeeperResponseGift? gift);

    internal sealed record GateKeeperResponseGift(string[] items, int hard_currency, int soft_currency, string message, bool is_credited);
}
