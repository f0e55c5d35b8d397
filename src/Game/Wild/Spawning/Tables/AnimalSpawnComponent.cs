namespace Bramblemane.Game;

/// <summary>Where, when and how often a breed is met in the wild.</summary>
public sealed class AnimalSpawnComponent
{
    public bool HideInHarmonyTrack;

    public SpawnWeightPerHarmonyLevel[] SpawnWeightPerHarmonyLevels = [];

    public List<AnimalAreaList> SpawnAreas = [];

    /// <summary>Whether it spawns at all; the player's own data can turn this round.</summary>
    public bool Activated = true;

    public bool Day = true;

    public bool Night = true;

    /// <summary>Its weight among the other breeds from a level on.</summary>
    public sealed class SpawnWeightPerHarmonyLevel
    {
        public int HarmonyLevel;

        public int SpawnWeight;

        [Required]
        public Harmony? Harmony;
    }
}
