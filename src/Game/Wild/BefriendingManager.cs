namespace Bramblemane.Game;

/// <summary>Follows the player's approach to a wild animal.</summary>
public sealed class BefriendingManager : Component;
