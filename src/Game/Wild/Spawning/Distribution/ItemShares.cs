/*
 * Draws how many of an item come, splits them over the areas that qualify and gathers the shares
 * by area. Nothing reaches the player's data until a save method is called, so the items are dealt
 * first and saved together.
 */
namespace Bramblemane.Game;

/// <summary>How many of which item each area gets, in the order in which they were dealt.</summary>
internal sealed class ItemShares(SpawnDeal deal)
{
    public OrderedDictionary<SpawnAreaList, OrderedDictionary<AssetDBEntryAsset, int>> ByArea { get; } = [];

    /// <summary>Answers how many were dealt: none when no area qualifies.</summary>
    public int Deal(AssetDBSpawnComponent item, IEnumerable<SpawnAreaList> candidates, SceneAsset? visited = null)
    {
        var areas = candidates.Where(area => deal.Qualifies(area, visited)).ToList();
        if (areas.Count == 0)
        {
            return 0;
        }

        var count = deal.DrawCount(item);
        // Shares come in the order of the areas, which lets them be paired. An area that drew 0 is
        // entered too: 3 dealt as 3 and 0 still leave the second area a plan, if an empty one.
        foreach (var (area, share) in areas.Zip(SpawnRules.GetSpawnCountPerArea(areas, count)))
        {
            ByArea.TryAdd(area, []);
            ByArea[area].TryAdd(item.Owner, share);
        }

        return count;
    }

    public void SaveAsGroundLoot() => Save(deal.User.Spawns.SaveGroundLootSpawnDistribution);

    public void SaveAsTraps() => Save(deal.User.Spawns.SaveTrapSpawnDistribution);

    private void Save(Action<string, List<string>, List<int>, int, bool, bool> savePlan)
    {
        foreach (var (area, shares) in ByArea)
        {
            // Both lists below come from this one, so each count has the index of its id.
            var dealt = shares.Where(share => share.Value > 0).ToList();
            savePlan(area.Id, dealt.ConvertAll(share => share.Key.Id), dealt.ConvertAll(share => share.Value), deal.Day, deal.IsDayTime, deal.IsForced);
        }
    }
}
