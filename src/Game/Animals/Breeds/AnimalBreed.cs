namespace Bramblemane.Game;

/// <summary>A breed within a species. What it does not say for itself, its species or its tier says.</summary>
public abstract class AnimalBreed : IdentifiedAsset
{
    /// <summary>Leaves a companion breed out of the list of them all.</summary>
    public bool DoNotAddToBreedsList;

    [Required]
    public Species? Species;

    public SpeciesTier SpeciesTier = SpeciesTier.Tier1;

    /// <summary>Nobody chooses a name for it: it has one.</summary>
    public bool UseFixedCharacterName;

    /// <summary>The only treats it takes; without any, it takes all but those it hates.</summary>
    public Tag[] TreatsOnlyLikes = [];

    public Tag[] TreatsHates = [];

    /// <summary>0 leaves it to the tier.</summary>
    public float BaitEatingTimeMultiplier = 1;

    /// <summary>Once it stands somewhere, no other animal is put in its place.</summary>
    public bool NeverReplaceByNewSpawn;

    /// <summary>Its own way of being befriended; without one, that of its tier.</summary>
    [Authored]
    private RedLightGreenLightData? _redLightGreenLightSettings;

    [Authored]
    private LocalizationKey? _localizedName;

    [Authored]
    private LocalizationKey? _localizedDescription;

    [Authored]
    private LocalizationKey? _fixedCharacterName;

    [Authored]
    private bool? _isUndeletable = null;

    [Authored]
    private bool? _isRenamable = null;

    /// <summary>Where and when it is met in the wild; none for a breed that never is.</summary>
    [Authored]
    public AnimalSpawnComponent? SpawnComponent { get; set; }

    public string HumanName => _localizedName?.Text ?? "";

    public string HumanDescription => _localizedDescription?.Text ?? "";

    public string FixedCharacterName => _fixedCharacterName?.Text ?? "";

    public SpeciesType SpeciesType => Species!.SpeciesType;

    public SpeciesTierData SpeciesTierData => Species!.GetSpeciesTier(SpeciesTier);

    public Harmony Harmony => Species!.Harmony!;

    public float SpeedWalking => Species!.SpeedWalking;

    public float SpeedRunning => Species!.SpeedRunning;

    public float SpeedFleeing => Species!.SpeedFleeing;

    public float EatingSpeed => BaitEatingTimeMultiplier > 0 ? BaitEatingTimeMultiplier : SpeciesTierData.BaitEatingTimeMultiplier;

    public RedLightGreenLightData? RedLightGreenLight => _redLightGreenLightSettings ?? SpeciesTierData.RedLightGreenLight;

    /// <summary>The player cannot release it.</summary>
    public bool IsUndeletable => _isUndeletable ?? Species!.IsUndeletable;

    public bool IsRenamable => _isRenamable ?? Species!.IsRenamable;

    public bool AcceptedTreat(AssetDBEntryAsset item) =>
        TreatsOnlyLikes.Length > 0 ? item.HasEitherTag(TreatsOnlyLikes) : !item.HasEitherTag(TreatsHates);

    protected override void Check(ContentCheck check) =>
        check.Require(
            Species is null || (SpeciesTier != SpeciesTier.Undefined && (int)SpeciesTier <= Species.MaxTier),
            nameof(SpeciesTier),
            "must be one of the tiers of its species");
}
