namespace Bramblemane.Game;

/// <summary>An offer of the store for a limited time.</summary>
public sealed class SpecialOfferBundle;
