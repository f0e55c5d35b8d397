namespace Bramblemane.Game;

/// <summary>The kind of an offer, which decides the list that it stands in.</summary>
public enum IAPSpecialOfferType
{
    Random,
    Subscription,
    StarterPack,
    Progression,
    AdventurePass,
    Event,
}
