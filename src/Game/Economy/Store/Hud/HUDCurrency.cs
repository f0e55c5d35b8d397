namespace Bramblemane.Game;

/// <summary>Makes a counter of coins or gems lead to where more can be had, once the player may use the store.</summary>
public sealed class HUDCurrency : Component
{
    [Authored]
    [Required]
    [Opens<IAPMenuWindow>]
    private WindowHandle _iapWindow = null!;

    /// <summary>Tells the currency tab which packs to show.</summary>
    [Authored]
    [Required]
    private StorageParameterInt _currencyTabStartIndex = null!;

    [Authored]
    private CurrencyType _currencyType;

    [Authored]
    [Required]
    private StorageParameterBool _iapEnabledBool = null!;

    /// <summary>The way there.</summary>
    [Authored]
    [Required]
    private SceneObject _more = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    public void OpenCurrencyMenu()
    {
        _storageParametersManager.SetValue(_currencyTabStartIndex, (int)_currencyType);
        if (SceneObject.GetInParents<IAPMenuWindow>() is { } store)
        {
            store.ShowCurrency(_currencyType);
            return;
        }

        _uiManager.OpenWindow<IAPMenuWindow>(_iapWindow, window => window.OverrideStartingState = IAPMenuWindow.IAPMenuState.Currency);
    }

    protected override void OnEnable() => _more.ActiveSelf = _storageParametersManager.GetValueOrDefault(_iapEnabledBool);
}
