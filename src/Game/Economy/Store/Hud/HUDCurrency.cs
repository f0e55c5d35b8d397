namespace Bramblemane.Game;

/// <summary>Makes a counter of coins or gems lead to where more can be had.</summary>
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
}
