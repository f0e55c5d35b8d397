namespace Bramblemane.Game;

/// <summary>Something that is found in the world.</summary>
public sealed class AssetDBSpawnComponent : AssetDBEntryComponent
{
    public bool HideInHarmonyTrack;

    public SpawnPerHarmonyLevel[] SpawnPerHarmonyLevels = [];

    public List<SpawnAreaList> SpawnAreas = [];

    /// <summary>Whether it spawns at all; the player's own data can turn this round.</summary>
    public bool Activated = true;

    public bool Day = true;

    public bool Night = true;

    /// <summary>It spawns only while this runs.</summary>
    public HappeningAsset? Happening;

    /// <summary>The row with the lowest level; of equal ones the last. Null without rows.</summary>
    public SpawnPerHarmonyLevel? EarliestSpawnPerHarmony =>
        SpawnPerHarmonyLevels.Reverse().MinBy(row => row.HarmonyLevel);

    /// <summary>-1 without rows.</summary>
    public int EarliestSpawnLevel => EarliestSpawnPerHarmony?.HarmonyLevel ?? -1;

    /// <summary>How many spawn from a level on, as a smallest and a largest number.</summary>
    public sealed class SpawnPerHarmonyLevel
    {
        public int HarmonyLevel;

        public Vector2 SpawnsMinMax;

        [Required]
        public Harmony? Harmony;
    }
}
