/*
 * Checks the rules of the store without a world, mostly through a logged in player and direct
 * calls to the server. What the store offers and delivers is then read from its managers, after a
 * restart or after the clock has moved. The last test needs a running game and drives the review
 * prompt by setting the time.
 */
using static Bramblemane.Game.Tests.Shopper;

namespace Bramblemane.Game.Tests;

public class StoreRuleTests : PlayerTests
{
    /// <summary>The game ends after the server has taken the price and before it has done anything about the answer.</summary>
    [Theory]
    [InlineData("Ribbon Cob", 70, "110 gems, 2 horses, 0 pets, 1 places, no quest, starter on sale")]
    [InlineData("Mill cat", 35, "145 gems, 1 horses, 1 pets, 1 places, no quest, starter on sale")]
    [InlineData("quest_pedlars_map", 80, "100 gems, 1 horses, 0 pets, 1 places, quest, starter on sale")]
    [InlineData("starter_lastgate", 0, "70 gems, 1 horses, 0 pets, 0 places, no quest, starter gone")]
    public void What_was_paid_for_is_delivered_at_the_next_start_and_only_then(string product, int gems, string owned)
    {
        var folder = NewFolder();
        using (var player = LogIn(folder))
        {
            // A row names either an item asset or a product. When no asset has that name, the name
            // itself is the id.
            var id = Assets.Find<AssetDBEntryAsset>(product)?.Id ?? product;
            // The bag of gems brings each buyer to 180 before the purchase: 180 - 70 leaves the
            // 110 of the first row, and 180 - 80 the 100 of the third.
            if (gems > 0)
            {
                player.Ask<string>(answer => player.Backend.BuyProduct("hard_bag", answer.Invoke));
            }

            // An empty answer means success. It is only checked here and not passed on to the
            // store, so nothing is delivered before the game ends.
            Assert.Empty(player.Ask<string>(answer =>
            {
                if (gems > 0)
                {
                    player.Backend.BuyItem(id, gems, BackendManager.CurrencyCodeHard, Store.ActiveIAPStore, answer.Invoke);
                }
                else
                {
                    player.Backend.BuyProduct(id, answer.Invoke);
                }
            }));
        }

        // The first start delivers what was paid for. The second must find exactly the same, or
        // something was delivered twice.
        for (var start = 0; start < 2; start++)
        {
            using var player = LogIn(folder);
            Assert.Equal(owned, $"{Money.Gems} gems, {Owned.Horses.Befriended.Count} horses, {Owned.Companions.Befriended.Count} pets, "
                + $"{Count("Horse place") + Count("Companion place")} places, "
                + $"{(Owned.Quests2.IsQuestActive(Assets.Get<Quest2Asset>("Pedlar's Map")) ? "quest" : "no quest")}, "
                + $"starter {(Store.GetCarouselOffers().Exists(offer => offer.Id == "starter_lastgate") ? "on sale" : "gone")}");
        }
    }

    [Fact]
    public void Offers_follow_the_clock_in_a_running_game_and_across_starts()
    {
        var folder = NewFolder();
        // Leaves out two offers that this test does not follow, so that the expected lists stay
        // exact.
        string[] Offered() =>
            [.. Store.GetCarouselOffers().Concat(Store.GetEventOffers()).Select(offer => offer.Id).Where(id => id is not ("weekend_feed" or "gems_only"))];
        using (LogIn(folder))
        {
            Assert.Equal(["starter_lastgate", "event_scarf_15"], Offered());
            Assert.False(Store.HasNewOffers());
        }

        // Begins five seconds before the starter offer is seven days old, and playing for six
        // seconds carries the running game past its end.
        using (var player = LogIn(folder, day: 7 - TimeSpan.FromSeconds(5).TotalDays))
        {
            Assert.Equal(IAPItemTag.LimitedTime, Store.GetCarouselOffers()[0].Tag);
            player.Play(6);
            Assert.Equal(["event_scarf_15"], Offered());
        }

        // Five seconds before a season of long shadows begins.
        using (var player = LogIn(folder, day: (new DateTime(2026, 4, 21, 23, 59, 55) - FirstDay).TotalDays))
        {
            var announced = new List<string?>();
            using var listener = new Listener<IAP.IAPSpecialOffersUpdatedEvent>(updated => announced.Add(updated.AddedOffer?.Id));
            // The server refuses the product before its season, and accepts the same call once the
            // season has begun.
            Assert.NotEmpty(player.Ask<string>(answer => player.Backend.BuyProduct("autumn_lamps_5", answer.Invoke)));
            player.Play(6);
            Assert.Equal(["autumn_lamps_5", "event_scarf_17"], Offered());
            // The first update adds no offer, hence the null. The two new offers are then
            // announced one at a time, in another order than they are listed.
            Assert.Equal([null, "event_scarf_17", "autumn_lamps_5"], announced);
            Assert.True(Store.HasNewOffers());
            Assert.Empty(player.Ask<string>(answer => player.Backend.BuyProduct("autumn_lamps_5", answer.Invoke)));
        }
    }

    [Fact]
    public void A_review_is_asked_for_after_three_minutes_every_two_weeks_and_six_times_at_most()
    {
        using var run = Begin();
        var (review, time) = (Core.Get<ReviewPromptManager>()!, Core.Get<TimeManager>()!);
        EventManager<GenericEvent.GenericInstanceEvent>.Invoke(new(Assets.Get<GenericEvent>("Ask for a review")));
        Assert.Equal((true, 0), (review.IsAvailable, review.TimesRequested));

        // The first step of 0.01 days is over fourteen minutes, well past the three that are
        // needed. A refusal does not restart the wait: 13.9 days are too few, but 0.1 more are
        // enough. The last request is refused although its fourteen days have passed, because six
        // have been granted.
        double[] daysBetween = [0.01, 13.9, 0.1, 14, 14, 14, 14, 14];
        Assert.Equal([true, false, true, true, true, true, true, false], daysBetween.Select(days =>
        {
            // Each step adds to the clock that the step before has set, and the extra second
            // carries it just past the limit.
            time.Setup(time.UtcNow().AddDays(days).AddSeconds(1));
            return review.RequestPrompt();
        }));
    }
}
