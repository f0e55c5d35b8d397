namespace Bramblemane.Game;

/// <summary>Rewards that the server pays from a bundle of its catalog.</summary>
internal static class CreditedRewards
{
    /// <summary>Raises the player's balances and bag ahead of the server, without telling it: its bundle would count twice.</summary>
    public static void ShowCredited(this User user, int coins, int gems, IEnumerable<(AssetDBEntryAsset Item, int Count)> items)
    {
        if (gems > 0)
        {
            user.Currency.UpdateHard(user.Currency.Hard + gems);
        }

        if (coins > 0)
        {
            user.Currency.UpdateSoft(user.Currency.Soft + coins);
        }

        foreach (var (item, count) in items)
        {
            user.Items.UpdateItem(item, count);
        }
    }
}
