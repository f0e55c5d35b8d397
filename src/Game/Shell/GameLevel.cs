namespace Bramblemane.Game;

/// <summary>
/// The scope of a world scene: it makes the scene's managers known, keeps the characters everyone asks for, and receives
/// the player when the scene has loaded.
/// </summary>
[CreationOrder(-900)]
public sealed partial class GameLevel : ComponentDependencyInstaller, IEditorGameLevel
{
    [Required]
    [Authored]
    private SceneAsset? _sceneInformation;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private SidekickManager _sidekickManager = null!;

    [Inject]
    private CompanionFactoryManager _companionFactoryManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private CutsceneManager _cutsceneManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    static GameLevel() => RunStatics.Register(() => ShowMultiplayerOnStart = false);

    public static GameLevel? Instance { get; private set; }

    /// <summary>For code that may run after its level has gone: ask before using <see cref="Instance"/>.</summary>
    public static bool IsValid => Instance.IsAlive();

    /// <summary>The next area to be entered opens the window of friends; it outlives the change of scenes.</summary>
    public static bool ShowMultiplayerOnStart { get; set; }

    public SceneAsset? SceneInformation => _sceneInformation;

    public Player? Player { get; set; }

    public Horse? ActiveHorse { get; private set; }

    /// <summary>The horse of the latest interaction.</summary>
    public Horse? InteractionHorse { get; set; }

    public BasePet? ActiveCompanion { get; set; }

    public static void RegisterNextPlayerSpawn(WorldPointAsset? spawn) => Core.Require<SceneManager>().NextPlayerSpawn = spawn;

    public static WorldPoint? FindSpawnPoint(WorldPointAsset identifier) =>
        SceneLoader.FindAll<WorldPoint>().FirstOrDefault(point => point.Identifier == identifier);

    /// <summary>Used up by the first area that loads, whether it knows the place or not.</summary>
    public void MovePlayerToSpawn()
    {
        var spawn = _sceneManager.NextPlayerSpawn;
        _sceneManager.NextPlayerSpawn = null;
        if (spawn is not null && Player is not null && FindSpawnPoint(spawn) is { } point)
        {
            Player.Controller.TeleportTo(point.Transform.Position);
            Player.Transform.Rotation = point.Transform.Rotation;
        }
    }

    /// <summary>Brings the player's main horse to the player's side, if there is room.</summary>
    public void SpawnHorse()
    {
        if (_userManager.LocalUser.Horses.Active is { } entry && _horseFactoryManager.CreateBesidePlayer(entry) is { } horse)
        {
            ActiveHorse = horse;
        }
    }

    public void SpawnCompanion() => _companionFactoryManager.SpawnActiveCompanion();

    public void TryDespawnCompanion() => ActiveCompanion.OrNone()?.SceneObject.Destroy();

    void IEditorGameLevel.EditorSpawnHorse() => SpawnHorse();

    void IEditorGameLevel.EditorSpawnCompanion()
    {
        TryDespawnCompanion();
        SpawnCompanion();
    }

