/*
 * Claims the free rewards of the season level by level, completing a level first where none is
 * left to claim. The number of claimed levels also serves as the index of the next, which holds
 * only while they are claimed in order and without a gap.
 */
using Bramblemane.Game;
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Endurance;

/// <summary>Reaches a level of the season and claims its free reward.</summary>
internal sealed class Claiming() : Deed("season rewards", Breeding.Stable)
{
    public override int Count => Claimed.Count();

    public override IEnumerable<Entry> Entries => Claimed.SelectMany(bundle => bundle.Items
        .Select(item => new Entry(item.Asset.Name, item.Count))
        .Concat([Entry.Coins(bundle.Soft), Entry.Gems(bundle.Hard)]));

    public override bool CanDo => Count < Season.MaxLevel;

    public override bool AsksServer => true;

    private static AdventurePassManager Season => Core.Get<AdventurePassManager>()!;

    private static IEnumerable<AdventurePass.Bundle> Claimed =>
        Enumerable.Range(0, Season.Pass.NumLevels)
            .Where(level => Season.User.IsClaimed(Season.Pass, free: true, level))
            .Select(level => Season.Pass.GetLevel(level).Free);

    /// <summary>
    /// Levels count from 0: with 3 claimed, 0 to 2 are done and ElementAt(3) is next.
    /// </summary>
    private RectTransform NextButton => (RectTransform)SceneLoader.FindAll<AdventurePassLevelElement>().ElementAt(Count).Transform.Find("free reward")!;

    public override IEnumerable<string> Do()
    {
        if (Season.CurrentLevel <= Count)
        {
            Season.CompleteCurrentLevel();
        }

        // The button is looked up inside the lambda, because its element is needed only once the
        // tab is open.
        return Tap(Text(PASS_BUTTON), Text(PASS_TAB_LEVELS))
            .Then(() => Verbs.Tap(NextButton.WorldRect.Center))
            .Concat(Look());
    }
}
