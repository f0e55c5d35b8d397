namespace Bramblemane.Game;

/// <summary>Riding together with friends.</summary>
public static class Multiplayer
{
    public record struct ChangedColorEvent(RoomPlayer Player, Rgba Color);

    public record struct JoinedRoomEvent;

    /// <param name="WasLost">The connection broke; the player did not ask to leave.</param>
    public record struct LeftRoomEvent(bool WasLost);

    public record struct PlayerEnteredEvent(RoomPlayer Player);

    public record struct PlayerLeftEvent(RoomPlayer Player);

    public record struct PropertiesChangedEvent(RoomPlayer Player);

    /// <summary>The sender owns the view that the message is about; everything else in it is still unchecked.</summary>
    public record struct MessageEvent(RoomPlayer Sender, RoomMessage Message);
}
