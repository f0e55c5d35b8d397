namespace Bramblemane.Game;

/// <summary>Knows which boosts hold at the moment.</summary>
public sealed class BoostManager : Component;
