/*
 * Claims the daily gems of the store through its window. Zero ticks mean that nothing was claimed,
 * so the count is only ever 0 or 1, and a claim bars the next while the ticks are not zero.
 */
using Bramblemane.Game;
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Endurance;

/// <summary>Collects the free gems of the day, and those of no second day.</summary>
internal sealed class Collecting() : Deed("daily gifts", Breeding.Stable)
{
    public override int Count => Store.GetTicksWhenCanUnlockDailyCurrency() == 0 ? 0 : 1;

    public override IEnumerable<Entry> Entries => [Entry.Gems(Count * (int)Store.DailyCurrencyBundle!.CurrencyHard)];

    public override bool CanDo => Count == 0;

    public override bool AsksServer => true;

    private static IAPManager Store => Core.Get<IAPManager>()!;

    public override IEnumerable<string> Do() => Tap(
        Text(STORE_TITLE), Text(STORE_TAB_CURRENCY), Text(PRODUCT_FREE_GEMS), Text(STORE_CLAIM));
}
