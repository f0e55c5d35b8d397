namespace Bramblemane.Game;

/// <summary>The card of a special offer.</summary>
public sealed class IAPOfferButton : Component
{
    /// <summary>The number by which offers ask for this kind of card.</summary>
    public int LayoutId;
}
