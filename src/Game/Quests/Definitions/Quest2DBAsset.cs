/*
 * Keeps all quests sorted by falling priority and finds one by its id in a linear search, where
 * GetById also logs a miss and returns null.
 */
using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Game;

/// <summary>All quests, the most important first.</summary>
public sealed class Quest2DBAsset : AssetCollectionAsset<Quest2Asset>
{
    public IReadOnlyList<Quest2Asset> AllQuests => DB;

    public Quest2Asset? GetById(string id)
    {
        if (!TryGetById(id, out var quest))
        {
            Log.OW(this, "[Quests2DB] Quest", id, "does not exist.");
        }

        return quest;
    }

    public bool TryGetById(string id, [NotNullWhen(true)] out Quest2Asset? quest) =>
        (quest = Array.Find(DB, candidate => candidate.Id == id)) is not null;

    /// <summary>
    /// The sort is stable, so quests of equal priority keep their order.
    /// </summary>
    protected override IEnumerable<Quest2Asset> PreprocessEntries(IReadOnlyList<Quest2Asset> entries) =>
        entries.OrderByDescending(quest => quest.Priority);
}
