namespace Bramblemane.Game;

/// <summary>Keeps the connection to the room the player is in.</summary>
public sealed class MultiplayerManager : Component;
