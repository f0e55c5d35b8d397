namespace Bramblemane.Game;

/// <summary>Riding together with friends.</summary>
public static class Multiplayer
{
    public record struct ChangedColorEvent(RoomPlayer Player, Rgba Color);
}
