namespace Bramblemane.Protocol;

/// <summary>What a player has claimed and bought of the adventure pass. Only the server writes it.</summary>
public sealed record AdventurePassUserReadOnlyData
{
    public const string UserReadOnlyDataKey = "adventure_pass";

    /// <summary>The pass that the claims belong to.</summary>
    public string PassId { get; set; } = "";

    /// <summary>The pass whose premium track the player owns.</summary>
    public string PurchasedId { get; set; } = "";

    /// <summary>Level index for a free reward, "p" before it for a premium one.</summary>
    public Dictionary<string, int> Claimed { get; set; } = [];

    public int LevelTokens { get; set; }
}
