namespace Bramblemane.Game;

/// <summary>
/// Deals containers over their areas and fills them. Each container has one slot for every rarity it may hold, and loot only
/// goes into slots of its own rarity.
/// </summary>
internal sealed class LootContainerDistribution(SpawnDeal deal, string softCurrencyId)
{
    private readonly ItemShares _shares = new(deal);
    private readonly List<Slots> _slots = [];

    public void Distribute(IReadOnlyList<SpawnAssetsOnAreas.SpawnAssetAreas> entries)
    {
        var dealt = entries.Where(entry => deal.IsDealt(entry.Spawn!)).ToLookup(entry => entry.IsContainer);
        foreach (var container in dealt[true])
        {
            AddSlots(container.Asset, _shares.Deal(container.Spawn!, container.SpawnAreas));
        }

        var placed = dealt[false].Sum(loot => Fill(loot.Asset, deal.DrawCount(loot.Spawn!)));
        var slotCount = _slots.Sum(slots => slots.Contents.Length);
        foreach (var (area, shares) in _shares.ByArea)
        {
            // With more loot than slots an area still takes only its share, or the first one would empty all others.
            var containers = shares.SelectMany(share => Take(share.Key, placed < slotCount ? share.Value * placed / slotCount : share.Value));
            deal.User.Spawns.SaveLootContainerSpawnDistribution(area.Id, [.. containers], deal.Day, deal.IsDayTime, deal.IsForced);
        }
    }

    private void AddSlots(AssetDBEntryAsset container, int count) => _slots.AddRange(
        container.GetComponent<AssetDBContainerComponent>()!.ContainerWeightPerRarities
            .Where(row => row.Rarity != ItemRarityType.Undefined)
            .Select(row => new Slots(container, row.Rarity, (int)MathF.Round(row.ContainerWeight * count), new List<string>?[count])));

    /// <summary>Answers how many found a slot.</summary>
    private int Fill(AssetDBEntryAsset loot, int count)
    {
        var fitting = _slots.FindAll(slots => slots.Rarity == loot.Rarity && slots.Weight > 0);
        if (fitting.Count == 0)
        {
            return 0;
        }

        var weights = fitting.ConvertAll(slots => slots.Weight);
        for (var placed = 0; placed < count; placed++)
        {
            var contents = fitting[SpawnRules.DrawIndex(weights)].Contents;
            (contents[Chance.Source.Next(contents.Length)] ??= []).Add(loot.Id);
        }

        return count;
    }

    /// <summary>Empties about that many filled slots of the kind into containers. One with nothing but coins is left out.</summary>
    private IEnumerable<SpawnsModel.LootContainer> Take(AssetDBEntryAsset kind, int needed)
    {
        var own = _slots.FindAll(slots => slots.Container == kind);
        var filled = own.OrderBy(slots => slots.Rarity)
            .SelectMany(slots => Enumerable.Range(0, slots.Contents.Length).Where(index => slots.Contents[index] is not null));
        foreach (var index in filled.TakeWhile(_ => needed > 0))
        {
            var loot = new List<string>();
            foreach (var slots in own.Where(slots => slots.Contents.ElementAtOrDefault(index) is not null))
            {
                loot.AddRange(slots.Contents[index]!);
                slots.Contents[index] = null;
                needed--;
            }

            var coins = loot.RemoveAll(id => id == softCurrencyId);
            if (loot.Count > 0)
            {
                yield return new SpawnsModel.LootContainer { ContainerId = kind.Id, ItemIds = loot, SoftCurrency = coins };
            }
        }
    }

    /// <summary>The slots of one rarity in all containers of one kind.</summary>
    private sealed record Slots(AssetDBEntryAsset Container, ItemRarityType Rarity, int Weight, List<string>?[] Contents);
}
