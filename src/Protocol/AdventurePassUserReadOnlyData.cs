namespace Bramblemane.Protocol;

/// <summary>What a player has claimed and bought of the adventure pass. Only the server writes it.</summary>
public sealed record AdventurePassUserReadOnlyData
{
    public const string UserReadOnlyDataKey = "adventure_pass";

    /// <summary>What a bought level is called among the player's purchases.</summary>
    public const string LevelProductId = "adventure_pass_level";

    /// <summary>The pass that the claims belong to.</summary>
    public string PassId { get; set; } = "";

    /// <summary>The pass whose premium track the player owns.</summary>
    public string PurchasedId { get; set; } = "";

    /// <summary>Level index for a free reward, "p" before it for a premium one.</summary>
    public Dictionary<string, int> Claimed { get; set; } = [];

    public int LevelTokens { get; set; }

    public static string ClaimKey(int level, bool isFree) => isFree ? $"{level}" : $"p{level}";
}
