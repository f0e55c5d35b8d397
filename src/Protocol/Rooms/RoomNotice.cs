using MessagePack;

namespace Bramblemane.Protocol;

/// <summary>All that the server tells a member unasked, in the order it happened in the room.</summary>
/// <param name="Member">For one who entered, or whose name or properties changed.</param>
[MessagePackObject]
public sealed record RoomNotice(
    [property: Key(0)] long Seat,
    [property: Key(1)] RoomNotice.Kinds Kind,
    [property: Key(2)] int Actor,
    [property: Key(3)] RoomMember? Member = null,
    [property: Key(4)] byte[]? Parcel = null)
{
    public const string Method = "Notice";

    public enum Kinds
    {
        Entered,
        Left,
        PropertiesChanged,
        Relayed,
    }
}
