using System.Collections.Concurrent;

namespace Bramblemane.Server;

/// <summary>Who is connected, and which rooms there are. No client ever gets a list of either.</summary>
internal sealed class RoomDirectory
{
    public ConcurrentDictionary<string, Guest> Guests { get; } = new();

    public ConcurrentDictionary<string, Room> Rooms { get; } = new();

    /// <summary>What each player may still send. It outlives the connection, or whoever is sent away would come back with a new one.</summary>
    public ConcurrentDictionary<string, Allowance> Allowances { get; } = new();
}
