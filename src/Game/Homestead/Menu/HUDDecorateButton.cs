/*
 * Offers the way into decorate mode and opens its window. Events keep the selected grid and the
 * mode flag current, and each handler that changes them calls VerifyConditions.
 */
namespace Bramblemane.Game;

/// <summary>Begins decorate mode; it is offered while the player stands on a grid of the homestead.</summary>
public sealed class HUDDecorateButton : HUDConditionalComponent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private HomesteadManager _homesteadManager = null!;

    private Grid? _selectedGrid;
    private bool _isDecorating;

    [Authored]
    [Required]
    [Opens<DecoratorMenuWindow>]
    private WindowHandle _menuWindow = null!;

    public override bool ConditionsFulfilled => _selectedGrid is not null && !_isDecorating && _homesteadManager.CanDecorateHomestead;

    public void OnClick()
    {
        // It can still be hit while it slides away.
        if (ConditionsFulfilled)
        {
            Flashing = false;
            _uiManager.OpenWindow(_menuWindow);
            // This also reaches OnToggleDecorate below, so ConditionsFulfilled stays false until
            // DecoratorMenuWindow sends the same event with false.
            EventManager<Homestead.ToggleDecorate>.Invoke(new(IsDecorating: true));
        }
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Homestead.GridSelected>(OnGridSelected);
        this.ListenWhileEnabled<Homestead.ToggleDecorate>(OnToggleDecorate);
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(_ => VerifyConditions());
        // Requests for other buttons leave a flash that is already on untouched; OnClick ends it.
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request => Flashing |= request.Type == HUD.FlashingButtonEvent.ButtonType.Decorate);
    }

    private void OnGridSelected(Homestead.GridSelected selected)
    {
        // A null grid makes ConditionsFulfilled false.
        _selectedGrid = selected.Grid;
        VerifyConditions();
    }

    private void OnToggleDecorate(Homestead.ToggleDecorate toggled)
    {
        _isDecorating = toggled.IsDecorating;
        VerifyConditions();
    }
}
