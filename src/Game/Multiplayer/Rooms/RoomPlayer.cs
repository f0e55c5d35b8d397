namespace Bramblemane.Game;

/// <summary>Somebody in the same room, or the player.</summary>
public sealed class RoomPlayer(RoomMember member)
{
    public int ActorNumber { get; } = member.Actor;

    public string UserId { get; } = member.UserId;

    /// <summary>Three indexes into the lists of <see cref="PlayerNames"/>.</summary>
    public string NickName { get; internal set; } = member.NickName;

    /// <summary>A place in the palette, once the master has given one.</summary>
    public int? ColorIndex { get; internal set; } = ColorOf(member);

    internal static int? ColorOf(RoomMember member) => member.Properties.TryGetValue(NetworkConst.PropPlayerColor, out var index) ? index : null;
}
