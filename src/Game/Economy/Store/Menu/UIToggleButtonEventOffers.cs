namespace Bramblemane.Game;

/// <summary>The tab of the event offers, which a store without any does not have.</summary>
public sealed class UIToggleButtonEventOffers : UIToggleButton
{
    [Inject]
    private IAPManager _iapManager = null!;

    public override bool ConditionsFulfilled => _iapManager.HasEventOffers;

    protected override void OnStart()
    {
        SceneObject.ActiveSelf = ConditionsFulfilled;
    }
}
