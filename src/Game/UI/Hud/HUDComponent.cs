namespace Bramblemane.Game;

/// <summary>An element of a HUD, which slides into view and out of it.</summary>
[OnRectangle]
public class HUDComponent : Component, IChecksContent
{
    private static readonly Injected<SequenceManager> SequenceManager = new();

    /// <summary>What is switched off when the element has slid away: a child, never the element itself.</summary>
    [Required]
    public SceneObject VisualComponent = null!;

    public HUDNotification? Notification;

    /// <summary>The states of its HUD that have it in view. An element with conditions that names none may show in all.</summary>
    public HUD.State[] ShownIn = [];

    private HideShowAnimator? _hideShowAnimator;
    private HUD? _hud;

    /// <summary>None while a copy of the element stands elsewhere.</summary>
    public HUD? HUD => _hud ??= SceneObject.GetInParents<HUD>();

    public bool Visible { get; private set; }

    /// <summary>Whether a ring draws the eye to it. While it is out of view, that waits.</summary>
    public bool Flashing
    {
        get;
        set
        {
            field = value;
            ShowRing();
        }
    }

    public bool IsVisibleAndStatic => Visible && HideShowAnimator is not { Animating: true };

    public Vector3 VisiblePosition => HideShowAnimator?.GlobalVisiblePosition ?? Vector3.Zero;

    private HideShowAnimator? HideShowAnimator => _hideShowAnimator ??= Get<HideShowAnimator>();

    public virtual void Show(bool instantTransition = false) => ForceShow(instantTransition);

    public virtual void Hide(bool instantTransition = false)
    {
        Visible = false;
        HideShowAnimator?.SetVisible(visible: false, instantTransition, onComplete: () => SetVisual(isOn: false));
    }

    /// <summary>Shows it whatever its conditions say.</summary>
    public void ForceShow(bool instantTransition = false)
    {
        Visible = true;
        HideShowAnimator?.SetVisible(visible: true, instantTransition, onPlay: () => SetVisual(isOn: true));
    }

    /// <summary>Puts up a bubble as soon as nothing covers the world; false when there is no place for one.</summary>
    public virtual bool ShowNotification(string text, Action? onClose = null, Action? onClick = null)
    {
        if (Notification is null || !Visible || SequenceManager.Get is not { } sequence)
        {
            return false;
        }

        sequence.Enqueue(Assets.Get<SequenceOrderAsset>(nameof(SequenceOrderType.HUD_Notification)), id =>
        {
            Notification.OrNone()?.Show(text, onClose, onClick);

            // What comes next need not wait until the bubble has gone.
            sequence.Finish(id);
        });
        return true;
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (VisualComponent == SceneObject)
        {
            report(nameof(VisualComponent), "cannot be the element itself, which could never show again");
        }
    }

    protected virtual void SubscribeToEvents()
    {
    }

    protected virtual void UnsubscribeToEvents()
    {
    }

    protected override void OnEnable() => SubscribeToEvents();

    protected override void OnDisable()
    {
        UnsubscribeToEvents();
        if (GameLevel.IsValid)
        {
            Hide(instantTransition: true);
        }
    }

    private void SetVisual(bool isOn)
    {
        VisualComponent?.ActiveSelf = isOn;
        ShowRing();
    }

    /// <summary>A ring that was switched off has forgotten that it flashed.</summary>
    private void ShowRing() => Get<UIStandardButton>()?.Flashing = Flashing;
}
