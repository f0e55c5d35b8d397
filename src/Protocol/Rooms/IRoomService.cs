namespace Bramblemane.Protocol;

/// <summary>What a connected game can ask of the rooms. The server says who is asking; no argument does.</summary>
public interface IRoomService
{
    /// <summary>Null when the player is in a room already.</summary>
    RoomSeat? Create();

    /// <summary>Null when there is no such room, or it is full.</summary>
    RoomSeat? Join(string room);

    void Leave();

    /// <summary>Only friends are told of: the name of a room is all it takes to join it.</summary>
    FriendInfo[] FindFriends(string[] playerIds);

    /// <summary>Only the master, the member who has been there longest, sets properties.</summary>
    void SetProperty(int actor, string key, int value);

    /// <summary>Passes packed <see cref="RoomMessage"/>s on, unread: to that member, or with 0 to all others.</summary>
    void Relay(int targetActor, byte[] parcel);
}

/// <summary>A player's place in a room, and who was there on arrival.</summary>
/// <param name="Id">New at every join, so that what was on its way to an earlier seat can be told apart.</param>
public sealed record RoomSeat(long Id, string Room, int Actor, RoomMember[] Members);

/// <param name="NickName">The player's name as three indexes into the name lists.</param>
public sealed record RoomMember(int Actor, string UserId, string NickName, Dictionary<string, int> Properties);

/// <param name="Room">Empty while the friend is in none.</param>
public sealed record FriendInfo(string UserId, bool IsOnline, string Room);
