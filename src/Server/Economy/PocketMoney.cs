using System.Globalization;

namespace Bramblemane.Server;

/// <summary>
/// What a player can spend at the purchase desk: it comes every week, counted from the account's first day, and can be saved up to a limit.
/// It is one of the records that the game is told of, so that its save can give it back.
/// </summary>
internal static class PocketMoney
{
    private const string Key = "pocket_money";
    private static readonly TimeSpan Week = TimeSpan.FromDays(7);

    /// <summary>Pays what has come due since the last look, takes a price, and answers how many cents are left.</summary>
    public static int Collect(Call call, uint price = 0)
    {
        var terms = call.Services.Content.NewAccount;
        var known = call.Account.ReadOnlyData.GetValueOrDefault(Key)?.Split(' ') ?? ["0", $"{call.Account.Created - Week:O}"];
        var lastCame = DateTime.Parse(known[1], CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
        var weeks = Math.Max(0, (call.UtcNow - lastCame).Ticks / Week.Ticks);
        var cents = Math.Min(int.Parse(known[0], CultureInfo.InvariantCulture) + (weeks * (long)terms.WeeklyPocketMoney), terms.MostPocketMoney);
        if (cents < price)
        {
            throw new ServiceException(ServiceErrorCode.InsufficientFunds, "You do not have enough for this.");
        }

        call.Account.ReadOnlyData[Key] = $"{cents - price} {lastCame + (weeks * Week):O}";
        return (int)(cents - price);
    }
}
