namespace Bramblemane.Game;

/// <summary>
/// The scope that lasts as long as the run. It stands on one object of the first scene together with all run-wide
/// managers, outlives every scene change and makes the managers known to everyone.
/// </summary>
[CreationOrder(-1000)]
public sealed class Core : ComponentDependencyInstaller
{
    private CrashReports? _crashReports;

    public static Core? Instance { get; private set; }

    /// <summary>As players say it: "0.1.0".</summary>
    public static string Version { get; } = typeof(Core).Assembly.GetName().Version!.ToString(3);

    public static BuildVersionAsset? BuildVersion => Assets.Find<BuildVersionAsset>("Build Version Asset");

    public static string BuildNumber => BuildVersion?.BuildNumber ?? "";

    /// <summary>For places without injected fields: static functions, data assets, tools.</summary>
    public static new T? Get<T>()
        where T : class => DependencyManager.Instance.Get<T>();

    /// <summary>The usual way there: without the manager it throws.</summary>
    public static new T Require<T>()
        where T : class => Get<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} in this scene.");

    protected override void OnWake()
    {
        Instance = this;
        _crashReports = new CrashReports();
        SceneObject.KeepForWholeRun();
        Create();
        Register<DatabaseManager>();
        Register<UserManager>();
        Register<SceneManager>();
        Register<AssetDBManager>();
        Register<HorseManager>();
        Register<LocalizationManager>();
        Register<StorageParametersManager>();
        Register<StorageManager>();
        Register<TimedEventManager>();
        Register<DebugManager>();
        Register<BackendManager>();
        Register<MultiplayerManager>();
        Register<TimeManager>();
        Register<SoundManager>();
        Register<PushNotificationManager>();
        Register<CompanionManager>();
        Register<ConnectionManager>();
        Register<IAPManager>();
        Register<AdventurePassManager>();
        Register<AnimalFriendshipManager>();
        Register<CDNManager>();
        Register<BoostManager>();
        Register<HappeningManager>();
        Register<AdsManager>();
        Register<VendorManager>();
        Build();
        ForgetDependencies();
    }

    protected override void OnStep()
    {
        if (Get<BackendManager>() is { IsConnected: true } backend)
        {
            _crashReports?.Send(report => backend.EventTitle("title_crash", report));
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _crashReports?.Dispose();
        Instance = null;
    }

    private void Register<T>()
        where T : Component => RegisterDependency(SceneObject.GetInChildren<T>(inactiveToo: true));
}
