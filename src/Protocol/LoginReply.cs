namespace Bramblemane.Protocol;

public sealed record LoginReply
{
    public string PlayerId { get; init; } = "";

    public EntityToken EntityToken { get; init; } = new("", "", "");

    public bool NewlyCreated { get; init; }

    public DateTime? LastLogin { get; init; }

    public PlayerInfo Payload { get; init; } = new();
}

/// <summary>Names the player's files and opens them: the token proves every further request of this run.</summary>
public sealed record EntityToken(string EntityId, string EntityType, string Token)
{
    /// <summary>Keeps the token out of logs.</summary>
    public override string ToString() => $"{EntityType} {EntityId}";
}
