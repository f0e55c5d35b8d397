/*
 * Sends horses out foraging from the herd screen and checks what they bring home and which of them
 * may go. One test plays a trip of three different lengths, the other meets the rules on
 * friendship and on the number of horses away. Both move the clock instead of waiting, and check
 * the outcome through events, the player's belongings or the text on screen.
 */
using static Bramblemane.Game.Tests.Herding;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class ForagingTests
{
    /// <summary>
    /// Both are paths below a card, which TapOnCard looks up, so they have to match the names in
    /// the card's hierarchy.
    /// </summary>
    private const string Send = "animal/trips/send foraging";
    private const string Trip = "animal/trips/on a trip";

    /// <summary>
    /// With no time passed the horse brings nothing and no return is heard; after 15 minutes it
    /// brings items alone, and after 31 items and coins. The answer is the name of the button that
    /// is clicked.
    /// </summary>
    [Theory]
    [InlineData(0, "yes", "Started", false, false)]
    [InlineData(15, "yes", "Started Back", true, false)]
    [InlineData(31, "collect", "Started Back", true, true)]
    public void A_trip_pays_once_and_by_how_long_it_lasted(int minutes, string answer, string events, bool bringsItems, bool bringsCoins)
    {
        using var run = Arrive();
        var horse = AddHorse("Scout", "Tidings Pony", friendship: 3);
        var area = Assets.Get<SceneAsset>("The Withers");
        Owner.Areas.Unlock(area);
        List<string> heard = [];
        Rider.Listen<Animal.ForagingEvent>(trip => heard.Add(trip.Started ? "Started" : "Back"));
        // The flags choose the expected name: OnStarted for 0 minutes, OnCollected for 15,
        // OnCollectedFully for 31. Listening begins before the horse leaves, so its departure is
        // heard too.
        using var ears = new Ears($"AnimalForagingChanged {(bringsCoins ? "OnCollectedFully" : bringsItems ? "OnCollected" : "OnStarted")}");
        run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Scout", Send).Picture("destinations").Open(area.HumanName).Picture("away").Open("Scout");
        Assert.Equal((false, false), (CanTap(LocalizationEnum.HERD_RIDE), CanTap(LocalizationEnum.HERD_RELEASE)));

        // Counted after the departure and before the clock moves, so the differences below hold
        // what the return brought.
        var (items, coins) = (Carried(), Owner.Currency.Soft);
        PassMinutes(minutes);
        run.Dismiss().TapOnCard("Scout", Trip).Picture("return").DoubleClick(answer);
        Assert.Equal((events, 0), (string.Join(' ', heard), Owner.Horses.MinutesUntilForageDone(horse)));
        Assert.Empty(ears.Unheard);
        // The upper limits matter because the answer was clicked twice: paying 2 items a second
        // time would make 4, above the 3 allowed at 15 minutes.
        Assert.InRange(Carried() - items, bringsCoins ? 3 : bringsItems ? 2 : 0, bringsCoins ? 4 : bringsItems ? 3 : 0);
        Assert.InRange(Owner.Currency.Soft - coins, bringsCoins ? 21 : 0, bringsCoins ? 26 : 0);
        run.Dismiss().Step(120).Picture("loot");
        if (Screens.NumWindowsOpen > 0)
        {
            run.Dismiss();
        }

        run.StepUntil(() => Screens.NumWindowsOpen == 0);

        static int Carried() => Owner.Items.UniqueItems.Sum(Owner.Items.NumberOfItem);
    }

    [Fact]
    public void Only_good_friends_go_and_no_more_than_three_at_once()
    {
        using var run = Arrive();
        AddHorse("Stranger", friendship: 1);
        AddHorse("Fourth", friendship: 2);
        Owner.Items.AddItem(Item("Horse place"));
        // Three trips reach the limit, so Fourth is refused although its friendship is high
        // enough. After two minutes the trip of one minute is over and there is room for it.
        Array.ForEach([1, 60, 60], minutes => Owner.Horses.GoOnForage(AddHorse("Away"), minutes, ForageSceneType.FoxCave));
        run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Stranger", Send);
        Assert.True(Says(LocalizationEnum.FORAGE_RULES));
        run.Dismiss().TapOnCard("Fourth", Send);
        Assert.True(Says(LocalizationEnum.FORAGE_LIMIT));
        PassMinutes(2);
        run.Dismiss().TapOnCard("Fourth", Send);
        Assert.True(Says(LocalizationEnum.FORAGE_WHERE));
    }
}
