namespace Bramblemane.Game;

/// <summary>The catalogue of the game's own store.</summary>
public sealed class IAPManager : Component;
