namespace Bramblemane.Game;

/// <summary>Carries a player over to a track whose points were once saved as one running total.</summary>
public sealed class OldHarmonyLevelDataContainer : DataAsset
{
    /// <summary>The totals at which the levels were reached then, level 0 first.</summary>
    public int[] OldLevelReputationRequirements = [];

    [Required]
    public Harmony? Harmony;

    /// <summary>The level stays, and so does the share of the way to the next one.</summary>
    public (int Level, int Reputation) GetLevelAndReputation(int oldReputation)
    {
        var totals = OldLevelReputationRequirements;
        var level = Math.Max(0, totals.TakeWhile(total => oldReputation >= total).Count() - 1);
        var next = Math.Min(level + 1, totals.Length - 1);
        var above = oldReputation - totals[level];
        var progress = above <= 0 ? 0 : Math.Min(1, above / (float)Math.Max(0, totals[next] - totals[level]));
        return (level, (int)(progress * Harmony!.GetRequiredPointsByLevel(next)));
    }

    protected override void Check(ContentCheck check) =>
        check.Require(OldLevelReputationRequirements.Length > 0, nameof(OldLevelReputationRequirements), "must have at least one level");
}
