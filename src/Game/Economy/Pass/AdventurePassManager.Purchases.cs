/*
 * Handles purchases for the pass through the backend and the purchase desk. Each successful answer
 * replaces User with the returned or re-read record, and the local gem balance is lowered only
 * after the backend has accepted the price. A single level is bought as a token and then used,
 * which delivers it as points; an ended season is finished in one purchase that grants its
 * unclaimed rewards. The premium track runs as a routine that waits for each answer in turn.
 */
using System.Diagnostics.CodeAnalysis;
using static Bramblemane.Game.AnalyticsConstants;
using static Bramblemane.Game.AnalyticsConstants.Events.AdventurePass;

namespace Bramblemane.Game;

/// <summary>What can be bought of the pass: its premium track, single levels, and the rest of a season that has ended.</summary>
public sealed partial class AdventurePassManager
{
    /// <summary>
    /// Wait between a premium purchase and the first reading of the user's record; the shorter wait
    /// below applies only if that reading shows no premium.
    /// </summary>
    private const float SecondsBeforeReading = 4;
    private const float SecondsBeforeReadingAgain = 2;

    /// <summary>What comes with the premium track has been shown in this run.</summary>
    private bool _hasBoughtPremium;

    /// <summary>Whether it went through, and else a message for the player.</summary>
    public delegate void OnPurchased(bool success, string? error);

    /// <summary>
    /// Going from level 3 to 10 at 50 per level costs 7 * 50 = 350; a target at or below the
    /// current level costs 0.
    /// </summary>
    public static int CalculatePriceToLevel(AdventurePass pass, int userLevel1Based, int targetLevel1Based) =>
        Math.Max(0, targetLevel1Based - userLevel1Based) * pass.HardCurrencyPricePerLevel;

    public static int CalculatePriceToMaxLevel(AdventurePass pass, int userLevel1Based) => CalculatePriceToLevel(pass, userLevel1Based, pass.NumLevels);

    /// <summary>The highest level with a claimed reward, counted from 1; 0 for none.</summary>
    public static int GuesstimateUserLevel(AdventurePass pass, AdventurePassUser user) =>
        Enumerable.Range(1, pass.NumLevels)
            .LastOrDefault(level => user.IsClaimed(pass, free: true, level - 1) || user.IsClaimed(pass, free: false, level - 1));

    /// <summary>The last season that the player claimed or bought anything of.</summary>
    public AdventurePass? GetExpiredPass(AdventurePassUser user) =>
        new[] { GetPassBy(user.PurchasedId), GetPassBy(user.ActivePassId) }.OfType<AdventurePass>().MaxBy(pass => pass.EndDateTicks);

    /// <summary>A level that was paid for earlier is taken first.</summary>
    public void PurchaseAdventurePassLevel(int price, OnPurchased onComplete)
    {
        // This way no price is charged and the price argument goes unused.
        if (User.NumLevelTokens > 0)
        {
            UseLevelToken(onComplete);
            return;
        }

        _backendManager.PurchaseAdventurePassLevel(Pass.Id, price, (success, error, user) =>
        {
            if (!success)
            {
                onComplete(false, error.ErrorMessage);
                return;
            }

            // A refusal has returned by now, leaving gems and User untouched. From here
            // UseLevelToken reports to onComplete, so it must not be called here too.
            TakeGems(price);
            User = new AdventurePassUser(user!);
            UseLevelToken(onComplete);
        });
    }

    /// <summary>Levels that the player reached in time cost nothing, claimed or not.</summary>
    public bool CanUnlockExpiredAdventurePass([NotNullWhen(true)] out ExpiredPassOffer? offer)
    {
        offer = null;
        // No offer if there was no season, if it is the one now loaded, if a reward of its last
        // level was claimed, or if the gems do not cover the price.
        if (GetExpiredPass(User) is not { } pass || pass == _adventurePass || GuesstimateUserLevel(pass, User) == pass.NumLevels
            || PriceToFinish(pass) > _userManager.LocalUser.Currency.Hard)
        {
            return false;
        }

        var rewards = Unclaimed(pass).Select(reward => reward.Bundle).ToArray();
        // Units of the same asset are merged across rewards: 2 in one and 3 in another become one
        // entry of 5.
        var items = rewards.SelectMany(reward => reward.Items)
            .GroupBy(item => item.Asset, (asset, units) => new AdventurePass.BundledItem(asset, units.Sum(item => item.Count)));
        offer = new ExpiredPassOffer(pass, PriceToFinish(pass), rewards.Sum(reward => reward.Hard), rewards.Sum(reward => reward.Soft), [.. items]);
        return true;
    }

