namespace Bramblemane.Game;

/// <summary>Somebody in the same room.</summary>
public sealed class RoomPlayer;
