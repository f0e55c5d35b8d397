namespace Bramblemane.Server;

/// <summary>One request of a player who is logged in.</summary>
internal sealed class Call(GameServices services, Account account)
{
    public GameServices Services => services;

    public Account Account => account;

    public DateTime UtcNow { get; } = services.Clock.UtcNow;

    /// <summary>The time on the player's own clock.</summary>
    public DateTime LocalNow => UtcNow + account.UtcOffset;
}
