/*
 * Registers the handlers for the adventure pass and opens its premium track when the purchase desk
 * sells it. A handler finds the season, checks that it may be used, reads the pass record from the
 * account's read-only data, changes it and writes it back; whatever is changed after the read is
 * lost without that write. The two halves of a premium purchase meet in the account's
 * PassAskedFor, which the first handler sets and OpenPremiumTrack consumes. Rewards pass through
 * Claim, so that none is granted twice while the record stays on one season.
 */
using System.Globalization;
using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>
/// The adventure pass: only the server writes what a player claimed and bought. How far a player has come in
/// a season is known to the game alone.
/// </summary>
internal static class PassOperations
{
    private const int Refused = 1700;
    private const string Key = AdventurePassUserReadOnlyData.UserReadOnlyDataKey;

    public static void AddTo(Operations operations)
    {
        operations.AddFunction<Request.CanBuyAdventurePass>((call, request) =>
        {
            var season = FindSeason(call, request.PassId);
            Require(IsRunning(call, season), "This season is not open.");
            Require(Read(call).PurchasedId != season.Id, "You have this season already.");
            // The desk is not told which season is meant, so the choice waits on the account until
            // OpenPremiumTrack takes it.
            call.Account.PassAskedFor = season.Id;
            return new object();
        });
        operations.AddFunction<Request.CollectAdventurePassReward>((call, request) =>
        {
            var season = FindSeason(call, request.PassId);
            Require(IsPlayed(call, season), "This season is not open.");
            var user = Enter(call, season);
            var level = request.RewardId;
            Require(level < season.Levels, "There is no such reward.");
            var isFree = request.Free;
            // PurchasedId holds a single season, so a premium track bought for another one does
            // not count here.
            Require(isFree || user.PurchasedId == season.Id, "This reward belongs to the premium track.");
            // Claim stands last because it both marks and grants; a check placed after it could
            // refuse a reward already handed over.
            Require(Claim(call, season, user, level, isFree), "This reward was collected before.");
            return Write(call, user);
        });
        operations.AddFunction<Request.PurchaseAdventurePassLevel>((call, request) =>
        {
            var season = FindSeason(call, request.PassId);
            Require(IsRunning(call, season), "This season is not open.");
            Pay(call, season.PricePerLevel, request.ExpectedPrice);
            var user = Read(call);
            user.LevelTokens++;
            return Write(call, user);
        });
        operations.AddFunction<Request.UseAdventurePassLevelToken>((call, _) =>
        {
            var user = Read(call);
            Require(user.LevelTokens > 0, "You have no level to take.");
            user.LevelTokens--;
            // The pass record only loses a token; the level gained is noted as a purchase of the
            // level product.
            call.Account.CountPurchase(AdventurePassUserReadOnlyData.LevelProductId);
            return Write(call, user);
        });
        operations.AddFunction<Request.PurchaseAdventurePassLevels>(BuyOut);
    }

