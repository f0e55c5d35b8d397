namespace Bramblemane.Game;

/// <summary>The offers that belong to a happening.</summary>
public sealed class IAPMenuTabEventOffers : IAPTabSpecialOffers
{
    protected override void SetupOffers() => SetupScrollView(IAPManager.GetEventOffers());
}
