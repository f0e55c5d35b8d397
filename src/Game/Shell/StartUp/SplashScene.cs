using System.Diagnostics;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>
/// Brings the game up behind the loading bar: login, clock, prices and the player's record, one after the other. What the
/// game cannot do without is asked for until it is there. Then the scene's graph decides where the player begins.
/// </summary>
public sealed class SplashScene : Component
{
    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private BoostManager _boostManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private PushNotificationManager _pushNotificationManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Required]
    [Authored]
    private FlowGraphBehaviour? _loaderGraph;

    [Required]
    [Authored]
    [Opens<InternetRequirementWindow>]
    private WindowHandle? _internetRequiredWindow;

    [Required]
    [Authored]
    [Opens<AgeGateNewWindow>]
    private WindowHandle? _ageGateWindow;

    /// <summary>Where most players go next: it is worked out while the server answers.</summary>
    [Authored]
    private Landscape? _nextLand;

    /// <summary>None once the player has looked elsewhere: what is measured then is no start-up time.</summary>
    private Stopwatch? _timerStartup;

    public enum LoadPart
    {
        Startup,
        Analytics,
        Backend,
        GateKeeper,
        Time,
        AssetCatalog,
        User,
        IAP,
        AdventurePass,
        Boost,
        LoadScene,
        NumParts,
    }

    /// <summary>Whoever starts the program with the name of an area is taken straight there.</summary>
    private static SceneAsset? AskedArea => Assets.Find<SceneAsset>(GameHost.CurrentOptions.SceneName);

    protected override void OnWake() => _loaderGraph!.Enabled = false;

    protected override void OnStart()
    {
        _timerStartup = AnalyticsHelper.TimedEventStart();
        StartRoutine(CoStartUp());
        if (_nextLand is not null && AskedArea is null)
        {
            Terrain.PrepareAhead(_nextLand);
        }
    }

    protected override void OnStep()
    {
        if (!Engine.Input.HasFocus)
        {
            _timerStartup = null;
        }
    }

    private static void SetLoadingPercent(LoadPart part) =>
        EventManager<Scenes.LoadingPercentEvent>.Invoke(new((float)part / (float)LoadPart.NumParts));

    private IEnumerator<Wait?> CoStartUp()
    {
        SetLoadingPercent(LoadPart.Startup);
        if (!LegalAge.IsDateOfBirthSet && AskedArea is null)
        {
            // The time that the player takes to answer does not count as start-up time.
            _timerStartup?.Stop();
            yield return _uiManager.OpenWindowAsync<AgeGateNewWindow>(_ageGateWindow!);
            _timerStartup?.Start();
        }

        CrashReportHelper.IsCollectionEnabled = LegalAge.IsUserAboveLegalAge();
        AnalyticsHelper.SetScreen(AnalyticsConstants.Screens.Splash);
        SetLoadingPercent(LoadPart.Analytics);

        yield return Require(done => _backendManager.RequestToken(success => done(success)));
        OnLoggedIn();
        SetLoadingPercent(LoadPart.Backend);
        yield return Require(done => _backendManager.AskGateKeeper(success => done(success)));
        SetLoadingPercent(LoadPart.GateKeeper);
        yield return Require(_timeManager.LoadServerTime);
        SetLoadingPercent(LoadPart.Time);
        yield return Require(_databaseManager.LoadBackendCatalogData);
        yield return Require(_assetDBManager.LoadBackendCatalogData);
        SetLoadingPercent(LoadPart.AssetCatalog);
        yield return Require(_userManager.LoadOnlineUser);
        SetLoadingPercent(LoadPart.User);
        yield return Require(_iapManager.Initialize);
        SetLoadingPercent(LoadPart.IAP);
        yield return Require(MayFail(_adventurePassManager.LoadAdventurePass));
        SetLoadingPercent(LoadPart.AdventurePass);
        yield return Require(MayFail(_boostManager.LoadBoostTitleData));
        SetLoadingPercent(LoadPart.Boost);
        _pushNotificationManager.SetupNotifications();

        if (_timerStartup is not null)
        {
            AnalyticsHelper.TimedEventStop(Events.SceneManager.StartupLoadTime, _timerStartup);
        }

        SetLoadingPercent(LoadPart.LoadScene);
        GoOn();
    }

    private void GoOn()
    {
        if (AskedArea is { } asked)
        {
            _sceneManager.SwitchTo(asked);
        }
        else
        {
            _loaderGraph!.Enabled = true;
        }
    }

    /// <summary>Analytics get the player's id only when the player is old enough to agree.</summary>
    private void OnLoggedIn()
    {
        var userId = LegalAge.IsUserAboveLegalAge() ? _backendManager.BackendId : "";
        AnalyticsHelper.Initialize(Guid.NewGuid().ToString(), userId, BackendManager.TitleId, _backendManager.AccountInfo.Created);
        var balances = _backendManager.PlayerVirtualCurrencys;
        AnalyticsHelper.Event(
            Events.Backend.ServerLogin,
            (Property.SoftBalance, balances.GetValueOrDefault(CurrencyCodes.Soft)),
            (Property.HardBalance, balances.GetValueOrDefault(CurrencyCodes.Hard)));
    }

    private static Action<Action<bool>> MayFail(Action<Action<bool>> step) => done => step(_ => done(true));

    private Routine Require(Action<Action<bool>> step) => StartRoutine(CoRequire(step));

    /// <summary>Takes a step that fails again, whenever the player says so.</summary>
    private IEnumerator<Wait?> CoRequire(Action<Action<bool>> step)
    {
        while (true)
        {
            bool? success = null;
            step(answer => success = answer);
            yield return Wait.Until(() => success is not null);
            if (success == true)
            {
                yield break;
            }

            yield return _uiManager.OpenWindowAsync<InternetRequirementWindow>(_internetRequiredWindow!);
        }
    }
}
