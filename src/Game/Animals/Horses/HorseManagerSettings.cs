namespace Bramblemane.Game;

/// <summary>The breeds and skills of horses, and how long they take to grow up.</summary>
public sealed class HorseManagerSettings : DataAsset
{
    /// <summary>A saved horse whose breed is gone becomes one of the first.</summary>
    [Required]
    public HorseBreed[] Breeds = [];

    [Required]
    public Skill[] Skills = [];

    /// <summary>Stands for "no breed" in lists of breeds.</summary>
    [Required]
    public HorseBreed? NothingBreed;

    [Required]
    public Skill? NoSkill;

    /// <summary>Makes room for one more horse.</summary>
    [Required]
    public AssetDBEntryAsset? MountSlotAsset;

    [Required]
    public Harmony[] Harmonies = [];

    public HorseHarmonySpawnChance[] HarmonySpawnChances = [];

    public HorseHarmonySickProbability[] HorseSickProbability = [];

    /// <summary>How long a befriended horse waits to be taken home.</summary>
    public float DocileStateMinTimeMinutes = 5;

    /// <summary>What wild horses hear.</summary>
    public HorseNoiseParameters[] DefaultNoises = [];

    /// <summary>Minutes from breeding until the foal can be claimed.</summary>
    public float FetusToFoalTime = 1;

    /// <summary>Minutes from breeding until a claimed foal is a horse.</summary>
    public float FetusToAdultTime = 1;

    protected override void Check(ContentCheck check)
    {
        check.Require(Breeds.Length > 0, nameof(Breeds), "must name at least one breed");
        check.Require(Breeds.All(breed => breed is not null), nameof(Breeds), "[Horse Manager Settings] There is a null value in list \"Breeds\"");
        check.Require(FetusToAdultTime > FetusToFoalTime, nameof(FetusToAdultTime), "must be longer than the time until birth");
    }
}

/// <summary>How much a noise troubles a wild animal, and how far off it is heard.</summary>
public sealed class HorseNoiseParameters
{
    public NoiseType SoundType;

    public float Points;

    /// <summary>0 means everywhere.</summary>
    public float MaximumDistance;
}

/// <summary>How often horses of each tier are met from a harmony level on.</summary>
public sealed class HorseHarmonySpawnChance
{
    public int Level;
    public int Tier1Percent;
    public int Tier2Percent;
    public int Tier3Percent;
    public int Tier4Percent;

    /// <summary>From 1 to 4; -1 when none has any chance.</summary>
    public int GetRandomTier() =>
        Weighter.Weigh([Tier1Percent, Tier2Percent, Tier3Percent, Tier4Percent]) is var tier and >= 0 ? tier + 1 : -1;
}

/// <summary>How often a wild horse is ill at a harmony level.</summary>
public sealed class HorseHarmonySickProbability
{
    public HorseHarmonyTier Level = HorseHarmonyTier.Undefined;

    /// <summary>Percent.</summary>
    public float SickProbability;

    public bool IsSick() => Chance.Source.NextSingle() * 100 < SickProbability;
}
