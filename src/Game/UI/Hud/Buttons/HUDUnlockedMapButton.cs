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

    public override bool ConditionsFulfilled => _storageParametersManager.GetValueOrDefault(_unlockedConditionBool);

    protected LevelMapManager LevelMapManager => _levelMapManager;

    protected abstract HUD.FlashingButtonEvent.ButtonType FlashesFor { get; }

    protected virtual bool FlashesOnUnlock => true;

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request => Flashing |= request.Type == FlashesFor);
        this.ListenWhileEnabled<Areas.UnlockedEvent>(unlocked => Flashing |= unlocked.FlashButtonOnUnlock && FlashesOnUnlock);
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(OnStorageParameterChanged);

        // Several buttons lead there, and each of them flashes for it.
        this.ListenWhileEnabled<Scenes.OverworldMapChangedEvent>(_ => Flashing = false);
    }

    private void OnStorageParameterChanged(StorageParameters.ChangedEvent changed)
    {
        if (changed.StorageParameter == _unlockedConditionBool)
        {
            VerifyConditions();
        }
    }
}
