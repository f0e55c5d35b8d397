namespace Bramblemane.Game;

/// <summary>A button that opens a map. The story says from when on it is there, and it flashes when a new place opens.</summary>
public abstract class HUDUnlockedMapButton : HUDConditionalComponent
{
    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private LevelMapManager _levelMapManager = null!;

    [Authored]
    [Required]
    private StorageParameterBool _unlockedConditionBool = null!;

    protected HUDUnlockedMapButton() => Flash = new FlashRequest(this);

    public override bool ConditionsFulfilled => _storageParametersManager.GetValueOrDefault(_unlockedConditionBool);

    protected FlashRequest Flash { get; }

    protected LevelMapManager LevelMapManager => _levelMapManager;

    protected abstract HUD.FlashingButtonEvent.ButtonType FlashesFor { get; }

    protected virtual bool FlashesOnUnlock => true;

    public override void Show(bool instantTransition = false)
    {
        var wasVisible = Visible;
        base.Show(instantTransition);
        if (Visible && !wasVisible)
        {
            Flash.OnShown();
        }
    }

    public override void Hide(bool instantTransition = false)
    {
        Flash.OnHiding();
        base.Hide(instantTransition);
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request => FlashIf(request.Type == FlashesFor));
        this.ListenWhileEnabled<Areas.UnlockedEvent>(unlocked => FlashIf(unlocked.FlashButtonOnUnlock && FlashesOnUnlock));
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(OnStorageParameterChanged);
    }

    private void FlashIf(bool isWanted)
    {
        if (isWanted)
        {
            Flash.FlashButton();
        }
    }

    private void OnStorageParameterChanged(StorageParameters.ChangedEvent changed)
    {
        if (changed.StorageParameter == _unlockedConditionBool && HUD is { IsVisible: true })
        {
            Show();
        }
    }
}
