using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>What the player has claimed and bought of the pass, as the server last told it.</summary>
public sealed class AdventurePassUser(AdventurePassUserReadOnlyData record)
{
    /// <summary>The season that the claims belong to.</summary>
    public string ActivePassId => record.PassId;

    /// <summary>The season whose premium track the player owns.</summary>
    public string PurchasedId => record.PurchasedId;

    public int NumLevelTokens => record.LevelTokens;

    /// <summary>No text is a player who has claimed nothing yet.</summary>
    public static AdventurePassUser Parse(string? text) =>
        new(string.IsNullOrEmpty(text) ? new() : JsonSerializer.Deserialize<AdventurePassUserReadOnlyData>(text)!);

    /// <summary>Levels count from 0.</summary>
    public bool IsClaimed(AdventurePass pass, bool free, int level) =>
        pass.Id == ActivePassId && record.Claimed.ContainsKey(AdventurePassUserReadOnlyData.ClaimKey(level, free));
}