    public void UnlockExpiredAdventurePass(OnPurchased onComplete)
    {
        // The season and the balance are not checked again here, so CanUnlockExpiredAdventurePass
        // should have answered true first.
        var pass = GetExpiredPass(User) ?? throw new InvalidOperationException("The player took part in no season.");
        var price = PriceToFinish(pass);
        // Made a list now because User is replaced before the grants, and the rewards must be
        // those unclaimed at the time of purchase.
        var rewards = Unclaimed(pass).ToList();
        _backendManager.PurchaseAdventurePassLevels(pass.Id, price, Progress.LevelsCompletedIn(pass), (success, error, user) =>
        {
            if (success)
            {
                TakeGems(price);
                User = new AdventurePassUser(user!);
                rewards.ForEach(Grant);
            }

            onComplete(success, error.ErrorMessage);
        });
    }

    /// <summary>Buys the premium track of the running season at the purchase desk.</summary>
    public void BuyAdventurePass(IAPItem iapItem, OnPurchased onComplete) => StartRoutine(CoBuyAdventurePass(iapItem, onComplete));

    private IEnumerator<Wait?> CoBuyAdventurePass(IAPItem iapItem, OnPurchased onComplete)
    {
        // Null means no answer yet, an empty string means consent, and other text is the refusal.
        // The waits below depend on this, so callbacks turn a null message into an empty string.
        string? error = null;
        _backendManager.CanBuyAdventurePass(Pass.Id, (_, refusal) => error = refusal.ErrorMessage ?? "");
        yield return Wait.Until(() => error is not null);
        if (error!.Length > 0)
        {
            // The answer to an earlier purchase may have been lost on its way.
            yield return StartRoutine(CoReadUser());
            // A refusal with premium in the fresh record means that an earlier purchase did
            // arrive. It is completed here, at most once per run thanks to the flag, and reported
            // as a success.
            if (HasPremium && !_hasBoughtPremium)
            {
                _hasBoughtPremium = true;
                _iapManager.OnProductPurchased(iapItem.Id);
            }

            onComplete(HasPremium, HasPremium ? null : error);
            yield break;
        }

        // Reset to null, or the next wait would end at once on the previous answer.
        error = null;
        _iapManager.BuyProductID(iapItem.Id, IAPManager.PurchaseType.AdventurePass, "adventure_pass", failure => error = failure ?? "");
        yield return Wait.Until(() => error is not null);
        if (error!.Length > 0)
        {
            onComplete(false, error);
            yield break;
        }

        // Set before the record is read, so that a later refused attempt does not complete the
        // same purchase again.
        _hasBoughtPremium = true;
        AnalyticsHelper.Event(Purchased, (Keys.Id, Pass.Id));
        yield return Wait.RealSeconds(SecondsBeforeReading);
        yield return StartRoutine(CoReadUser());
        if (!HasPremium)
        {
            yield return Wait.RealSeconds(SecondsBeforeReadingAgain);
            yield return StartRoutine(CoReadUser());
        }

        // The desk has accepted the purchase, so success is reported even if the second reading
        // does not show premium yet.
        onComplete(true, null);
    }

    private IEnumerator<Wait?> CoReadUser()
    {
        const string Key = AdventurePassUserReadOnlyData.UserReadOnlyDataKey;
        var hasAnswered = false;
        _backendManager.GetPlayerReadOnlyData(
            (_, records, _) =>
            {
                // A missing or empty record keeps the present User. The flag is set after the
                // assignment, so the waiting routine resumes with the new value.
                User = records?.GetValueOrDefault(Key) is { Value.Length: > 0 } record ? AdventurePassUser.Parse(record.Value) : User;
                hasAnswered = true;
            },
            [Key]);
        yield return Wait.Until(() => hasAnswered);
    }

    /// <summary>
    /// Starts from the higher of claimed and completed levels: with 4 claimed and 6 completed of
    /// 10, four levels are paid for.
    /// </summary>
    private int PriceToFinish(AdventurePass pass) =>
        CalculatePriceToMaxLevel(pass, Math.Max(GuesstimateUserLevel(pass, User), Progress.LevelsCompletedIn(pass)));

    private void UseLevelToken(OnPurchased onComplete) => _backendManager.UseAdventurePassLevelToken((success, error, user) =>
    {
        if (success)
        {
            User = new AdventurePassUser(user!);
            DeliverLevel();
        }

        onComplete(success, error.ErrorMessage);
    });

    private void DeliverLevel()
    {
        // Recorded under the same id that DeliverMissedLevels filters by.
        _userManager.LocalUser.Deliveries.Record(AdventurePassUserReadOnlyData.LevelProductId);
        // Adds the full points of the current level, without subtracting progress already made in
        // it.
        AddPoints(CurrentPassLevel.PointsToNextLevel);
    }

    private void DeliverMissedLevels()
    {
        // One level is delivered for each missed purchase of the level product; other products are
        // passed over.
        foreach (var _ in _userManager.LocalUser.Deliveries.Missed(_backendManager.Purchases).Where(id => id == AdventurePassUserReadOnlyData.LevelProductId))
        {
            DeliverLevel();
        }
    }

    /// <summary>
    /// Changes only the local balance, so it belongs after the backend's success.
    /// </summary>
    private void TakeGems(int price)
    {
        var currency = _userManager.LocalUser.Currency;
        currency.UpdateHard(currency.Hard - price);
    }
}