    /// <summary>
    /// Hides or shows the player and the player's animals; a player who rides stays visible, and so does the horse.
    /// </summary>
    public void TogglePlayerAndPets(bool toggledOn)
    {
        if (!toggledOn)
        {
            Player.OrNone()?.Horse.HangOnHorse(false);
        }

        ActiveHorse.OrNone()?.SceneObject.ActiveSelf = toggledOn;
        Player.OrNone()?.Horse.MountedHorse?.SceneObject.ActiveSelf = toggledOn;

        if (Player.IsAlive() && !Player.Horse.IsMounted)
        {
            Player.SceneObject.ActiveSelf = toggledOn;
        }
        else if (Player.IsAlive() && toggledOn)
        {
            Player.Horse.HangOnHorse(true);
            Player.Animator.ForceMount();
        }

        if (ActiveCompanion.IsAlive())
        {
            ActiveCompanion.SceneObject.ActiveSelf = toggledOn;
        }
    }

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
        Register<QuestTaskManager>();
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
        Register<HappeningBoard>();
        Register<AdventurePassEngagementManager>();
        Register<SpawnAreaController>();
        Register<HarmonyManager>();
        Register<ReviewPromptManager>();
        Build();
        this.Listen<Player.ChangedEvent>(OnPlayerChangedEvent);
        this.Listen<Horse.SetActiveEvent>(OnHorseSetActiveEvent);
        this.Listen<Horse.InteractionEvent>(OnHorseInteractionEvent);
        this.Listen<Companion.ChangedEvent>(OnCompanionChangedEvent);
        this.Listen<Scenes.ChangedEvent>(OnScenesChangedEvent);
    }

    protected override void OnDestroy()
    {
        NoteStop();
        Instance = null;
        base.OnDestroy();
    }

    private void OnPlayerChangedEvent(Player.ChangedEvent changed) =>
        Player = changed.Type == Player.ChangedEvent.ChangedType.Awaken ? changed.Player : null;

    private void OnHorseSetActiveEvent(Horse.SetActiveEvent changed) => ActiveHorse = changed.Horse;

    private void OnHorseInteractionEvent(Horse.InteractionEvent interaction) => InteractionHorse = interaction.Horse;

    private void OnCompanionChangedEvent(Companion.ChangedEvent changed)
    {
        TryDespawnCompanion();
        ActiveCompanion = changed.Companion;
    }

    private void OnScenesChangedEvent(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.Loaded && changed.To == _sceneInformation)
        {
            EventManager<Scenes.ChangedEvent>.Unsubscribe(OnScenesChangedEvent);
            ReceivePlayer(changed.From);
        }
    }

    /// <summary>The loading screen still hides all this.</summary>
    private void ReceivePlayer(SceneAsset? from)
    {
        _userManager.LocalUser.Areas.SetLatest(_sceneInformation!);
        if (_sceneInformation!.HUD is { } hud)
        {
            _uiManager.OpenHUD(hud, _sceneInformation.SceneDefaultHudState);
        }

        MovePlayerToSpawn();
        var mayBeBack = from is not null && from != _sceneInformation;
        if (_sceneInformation.RideOnSpawn)
        {
            ArriveInSaddle(mayBeBack);
        }
        else
        {
            ArriveOnFoot(mayBeBack);
        }

        if (_sceneInformation.SpawnPlayerActiveCompanion)
        {
            SpawnCompanion();
        }

        if (_sceneInformation.ShowSidekick && Player is not null && _sidekickManager.SidekickController is null)
        {
            _sidekickManager.InstantiateSidekick();
        }

        // The view jumps to the new place instead of flying there.
        _cameraManager.ActiveVirtualCamera?.ForgetPrevious();
        if (ShowMultiplayerOnStart)
        {
            ShowMultiplayerOnStart = false;
            _dialogueManager.OpenMultiplayerWindow();
        }
    }

    /// <summary>The horse, where there is one, appears beside the player, not where it would have stood at the entrance.</summary>
    private void ArriveOnFoot(bool mayBeBack)
    {
        if (mayBeBack)
        {
            MovePlayerToStop();
        }

        if (_sceneInformation!.SpawnPlayerActiveHorse)
        {
            SpawnHorse();
        }
    }

    /// <summary>
    /// The horse appears at the entrance, where there is always room, and carries the player to the spot. Whoever is back where no horse
    /// can stand and leave is on foot, and the horse comes as near as it can.
    /// </summary>
    private void ArriveInSaddle(bool mayBeBack)
    {
        SpawnHorse();
        var isBack = mayBeBack && MovePlayerToStop();
        if (Player is not { } player || ActiveHorse is not { } horse)
        {
            return;
        }

        var place = player.Transform.Position;
        if (isBack && !horse.Mover.CanGetTo(place))
        {
            horse.WhistleFor(player);
            return;
        }

        horse.Transform.Rotation = player.Transform.Rotation;
        player.Horse.Mount(horse);
        player.Controller.TeleportTo(place);
    }

    /// <summary>Only a menu lies between the player and the latest stop: any other place would have replaced it.</summary>
    private bool MovePlayerToStop()
    {
        if (Player is null || _userManager.LocalUser.Areas.LatestStop is not { } stop
            || !NavMeshUtils.IsSafeSpawnToRunFrom(Player.Transform.Position, stop.Position, out var position, NavMeshUtils.MaxDistanceFromPosition))
        {
            return false;
        }

        Player.Controller.TeleportTo(position);
        Player.Transform.Rotation = Turn.Yaw(stop.Facing);
        return true;
    }

    /// <summary>
    /// The level is the first object of its scene, so the player is still there. Whoever breaks off a scene, a talk or befriending begins
    /// again at the entrance.
    /// </summary>
    private void NoteStop()
    {
        if (Player is null || _userManager.LocalUser is not { IsLoaded: true, Areas: var areas } || areas.Latest != _sceneInformation)
        {
            return;
        }

        var isBusy = !_inputManager.IsEnabled || _cutsceneManager.IsInCutscene || _dialogueManager.IsInTalk
            || _befriendingManager.State == BefriendingManager.BefriendingState.InsideTriggerBefriending;
        areas.SetLatestStop(isBusy ? null : new() { Position = Player.Transform.Position, Facing = Turn.YawOf(Player.Transform.Forward) });
    }

    private void Register<T>()
        where T : Component => RegisterDependency(SceneObject.GetInChildren<T>(inactiveToo: true));
}
