namespace Bramblemane.Server;

/// <summary>What a player can spend at the purchase desk: it comes every week, counted from the account's first day, and can be saved up to a limit.</summary>
internal static class PocketMoney
{
    /// <summary>Pays what has come due since the last look, and answers how many cents there are.</summary>
    public static int Collect(Call call)
    {
        var (account, terms) = (call.Account, call.Services.Content.NewAccount);
        var weeks = 1 + (int)((call.UtcNow - account.Created).TotalDays / 7);
        var saved = account.Balance(CurrencyCodes.RealMoney) + ((long)(weeks - account.WeeksOfPocketMoney) * terms.WeeklyPocketMoney);
        account.WeeksOfPocketMoney = weeks;
        return account.Balances[CurrencyCodes.RealMoney] = (int)Math.Min(saved, terms.MostPocketMoney);
    }
}
