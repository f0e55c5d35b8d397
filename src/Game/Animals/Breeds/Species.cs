namespace Bramblemane.Game;

/// <summary>A kind of animal with its tiers and speeds.</summary>
public sealed class Species : IdentifiedAsset
{
    public SpeciesType SpeciesType;

    /// <summary>Tier 1 first.</summary>
    [Required]
    public SpeciesTierData[] SpeciesTiers = [];

    /// <summary>The track that grows with friends of this kind.</summary>
    [Required]
    public Harmony? Harmony;

    public float SpeedWalking;

    public float SpeedRunning;

    public float SpeedFleeing;

    public bool IsUndeletable;

    public bool IsRenamable = true;

    public int MaxTier => SpeciesTiers.Length;

    /// <summary>Tiers count from 1.</summary>
    public SpeciesTierData GetSpeciesTier(int tier) =>
        tier <= MaxTier
            ? SpeciesTiers[Math.Max(tier, 1) - 1]
            : throw new ArgumentOutOfRangeException(nameof(tier), $"Tier {tier} has not been added for this species");

    public SpeciesTierData GetSpeciesTier(SpeciesTier tier) => GetSpeciesTier((int)tier);

    /// <summary>What an animal that can do <paramref name="skill"/> learns at a harmony level: one thing at a time, the easiest first.</summary>
    public Skill? NextSkill(Skill skill, int harmonyLevel) => harmonyLevel <= 0
        ? null
        : Array.Find(SpeciesTiers, tier => harmonyLevel >= (int)tier.UnlockLevel && !tier.Skill!.CheckSkill(skill))?.Skill;

    protected override void Check(ContentCheck check)
    {
        check.Require(SpeciesType != SpeciesType.Undefined, nameof(SpeciesType), "must be one of the kinds of animal");
        check.Require(SpeciesTiers.Length > 0, nameof(SpeciesTiers), "must have at least one tier");
    }
}

/// <summary>What the breeds of one tier have in common.</summary>
public sealed class SpeciesTierData
{
    /// <summary>The harmony level at which the tier opens.</summary>
    public HorseHarmonyTier UnlockLevel = HorseHarmonyTier.Undefined;

    /// <summary>Harmony points for befriending such an animal.</summary>
    public int ReputationPoints;

    public float BaitEatingTimeMultiplier = 1;

    public RedLightGreenLightData? RedLightGreenLight;

    /// <summary>What such an animal can do from the start.</summary>
    [Required]
    public Skill? Skill;
}
