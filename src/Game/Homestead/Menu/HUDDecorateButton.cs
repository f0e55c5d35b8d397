namespace Bramblemane.Game;

/// <summary>Begins decorate mode; it is offered while the player stands on a grid of the homestead.</summary>
public sealed class HUDDecorateButton : HUDConditionalComponent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private HomesteadManager _homesteadManager = null!;

    private readonly FlashRequest _flash;
    private Grid? _selectedGrid;
    private bool _isDecorating;

    [Authored]
    [Required]
    [Opens<DecoratorMenuWindow>]
    private WindowHandle _menuWindow = null!;

    public HUDDecorateButton() => _flash = new FlashRequest(this);

    public override bool ConditionsFulfilled => _selectedGrid is not null && !_isDecorating && _homesteadManager.CanDecorateHomestead;

    public void OnClick()
    {
        // It can still be hit while it slides away.
        if (ConditionsFulfilled)
        {
            _flash.Flashing = false;
            _uiManager.OpenWindow(_menuWindow);
            EventManager<Homestead.ToggleDecorate>.Invoke(new(IsDecorating: true));
        }
    }

    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        _flash.OnShown();
    }

    public override void Hide(bool instantTransition = false)
    {
        _flash.OnHiding();
        base.Hide(instantTransition);
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Homestead.GridSelected>(OnGridSelected);
        this.ListenWhileEnabled<Homestead.ToggleDecorate>(OnToggleDecorate);
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(OnStorageParameterChanged);
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request =>
        {
            if (request.Type == HUD.FlashingButtonEvent.ButtonType.Decorate)
            {
                _flash.FlashButton();
            }
        });
    }

    private void OnGridSelected(Homestead.GridSelected selected)
    {
        _selectedGrid = selected.Grid;
        VerifyConditions();
    }

    private void OnToggleDecorate(Homestead.ToggleDecorate toggled)
    {
        _isDecorating = toggled.IsDecorating;
        VerifyConditions();
    }

    private void OnStorageParameterChanged(StorageParameters.ChangedEvent changed)
    {
        if (HUD is { IsVisible: true })
        {
            VerifyConditions();
        }
    }
}
