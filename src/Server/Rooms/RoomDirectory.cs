using System.Collections.Concurrent;

namespace Bramblemane.Server;

/// <summary>Who is connected, and which rooms there are. No client ever gets a list of either.</summary>
internal sealed class RoomDirectory
{
    public ConcurrentDictionary<string, Guest> Guests { get; } = new();

    public ConcurrentDictionary<string, Room> Rooms { get; } = new();
}
