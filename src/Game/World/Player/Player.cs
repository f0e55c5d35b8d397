namespace Bramblemane.Game;

/// <summary>The hub of the player's rider: everything about it is found from here.</summary>
[CreationOrder(20)]
public sealed partial class Player : Component
{
    private readonly Injected<UIManager> _uiManager = new();
    private readonly Injected<ObjectScreenshotterManager> _objectScreenshotterManager = new();
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<SequenceManager> _sequenceManager = new();

    [Required]
    [Authored]
    private WindowHandle _tierLevelUpWindow = null!;

    [Authored]
    private WindowHandle? _specialItemWindow;

    /// <summary>What is worth holding up when it is found.</summary>
    [Authored]
    private Tag[] _specialItemWindowTags = [];

    public PlayerController Controller { get; private set; } = null!;

    public PlayerCustomization Customization { get; private set; } = null!;

    public PlayerInput Input { get; private set; } = null!;

    public PlayerNPCS NPCS { get; private set; } = null!;

    public PlayerHorse Horse { get; private set; } = null!;

    public PlayerAnims Animator { get; private set; } = null!;

    protected override void OnWake()
    {
        this.Inject();
        Controller = Get<PlayerController>()!;
        Customization = Get<PlayerCustomization>()!;
        Input = Get<PlayerInput>()!;
        NPCS = Get<PlayerNPCS>()!;
        Horse = Get<PlayerHorse>()!;
        Animator = Get<PlayerAnims>()!;
        EventManager<PickedUpItemEvent>.Subscribe(OnPickedUpItem);
        EventManager<Harmony.LevelChangedEvent>.Subscribe(OnHarmonyLevelChanged);
        EventManager<ChangedEvent>.Invoke(new(ChangedEvent.ChangedType.Awaken, this));
    }

    protected override void OnDestroy()
    {
        EventManager<PickedUpItemEvent>.Unsubscribe(OnPickedUpItem);
        EventManager<Harmony.LevelChangedEvent>.Unsubscribe(OnHarmonyLevelChanged);
        EventManager<ChangedEvent>.Invoke(new(ChangedEvent.ChangedType.Destroyed, this));
    }

    private void OnPickedUpItem(PickedUpItemEvent found)
    {
        if (_specialItemWindow is not null && found.Item.HasEitherTag(_specialItemWindowTags))
        {
            _uiManager.Get?.OpenWindow<SpecialItemWindow>(
                _specialItemWindow, window => window?.Image = _objectScreenshotterManager.Get?.GetSpriteWithSize(found.Item, 256, 256));
        }
    }

    /// <summary>Only levels that change which animals come are worth a window.</summary>
    private void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed)
    {
        if (_horseManager.Get?.GetHarmonySpawnTiers().Contains(changed.Level) == true && _sequenceManager.Get is { } sequences)
        {
            sequences.Enqueue(SequenceOrderType.HarmonyProgressionWindow, id =>
                _uiManager.Get!.OpenWindow<TierLevelUpWindow>(_tierLevelUpWindow, window => window!.Setup(changed.Level, changed.Harmony))!
                    .OnWindowDestroyed += () => sequences.Finish(id));
        }
    }
}
