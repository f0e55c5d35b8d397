namespace Bramblemane.Game;

/// <summary>One of the player's horses as it is saved.</summary>
public sealed class HorseEntry;
