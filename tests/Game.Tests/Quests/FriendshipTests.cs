/*
 * Checks the friendship with Ignace: the wishes he has, what granting them brings and how levels
 * hand out recipes. The tests add him to the owner's friends first, then work through the level's
 * NPCFriendsManager, which changes the state, and read the outcome from the owner's profile, purse
 * and items. The wish test also goes through the talk and its gift window, while the other two
 * call the manager directly.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class FriendshipTests
{
    private static NPCFriendsManager Friends => Level<NPCFriendsManager>();

    private static ActorProfile Ignace => Assets.Get<ActorProfile>("Ignace");

    [Fact]
    public void Wishes_are_granted_whole_or_not_at_all_one_a_day_and_two_of_them_bring_a_recipe()
    {
        using var run = Play("Wetfoot Meadow");
        Owner.NPCFriends.Add(Ignace);
        run.JumpTo("Ignace").TalkTo("Ignace").Answer(LocalizationEnum.UI_NPCMENU_GIVEGIFT).Step(40);
        var coins = Purse.Coins;
        var wish = Owner.NPCFriends.QuestRecources(Ignace)!;
        // Only the first of the wished things is given, so the wish must be refused, and neither
        // that thing nor any coins may change hands.
        Owner.Items.AddItem(wish.First().Key, wish.First().Value);
        Assert.False(Friends.GiveRewards(Ignace));
        Assert.Equal((coins, wish.First().Value), (Purse.Coins, Owner.Items.NumberOfItem(wish.First().Key)));

        // Entering the area anew must not draw another wish.
        run.Tap(LocalizationEnum.GIFT_BACK).Answer(LocalizationEnum.UI_NPCMENU_CLOSE).Travel("Wetfoot Meadow");
        Assert.Equal(wish, Owner.NPCFriends.QuestRecources(Ignace));
        // Has to listen before the wish is granted, or the event would go by unheard.
        using var ears = new Ears("GiftGivenToNPC OnEvent, RequiredActor: Ignace");
        Grant();
        // With the wished things in hand again, only the limit of one wish a day is left as a
        // reason for the refusal.
        Gather();
        Assert.False(Friends.GiveRewards(Ignace));
        Assert.Equal(0, Owned("Recipe: Beet biscuit"));
        Assert.Empty(ears.Unheard);

        run.Step(20).Picture("wish of tomorrow").Tap(LocalizationEnum.GIFT_BACK).Answer(LocalizationEnum.UI_NPCMENU_CLOSE);
        PassMinutes(24 * 60);
        run.Step(120).ReadOn();
        Grant();
        run.Tap(LocalizationEnum.GIFT_CLAIM);
        // Two granted wishes bring 80 coins together, and the second also brings the recipe and
        // level 1. What was picked up on the walks is already in coins, because Grant adds it.
        Assert.Equal((coins + 80, 1, 1, true), (Purse.Coins, Owned("Recipe: Beet biscuit"), Friends.GetFriendshipLevel(Ignace), Screens.IsScreenFree));

        void Gather() => Owner.NPCFriends.QuestRecources(Ignace)!.ToList().ForEach(wanted => Owner.Items.AddItem(wanted.Key, wanted.Value));

        void Grant()
        {
            Gather();

            // A purse that lies on the way is none of his doing.
            var before = Purse.Coins;
            run.JumpTo("Ignace").TalkTo("Ignace").Answer(LocalizationEnum.UI_NPCMENU_GIVEGIFT);
            coins += Purse.Coins - before;
            run.Tap(LocalizationEnum.GIFT_GIVE);
        }
    }

    [Theory]
    [InlineData(0, 0, "", "Bramble runner, Brook clay, Daisy, Mint, Oak twig, Wool tuft")]
    [InlineData(0, 2, "Mutterwood", "Birch bark, Bramble runner, Brook clay, Daisy, Mint, Oak twig, Wool tuft")]
    [InlineData(1, 2, "Low Tidings", "Bramble runner, Brook clay, Cornflower, Daisy, Driftwood, Marrow, Mint, Oak twig, Shell, Wool tuft")]
    [InlineData(2, 4, "", "Bramble runner, Cornflower, Evening primrose, Jackdaw feather, Marrow, Mint")]
    public void People_wish_for_what_can_be_found_or_bought(int friendship, int hooves, string openArea, string wishes)
    {
        using var run = Play("Stable at Lastgate");
        // Locks the areas other than the row's, so that things found only there drop out of the
        // wishes.
        Assets.AllOf<SceneAsset>().Where(area => area.Name != openArea).ToList().ForEach(area => Owner.Areas.Lock(area));
        Owner.Harmonies.SetLevel(Hooves, hooves);
        Owner.NPCFriends.Add(Ignace);
        Friends.SetFriendshipLevel(Ignace, friendship);
        // Pools 200 draws and drops the repeats, since a single draw need not name everything that
        // can be wished for.
        var drawn = Enumerable.Range(0, 200).SelectMany(_ =>
        {
            Friends.SetQuestResources(Ignace);
            return Owner.NPCFriends.QuestRecources(Ignace)!.Keys.Select(item => item.Name);
        });
        Assert.Equal(wishes, string.Join(", ", drawn.Distinct().Order()));
    }

    [Fact]
    public void Setting_a_level_walks_there_and_hands_out_each_recipe_on_the_way_once()
    {
        using var run = Play("Wetfoot Meadow");
        Owner.NPCFriends.Add(Ignace);
        // The rows build on one another. Level 2 brings 5 points and two recipes, going down to 0
        // leaves 1 point but takes no recipe back, 99 stops at 9 points with the third recipe, and
        // -4 ends at 1 point again.
        foreach (var (level, points, recipes) in new[] { (2, 5, 2), (0, 1, 2), (99, 9, 3), (-4, 1, 3) })
        {
            Friends.SetFriendshipLevel(Ignace, level);
            // Adds up how many of each recipe are owned, so one handed out twice would raise the
            // sum. A level without a recipe counts as 0.
            var owned = Ignace.FriendLevel!.Levels.Sum(each => each.RecipeReward is { } recipe ? Owner.Items.NumberOfItem(recipe) : 0);
            Assert.Equal((points, recipes), (Owner.NPCFriends.GetFriendshipPoints(Ignace), owned));
        }
    }
}
