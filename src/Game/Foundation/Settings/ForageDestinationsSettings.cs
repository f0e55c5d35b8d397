namespace Bramblemane.Game;

/// <summary>Where horses can be sent to look for things.</summary>
public enum ForageSceneType
{
    RollingHills,
    FoxCave,
    SquirrelArea,
    AlpacaVillage,
    EventFarm,
}

/// <summary>What foraging trips take and bring.</summary>
public sealed class ForageDestinationsSettings : DataAsset
{
    /// <summary>In the order of <see cref="ForageSceneType"/>.</summary>
    [Required]
    public ForageDestination[] ForageDestinations = [];

    /// <summary>The part of the time that a horse at the highest friendship saves.</summary>
    public float HighestLevelLesserTimePercent = 0.25f;

    public int MaxForagingAnimals = 3;

    protected override void Check(ContentCheck check) =>
        check.Require(
            ForageDestinations.Select(destination => destination.Scene).SequenceEqual(Enum.GetValues<ForageSceneType>()),
            nameof(ForageDestinations),
            $"must be {string.Join(", ", Enum.GetNames<ForageSceneType>())}, in this order");

    public sealed class ForageDestination
    {
        public ForageSceneType Scene;

        [Required]
        public SceneAsset SceneAsset = null!;

        public int Minutes;

        /// <summary>Rarer finds of the area are left out.</summary>
        public ItemRarityType MaxRarity;

        /// <summary>Always among the finds.</summary>
        public ItemAndWeight[] OverrideItemsAndWeights = [];

        public SpawnAreaList[] SpawnAreaLists = [];
    }

    public sealed class ItemAndWeight
    {
        [Required]
        public AssetDBEntryAsset? Item;

        public int Weight;

        public int AnimalLevelRequirement;
    }
}
