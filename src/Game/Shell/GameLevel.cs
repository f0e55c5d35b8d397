namespace Bramblemane.Game;

/// <summary>
/// The scope of a world scene: it makes the scene's managers known, keeps the characters everyone asks for, and receives
/// the player when the scene has loaded.
/// </summary>
[CreationOrder(-900)]
public sealed partial class GameLevel : ComponentDependencyInstaller
{
    [Required]
    [Authored]
    private SceneAsset? _sceneInformation;

    static GameLevel() => RunStatics.Register(() => ShowMultiplayerOnStart = false);

    public static GameLevel? Instance { get; private set; }

    /// <summary>For those that may outlive their level: ask before touching <see cref="Instance"/>.</summary>
    public static bool IsValid => Instance.IsAlive();

    /// <summary>The next area to be entered opens the window of friends; it outlives the change of scenes.</summary>
    public static bool ShowMultiplayerOnStart { get; set; }

    public SceneAsset? SceneInformation => _sceneInformation;

    public Player? Player { get; set; }

    public Horse? ActiveHorse { get; set; }

    /// <summary>The horse of the latest interaction.</summary>
    public Horse? InteractionHorse { get; set; }

    public BasePet? ActiveCompanion { get; set; }

    protected override void OnWake()
    {
        Instance = this;
        Create().RegisterDependency(this);
        Register<HorseFactoryManager>();
        Register<CameraManager>();
        Register<TutorialManager>();
        Register<GameTimeManager>();
        Register<CutsceneManager>();
        Register<SidekickManager>();
        Register<UIManager>();
        Register<ObjectScreenshotterManager>();
        Register<TextureMerger2Manager>();
        Register<SequenceManager>();
        Register<DialogueManager>();
        Register<Quest2Manager>();
        Register<InputManager>();
        Register<LevelMapManager>();
        Register<CraftingManager>();
        Register<MultiplayerGameManager>();
        Register<ActorManager>();
        Register<FindMeManager>();
        Register<HomesteadManager>();
        Register<CompanionFactoryManager>();
        Register<ParticlesManager>();
        Register<FPSManager>();
        Register<BefriendingManager>();
        Register<NPCFriendsManager>();
        Register<AdventurePassEngagementManager>();
        Register<HarmonyManager>();
        Register<ReviewPromptManager>();
        Build();
        this.Inject();

        EventManager<Player.ChangedEvent>.Subscribe(OnPlayerChangedEvent);
        EventManager<Horse.SetActiveEvent>.Subscribe(OnHorseSetActiveEvent);
        EventManager<Horse.InteractionEvent>.Subscribe(OnHorseInteractionEvent);
        EventManager<Companion.ChangedEvent>.Subscribe(OnCompanionChangedEvent);
        EventManager<Scenes.ChangedEvent>.Subscribe(OnScenesChangedEvent);
    }

    protected override void OnDestroy()
    {
        EventManager<Player.ChangedEvent>.Unsubscribe(OnPlayerChangedEvent);
        EventManager<Horse.SetActiveEvent>.Unsubscribe(OnHorseSetActiveEvent);
        EventManager<Horse.InteractionEvent>.Unsubscribe(OnHorseInteractionEvent);
        EventManager<Companion.ChangedEvent>.Unsubscribe(OnCompanionChangedEvent);
        EventManager<Scenes.ChangedEvent>.Unsubscribe(OnScenesChangedEvent);
        Instance = null;
        base.OnDestroy();
    }

    private void OnPlayerChangedEvent(Player.ChangedEvent changed) =>
        Player = changed.Type == Player.ChangedEvent.ChangedType.Awaken ? changed.Player : null;

    private void OnHorseSetActiveEvent(Horse.SetActiveEvent changed) => ActiveHorse = changed.Horse;

    private void OnHorseInteractionEvent(Horse.InteractionEvent interaction) => InteractionHorse = interaction.Horse;

    private void OnCompanionChangedEvent(Companion.ChangedEvent changed)
    {
        ActiveCompanion?.SceneObject.Destroy();
        ActiveCompanion = changed.Companion;
    }

    private void OnScenesChangedEvent(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.Loaded && changed.To == _sceneInformation)
        {
            EventManager<Scenes.ChangedEvent>.Unsubscribe(OnScenesChangedEvent);
            ReceivePlayer();
        }
    }

    /// <summary>The loading screen still hides all this.</summary>
    private void ReceivePlayer()
    {
        if (_sceneInformation?.HUD is { } hud)
        {
            Core.Get<UIManager>()?.OpenHUD(hud, _sceneInformation.SceneDefaultHudState);
        }
    }

    private void Register<T>()
        where T : Component => RegisterDependency(SceneObject.GetInChildren<T>(inactiveToo: true));
}
