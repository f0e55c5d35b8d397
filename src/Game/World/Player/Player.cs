/*
 * Gives other code one place to reach the rider's sibling components, and turns two kinds of event
 * into windows. Waking subscribes to both events first and then announces the player with a
 * ChangedEvent; destruction announces its end the same way, so listeners can follow its life. A
 * found item opens its window directly, whereas a harmony level goes through the sequence queue.
 */
namespace Bramblemane.Game;

/// <summary>The hub of the player's rider: everything about it is found from here.</summary>
[CreationOrder(20)]
public sealed partial class Player : Component
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    private readonly Injected<SequenceManager> _sequenceManager = new();

    [Required]
    [Authored]
    [Opens<TierLevelUpWindow>]
    private WindowHandle _tierLevelUpWindow = null!;

    /// <summary>
    /// Optional: while it is null, no find opens a window, whatever its tags.
    /// </summary>
    [Authored]
    [Opens<SpecialItemWindow>]
    private WindowHandle? _specialItemWindow;

    /// <summary>What is worth holding up when it is found.</summary>
    [Authored]
    private Tag[] _specialItemWindowTags = [];

    [Sibling]
    public PlayerController Controller { get; private set; } = null!;

    [Sibling]
    public PlayerCustomization Customization { get; private set; } = null!;

    [Sibling]
    public PlayerInput Input { get; private set; } = null!;

    [Sibling]
    public PlayerNPCS NPCS { get; private set; } = null!;

    [Sibling]
    public PlayerEmote Emote { get; private set; } = null!;

    [Sibling]
    public PlayerDisplay Display { get; private set; } = null!;

    [Sibling]
    public PlayerHorse Horse { get; private set; } = null!;

    [Sibling]
    public PlayerAnims Animator { get; private set; } = null!;

    protected override void OnWake()
    {
        this.Listen<PickedUpItemEvent>(OnPickedUpItem);
        this.Listen<Harmony.LevelChangedEvent>(OnHarmonyLevelChanged);
        EventManager<ChangedEvent>.Invoke(new(ChangedEvent.ChangedType.Awaken, this));
    }

    protected override void OnDestroy() => EventManager<ChangedEvent>.Invoke(new(ChangedEvent.ChangedType.Destroyed, this));

    private void OnPickedUpItem(PickedUpItemEvent found)
    {
        if (_specialItemWindow is not null && found.Item.HasEitherTag(_specialItemWindowTags))
        {
            _uiManager.OpenWindow<SpecialItemWindow>(
                _specialItemWindow, window => window.Image = _objectScreenshotterManager.GetSpriteWithSize(found.Item, 256, 256));
        }
    }

    /// <summary>Only levels that change which animals come are worth a window.</summary>
    private void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed)
    {
        // Without a sequence manager the window for this level is dropped, not kept for later.
        if (_horseManager.IsSpawnTier(changed.Harmony, changed.Level) && _sequenceManager.Get is { } sequences)
        {
            // The window opens only when the queue runs this callback. Its id goes back through
            // Finish once the window is destroyed, so the sequence lasts as long as the window
            // does. OpenWindow has to return a window here, because Finish hangs on its event.
            sequences.Enqueue(SequenceOrderType.HarmonyProgressionWindow, id =>
                _uiManager.OpenWindow<TierLevelUpWindow>(_tierLevelUpWindow, window => window.Setup(changed.Level, changed.Harmony))!
                    .OnWindowDestroyed += () => sequences.Finish(id));
        }
    }
}
