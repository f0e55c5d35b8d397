namespace Bramblemane.Protocol;

/// <summary>All the server knows of a player at the moment of the login.</summary>
public sealed record PlayerInfo
{
    public AccountInfo AccountInfo { get; init; } = new();

    public PlayerProfile PlayerProfile { get; init; } = new();

    public Dictionary<string, int> VirtualCurrencies { get; init; } = [];

    public List<ItemInstance> Inventory { get; init; } = [];

    public Dictionary<string, string> TitleData { get; init; } = [];

    public Dictionary<string, PlayerRecord> UserData { get; init; } = [];

    public uint UserDataVersion { get; init; }

    public Dictionary<string, PlayerRecord> UserReadOnlyData { get; init; } = [];

    /// <summary>How often each product of the game's own store was paid for. The game compares it with what it has delivered.</summary>
    public Dictionary<string, int> Purchases { get; init; } = [];

    /// <summary>
    /// The numbers of the latest requests that were carried out. A game that never heard an answer learns here
    /// that its change is already part of this record.
    /// </summary>
    public HashSet<string> AppliedRequests { get; init; } = [];
}

public sealed record AccountInfo
{
    public DateTime Created { get; init; }

    public DateTime? FirstLogin { get; init; }
}

public sealed record PlayerProfile
{
    /// <summary>The player's name as three indexes into the name lists, "4 0 12"; empty until one was chosen.</summary>
    public string DisplayName { get; init; } = "";
}

/// <summary>A stack of one item in the player's inventory.</summary>
public sealed record ItemInstance(string ItemId, int? RemainingUses);

/// <summary>One text kept under a key for a player.</summary>
public sealed record PlayerRecord(string Value);
