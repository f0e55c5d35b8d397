namespace Bramblemane.Game;

/// <summary>One filling of the world from one table: for whom and when it happens, and so what and where may take part.</summary>
/// <param name="IsForced">Its plans replace those that were made earlier the same day.</param>
internal sealed record SpawnDeal(User User, Harmony Harmony, int Day, bool IsDayTime, bool IsForced)
{
    public int Level { get; } = User.Harmonies.Level(Harmony);

    public bool IsActive(IdentifiedAsset asset, bool isActiveByDefault) => isActiveByDefault != User.Spawns.HasItemChangedActive(asset.Id);

    public bool IsDealt(AssetDBSpawnComponent item) => SpawnRules.IsAbout(item.Day, item.Night, IsDayTime) && IsActive(item.Owner, item.Activated);

    public bool IsDealt(AnimalBreed breed) =>
        breed.SpawnComponent is { } spawn && SpawnRules.IsAbout(spawn.Day, spawn.Night, IsDayTime) && IsActive(breed, spawn.Activated);

    /// <param name="visited">Counts as open although it may still be locked.</param>
    public bool Qualifies(SpawnArea area, SceneAsset? visited = null) =>
        (area.Scene is not { } scene || scene == visited || User.Areas.IsOpen(scene))
        && Level >= area.EnabledOnLevel
        && area.Harmony == Harmony;

    public int DrawCount(AssetDBSpawnComponent item) => SpawnRules.RandomSpawnCount(
        SpawnRules.GetCorrectSpawnPerHarmonyLevel(item.SpawnPerHarmonyLevels, row => row.HarmonyLevel, Level)?.SpawnsMinMax ?? Vector2.Zero);
}
