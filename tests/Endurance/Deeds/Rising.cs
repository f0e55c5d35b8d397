/*
 * Raises the first harmony track that is below its highest level by giving it reputation. Count
 * and books take in only levels whose gift is no longer due, so a level reached adds nothing until
 * its gift has been given.
 */
using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>Reaches a harmony level, whose gift is owed until it has been shown.</summary>
internal sealed class Rising() : Deed("level gifts", Shopping.Village)
{
    public override int Count => Given.Count();

    public override IEnumerable<Entry> Entries => Given.SelectMany(level => level.ItemRewards
        .Select(reward => new Entry(reward.Item!.Name, reward.Amount))
        .Concat([Entry.Coins(level.SoftCurrencyReward), Entry.Gems(level.HardCurrencyReward)]));

    public override bool CanDo => Next is not null;

    private static Harmony? Next => Assets.AllOf<Harmony>().FirstOrDefault(track => User.Harmonies.Level(track) < track.MaxLevel);

    /// <summary>
    /// A track at level 3 is asked for levels 1, 2 and 3; one at level 0 gives an empty range.
    /// </summary>
    private static IEnumerable<Harmony.HarmonyLevelData> Given =>
        from track in Assets.AllOf<Harmony>()
        from level in Enumerable.Range(1, User.Harmonies.Level(track))
        where !User.Harmonies.IsGiftDue(track, level)
        select track.GetLevelDataByLevel(level);

    public override IEnumerable<string> Do()
    {
        var track = Next!;
        User.Harmonies.AddReputation(track, track.GetRequiredPointsByLevel(User.Harmonies.Level(track) + 1));
        return Look();
    }
}
