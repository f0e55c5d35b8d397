namespace Bramblemane.Protocol;

/// <summary>Player-data records by key, and the version of the whole set.</summary>
public sealed record RecordsReply(Dictionary<string, PlayerRecord> Data, uint DataVersion);

public sealed record VersionReply(uint DataVersion);

public sealed record OrderReply(string OrderId);

/// <summary>Where a file can be sent to or fetched from, relative to the server.</summary>
public sealed record AddressReply(string Address);

/// <summary>The player's stored files: name to address.</summary>
public sealed record FilesReply(Dictionary<string, string> Files);

public sealed record TokenReply(string Token);

public sealed record NewsItem(string NewsId, string Title, string Body, DateTime Timestamp);

/// <summary>A friend, or somebody who asked to be one, as the tags tell.</summary>
public sealed record FriendEntry(string PlayerId, string DisplayName, IReadOnlyList<string> Tags);

/// <summary>A signed change of how many of an item the player owns.</summary>
public sealed record ItemChange(string Id, int Count);
