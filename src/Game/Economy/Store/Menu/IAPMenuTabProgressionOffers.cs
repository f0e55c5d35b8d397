namespace Bramblemane.Game;

/// <summary>All offers but those of happenings, also the ones that a later level will open.</summary>
public sealed class IAPMenuTabProgressionOffers : IAPTabSpecialOffers
{
    protected override void SetupOffers() => SetupScrollView([.. IAPManager.GetCarouselOffers(), .. IAPManager.GetSmallOffers()]);
}
