namespace Bramblemane.Game;

/// <summary>Holds the databases of content that belongs to no manager of its own.</summary>
public sealed class DatabaseManager : Component
{
    [Required]
    public ActorProfileDBAsset Actors = null!;

    [Required]
    public Quest2DBAsset Quests = null!;

    [Required]
    public TagDBAsset Tags = null!;

    [Required]
    public HarmonyDBAsset Harmonies = null!;

    [Required]
    public HappeningDBAsset Happenings = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    /// <summary>Part of every start. After it answered false it can be run again.</summary>
    public void LoadBackendCatalogData(Action<bool> onComplete) => _backendManager.GetCatalog((success, catalog) =>
    {
        if (success)
        {
            FollowCatalog(catalog!);
        }

        onComplete(success);
    });

    /// <summary>The backend's catalog decides which rewards exist and what money they hold.</summary>
    public void FollowCatalog(IReadOnlyList<CatalogItem> catalog)
    {
        var records = catalog.DistinctBy(record => record.ItemId).ToDictionary(record => record.ItemId);
        foreach (var quest in Quests.DB)
        {
            quest.Rewards.Follow(quest.RewardBundleId, records);
        }

        foreach (var harmony in Harmonies.DB)
        {
            for (var level = 0; level <= harmony.MaxLevel; level++)
            {
                harmony.LevelDatas[level].Follow(harmony.RewardBundleIdByLevel(level), records);
            }
        }
    }
}
