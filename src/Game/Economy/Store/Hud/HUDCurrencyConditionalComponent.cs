namespace Bramblemane.Game;

/// <summary>An element of the HUD that is there only while the store may be used.</summary>
public sealed class HUDCurrencyConditionalComponent : HUDConditionalComponent
{
    [Authored]
    [Required]
    private StorageParameterBool _iapEnabledBool = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    public override bool ConditionsFulfilled => _backendManager.IsConnected && _storageParametersManager.GetValueOrDefault(_iapEnabledBool);

    protected override void SubscribeToEvents()
    {
    }
}