    /// <summary>The product of the desk is the same for every season; it opens the one the player asked for last.</summary>
    public static void OpenPremiumTrack(Call call)
    {
        if (call.Account.PassAskedFor.Length == 0)
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "Choose a season first.");
        }

        // The assignment below reads the season asked for before it empties the field, so one
        // request opens one season.
        var user = Read(call);
        (user.PurchasedId, call.Account.PassAskedFor) = (call.Account.PassAskedFor, "");
        Write(call, user);
    }

    /// <summary>An ended season can be finished for money: everything not yet claimed is handed over at once.</summary>
    private static object BuyOut(Call call, Request.PurchaseAdventurePassLevels request)
    {
        var season = FindSeason(call, request.PassId);
        Require(call.LocalNow > season.End, "This season is still running.");
        // This has to look at the record before Enter, which puts the season's id into it and
        // would make the test hold for everybody.
        Require(Read(call) is var before && (before.PassId == season.Id || before.PurchasedId == season.Id), "You took no part in this season.");
        var user = Enter(call, season);
        // Levels count from zero, so a claim on level 4 proves that five were reached. With that
        // claim and a LevelsCompleted of 3, the result is 5; a key that gives no number counts as
        // 0.
        var reached = user.Claimed.Keys
            .Select(key => int.TryParse(key.TrimStart('p'), CultureInfo.InvariantCulture, out var level) ? level + 1 : 0)
            .Append(request.LevelsCompleted)
            .Max();
        // Only levels not reached are charged: 30 levels with 12 reached at 5 gems each cost 90.
        // Max keeps the price from turning negative when more levels are reported than the season
        // has.
        Pay(call, Math.Max(0, season.Levels - reached) * season.PricePerLevel, request.ExpectedPrice);
        for (var level = 0; level < season.Levels; level++)
        {
            // The answer is ignored on purpose: a reward claimed earlier returns false and is
            // passed over.
            Claim(call, season, user, level, isFree: true);
            if (user.PurchasedId == season.Id)
            {
                Claim(call, season, user, level, isFree: false);
            }
        }

        return Write(call, user);
    }

    /// <summary>Claims are kept for one season, so there is no way back to an earlier one: its rewards would be free again.</summary>
    private static AdventurePassUserReadOnlyData Enter(Call call, Season season)
    {
        var user = Read(call);
        // A PassId that matches no season in the catalog, as with a new record, passes, and so
        // does the same season, since its start equals itself.
        Require(call.Services.Catalog.Seasons.All(other => other.Id != user.PassId || other.Start <= season.Start), "This season is over.");
        return user.PassId == season.Id ? user : user with { PassId = season.Id, Claimed = [] };
    }

    /// <summary>
    /// Marks the claim in the record that was passed in, which the caller must write afterwards,
    /// and grants the reward only if the mark was new.
    /// </summary>
    private static bool Claim(Call call, Season season, AdventurePassUserReadOnlyData user, int level, bool isFree)
    {
        if (!user.Claimed.TryAdd(AdventurePassUserReadOnlyData.ClaimKey(level, isFree), 1))
        {
            return false;
        }

        call.Account.Grant(call.Services.Catalog.Get(season.RewardId(level, isFree)));
        return true;
    }

    /// <summary>
    /// The expected price is compared first, so a player is never charged a sum other than the one
    /// the game sent.
    /// </summary>
    private static void Pay(Call call, int price, int expectedPrice)
    {
        Require(price == expectedPrice, "The price has changed.");
        Require(call.Account.Balance(CurrencyCodes.Hard) >= price, "You do not have enough gems.");
        call.Account.Pay(CurrencyCodes.Hard, price);
    }

    private static Season FindSeason(Call call, string id)
    {
        return call.Services.Catalog.Seasons.FirstOrDefault(season => season.Id == id)
            ?? throw new FunctionRefusal(Refused, "There is no such season.");
    }

    private static bool IsRunning(Call call, Season season) => call.LocalNow >= season.Start && call.LocalNow <= season.End;

    /// <summary>A game keeps the season that it started in, also when that ends while it runs.</summary>
    private static bool IsPlayed(Call call, Season season) => call.LocalNow >= season.Start && call.Account.LastLogin + call.Account.UtcOffset <= season.End;

    private static void Require(bool holds, string otherwise)
    {
        if (!holds)
        {
            throw new FunctionRefusal(Refused, otherwise);
        }
    }

    /// <summary>
    /// Builds a new object at each call, so two reads do not see each other's changes until one is
    /// written.
    /// </summary>
    private static AdventurePassUserReadOnlyData Read(Call call) =>
        call.Account.ReadOnlyData.TryGetValue(Key, out var text)
            ? JsonSerializer.Deserialize<AdventurePassUserReadOnlyData>(text)!
            : new AdventurePassUserReadOnlyData();

    private static object Write(Call call, AdventurePassUserReadOnlyData user)
    {
        call.Account.ReadOnlyData[Key] = JsonSerializer.Serialize(user);
        return new { user };
    }
}
