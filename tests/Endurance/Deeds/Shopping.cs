/*
 * Buys a bun by talking to the shopkeeper and paying in the shop window. Both the count and the
 * coins spent are worked out from the buns held, so a bun that is lost or comes twice shifts both.
 */
using Bramblemane.Game;
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Endurance;

/// <summary>Buys a bun from the greengrocer.</summary>
internal sealed class Shopping() : Deed("buns", Village)
{
    public const string Village = "Wornstone";

    public override int Count => User.Items.NumberOfItem(Bun);

    /// <summary>
    /// With 3 buns at a price of 5, the books say 3 buns and -15 coins.
    /// </summary>
    public override IEnumerable<Entry> Entries => [new(Bun.Name, Count), Entry.Coins(-Count * Bun.GetComponent<AssetDBShoppingComponent>()!.PriceSoftCurrency)];

    public override bool AsksServer => true;

    private static AssetDBEntryAsset Bun => Item("Stale bun");

    public override IEnumerable<string> Do() => Verbs.TalkTo("Tobit")
        .Concat(Verbs.Answer(SHOP_SHOW_ME))
        .Concat(Look())
        .Concat(Tap(Bun.HumanName, Bun.HumanName, "pay coins"));
}
