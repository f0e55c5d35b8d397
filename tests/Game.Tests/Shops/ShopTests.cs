/*
 * Plays the shops from the customer's side: trying on, paying, failing to pay, and finding the
 * goods again after a restart. A purchase runs through the helpers in a fixed order, with a first
 * Choose to select an item, a second to open the buy window, then Pay and Dismiss. Tests that end
 * the game early keep a profile folder and open it again, so that the second start shows what was
 * really stored. Faults are set on the run's server just before the payment they are meant for.
 */
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class ShopTests : PlayerTests
{
    /// <summary>
    /// The second choice opens the buy window over the shop. If Enter still reached the shop's cell
    /// below, a second buy window would open and Single would fail.
    /// </summary>
    [Fact]
    public void Enter_presses_nothing_that_a_window_covers()
    {
        using var run = Arrive().Visit("Marrow's").Choose("Carrot").Choose("Carrot").Press(Key.Enter).Step(30);
        Assert.Single(SceneLoader.FindAll<StoreBuyWindow>());
    }

    [Fact]
    public void A_hat_is_tried_on_bought_and_worn_and_hair_is_dyed_for_less_than_a_haircut()
    {
        using var run = Arrive();
        Owner.Currency.AddSoft(100);
        // Read after the gift of 100, so that the later sums hold prices only: 60 for the hat, and
        // 80 once the dye has added its 20.
        var coins = Owner.Currency.Soft;
        run.AskForShop("Perpetua").Choose("Straw hat").Step(40).Picture("hat tried on");
        // Trying on changes the preview only and must not touch what the player wears.
        Assert.False(Owner.Customization.HaveCustomizationApplied(Item("Straw hat")));
        // Once the hat is owned, choosing it twice more opens no buy window, which is why one open
        // window is expected below.
        run.Choose("Straw hat").Picture("hat asked").Pay().Picture("hat bought").Dismiss().Choose("Straw hat").Choose("Straw hat");
        Assert.Equal((coins - 60, 1, true), (Owner.Currency.Soft, Screens.NumWindowsOpen, Owner.Customization.HaveCustomizationApplied(Item("Straw hat"))));

        run.Tap("Hair").Step(5);
        // The cuts are offered in the colour that the player has now.
        Assert.Equal(["Ponytail, dark brown", "Short bob, dark brown", "Top bun, dark brown", "Curls, dark brown"], Cells(Shown<StoreWindow>()));
        // The dyes are offered for the cut that the player has now, so the ponytail comes in its
        // other colours.
        run.Tap("HairColor").Step(5).Choose("Ponytail, red").Picture("dyes").Choose("Ponytail, red").Pay();
        Assert.True(Says(LocalizationEnum.SHOP_BOUGHT_DYE));
        run.Dismiss();
        // A dye replaces the hair: the red ponytail is added and the dark brown one leaves the
        // account.
        Assert.Equal((coins - 80, 1, 0), (Owner.Currency.Soft, Count("Ponytail, red"), Count("Ponytail, dark brown")));
        Assert.Equal(["Ponytail, dark brown", "Ponytail, red", "Ponytail, light blonde", "Ponytail, black"], Cells(Shown<StoreWindow>()));

        // Leaves the shop, after which the new things are shown one by one in the order in which
        // they were bought.
        run.Dismiss();
        foreach (var item in new[] { "Straw hat", "Ponytail, red" })
        {
            run.StepUntil(() => Shown<NewInventoryItemWindow>().Get<UIItemController>()!.Item!.Name == item, 3, item).Step(20).Picture($"{item} into the bag");
        }

        run.StepUntil(() => Screens.IsScreenFree).Step(60).Picture("hat in the world");
        Assert.False(Core.Get<VendorManager>()!.HasUnseenInStore(Assets.Get<StoreAsset>("Darn and Daughter")));
    }

    [Fact]
    public void Before_the_store_has_opened_no_shop_leads_there()
    {
        using var run = Arrive();
        foreach (var isOpen in new[] { false, true })
        {
            // Set before the shop is opened, and the shop is closed at the end of each round, so
            // that each value meets a newly set up window.
            Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>("The store is open"), isOpen);
            run.Visit("Marrow's").Picture($"shop, the store is open {isOpen}");
            Assert.Equal(isOpen, Widget.FindPlace("more") is not null);
            run.Press(Key.Escape).Step(20);
        }
    }

    /// <summary>
    /// A carrot costs 8 coins, so seven that are bought take 56, and a purchase that fails takes
    /// nothing. Single carrots and larger numbers are both tried because they reach the server
    /// through different calls.
    /// </summary>
    [Theory]
    [InlineData("double click", 7, 7)]
    [InlineData("lost answer", 1, 1)]
    [InlineData("lost answer", 7, 7)]
    [InlineData("price changed", 1, 0)]
    [InlineData("price changed", 7, 0)]
    [InlineData("offline", 7, 0)]
    [InlineData("too dear", 25, 0)]
    public void Carrots_are_paid_once_or_not_at_all_and_a_restart_agrees(string trouble, int wanted, int bought)
    {
        var folder = NewFolder();
        GameRun.MakePlayer("New player", folder);

        // The first start pays the welcome gift into the account.
        Arrive(folder).Dispose();
        (int Coins, int Carrots) expected;
        using (var run = Arrive(folder))
        {
            // Worked out before anything is bought, from the number that should be bought and not
            // from the number wanted.
            expected = (Owner.Currency.Soft - (8 * bought), bought);
            run.Visit("Marrow's").Choose("Carrot").Picture("greengrocer").Choose("Carrot");
            // The price drops by one coin while the buy window is already open. In the other cases
            // nothing is taken off.
            Item("Carrot").GetComponent<AssetDBShoppingComponent>()!.PriceSoftCurrency -= trouble == "price changed" ? 1 : 0;
            // The window starts at one carrot, so seven need six taps.
            for (var count = 1; count < wanted; count++)
            {
                run.Tap("+");
            }

            run.Picture($"carrots {wanted}");
            run.Server.Faults.IsOffline = trouble == "offline";
            // One carrot is bought with BuyItem and several with ConfirmPurchase, so the fault has
            // to name the call that this row will use. A count of 0 loses no reply.
            run.Server.Faults.LoseNextReplies(wanted == 1 ? "BuyItem" : "ConfirmPurchase", trouble == "lost answer" ? 3 : 0);
            if (trouble == "double click")
            {
                // Called twice with no step between, so the second click comes before the game has
                // moved on from the first. Pay would wait for the first to end.
                Shown<StoreBuyWindow>().OnSoftCurrency();
                Shown<StoreBuyWindow>().OnSoftCurrency();
                run.Step(40);
            }
            else
            {
                run.Pay();
            }

            Assert.Equal(trouble is "lost answer" or "price changed" or "offline", Says(LocalizationEnum.SHOP_FAILED_GENERIC));
            // The connection is restored before the sums are checked and the game is closed.
            run.Picture($"carrots {trouble}").Server.Faults.IsOffline = false;
            if (trouble == "lost answer")
            {
                // The server has already taken the coins, so paying again must complete the first
                // purchase and not charge a second time.
                run.Dismiss().Pay();
            }

            // Too few coins lead to the window that sells currency, not to the failure message.
            Assert.Equal(trouble == "too dear", SceneLoader.FindAll<IAPBuyWindowCurrency>().Any());
            Assert.Equal(expected, (Owner.Currency.Soft, Count("Carrot")));
        }

        // A new run on the same folder reads the account afresh, which shows whether the game and
        // the stored account agree.
        using var again = new PlayerRun(folder);
        Assert.Equal(expected, (again.User.Currency.Soft, Count("Carrot")));
    }

    [Fact]
    public void A_cat_is_sold_from_the_second_level_of_whiskers_and_comes_along_with_a_name()
    {
        using var run = Arrive();
        Owner.Currency.AddSoft(700);
        run.AskForShop("Lorcan");
        // The hen is in stock from the start, while the cat is held back by the level of Whiskers.
        Assert.Equal((true, false), (Cells(Shown<StoreWindowPets>()).Contains("Kitchen hen"), Cells(Shown<StoreWindowPets>()).Contains("Mill cat")));
        run.Dismiss();
        Owner.Harmonies.SetLevel(Assets.Get<Harmony>("Whiskers"), 2);
        run.ReadOn().AskForShop("Lorcan").Choose("Mill cat").Picture("cat").Choose("Mill cat").Pay().Dismiss();
        // The window already holds a name. Closing it without typing must give the cat that name.
        var name = Shown<NamingWindow>().FullNameWithoutSpace;
        Shown<NamingWindow>().Close();
        run.Step(5);
        Assert.Equal((name, Assets.Get<CompanionBreed>("Mill cat").Id), (Owner.Companions.Active!.Name, Owner.Companions.Active.CompanionModel.BreedId));
    }

    /// <summary>
    /// Traced with 3 places: two pets and a cat fill them, and the count stays 3. With three pets
    /// the next cat brings a fourth place. After its release one place is free, so the third cat
    /// leaves the count at 4.
    /// </summary>
    [Fact]
    public void A_bought_cat_takes_a_free_place_or_brings_its_own_each_time_that_it_is_bought()
    {
        var folder = NewFolder();
        int places;
        using (var run = Arrive(folder))
        {
            places = Count("Companion place");
            // Enough for three cats, at the 700 coins that the other tests give for one.
            Owner.Currency.AddSoft(2100);
            Owner.Harmonies.SetLevel(Assets.Get<Harmony>("Whiskers"), 2);
            run.ReadOn();
            FillHerd(places - 1);
            Assert.Equal(places, BuyCat(run));

            Release();
            FillHerd(places);
            Assert.Equal(places + 1, BuyCat(run));

            Release();
            Assert.Equal(places + 1, BuyCat(run));
        }

        // The places and the pets must also match after a restart, so none of the three purchases
        // may be delivered a second time.
        using var player = Shopper.LogIn(folder);
        Assert.Equal((places + 1, places + 1), (Count("Companion place"), Owner.Companions.Befriended.Count));

        // Only adds, so the herd must not be larger than the count that is asked for.
        static void FillHerd(int count)
        {
            while (Owner.Companions.Befriended.Count < count)
            {
                Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Hedgepig"), "", AnimalSourceType.Befriended);
            }
        }

        // Buys a cat, keeps the name it is offered with, leaves the shop and returns the number of
        // places afterwards.
        static int BuyCat(GameRun run)
        {
            run.AskForShop("Lorcan").Choose("Mill cat").Choose("Mill cat").Pay().Dismiss();
            Shown<NamingWindow>().Close();
            run.Step(5).Dismiss().Step(30);
            return Count("Companion place");
        }

        // Single needs exactly one cat in the herd, so each cat has to be released before the next
        // is bought. The active companion is deselected first, as a newly bought cat becomes the
        // active one.
        static void Release()
        {
            var cat = Assets.Get<CompanionBreed>("Mill cat").Id;
            Core.Get<CompanionManager>()!.TryDeselectActiveCompanion();
            Screens.OpenWindow<DeleteAnimalWindow>(
                Assets.Get<WindowHandle>("Releasing an animal"), window => window.Setup(Owner.Companions.Befriended.Single(pet => pet.CompanionModel.BreedId == cat))).Delete();
        }
    }

    [Theory]
    [InlineData("at the celebration")]
    [InlineData("before the answer")]
    public void A_cat_that_was_paid_for_comes_once_when_the_game_ends(string when)
    {
        var folder = NewFolder();
        GameRun.MakePlayer("New player", folder);
        using (var run = Arrive(folder))
        {
            Owner.Currency.AddSoft(700);
            Owner.Harmonies.SetLevel(Assets.Get<Harmony>("Whiskers"), 2);
            run.ReadOn().AskForShop("Lorcan").Choose("Mill cat").Choose("Mill cat");
            // Set only after the buy window is open. With 0 no reply is lost, and the game then
            // ends at the celebration, which nobody dismisses.
            run.Server.Faults.LoseNextReplies("BuyItem", when == "before the answer" ? 3 : 0);
            run.Pay();
        }

        // The first start may still have to deliver the cat. The second shows that it is not
        // delivered again.
        for (var start = 0; start < 2; start++)
        {
            using var player = Shopper.LogIn(folder);
            Assert.Single(Owner.Companions.Befriended, pet => pet.CompanionModel.BreedId == Assets.Get<CompanionBreed>("Mill cat").Id);
        }
    }

    [Fact]
    public void A_dye_that_was_paid_for_is_there_when_the_game_ends_before_the_answer()
    {
        var folder = NewFolder();
        GameRun.MakePlayer("New player", folder);
        // Gets the welcome gift out of the way, so that it cannot change the coins between the two
        // starts compared below.
        Arrive(folder).Dispose();
        int coins;
        using (var run = Arrive(folder))
        {
            Owner.Currency.AddSoft(100);
            coins = Owner.Currency.Soft;
            run.AskForShop("Perpetua").Tap("HairColor").Step(5).Choose("Ponytail, red").Choose("Ponytail, red");
            run.Server.Faults.LoseNextReplies("BuyItem", 3);
            run.Pay();
        }

        using var player = Shopper.LogIn(folder);
        // The 20 coins were taken although no answer came, so the dye must be there too.
        Assert.Equal((coins - 20, 1), (Owner.Currency.Soft, Count("Ponytail, red")));
    }

    /// <summary>Days count from one in a season of the open gate.</summary>
    [Theory]
    [InlineData("Lastgate", "Joss", 0, "Copper lantern")]
    [InlineData("Lastgate", "Joss", 28, "Lambswool cushion")]
    [InlineData("Upper Hum", "Agnes", 0, "Shared blanket")]
    public void Keepers_outside_the_village_sell_too_and_Joss_has_what_the_last_season_gave(string area, string keeper, int day, string item)
    {
        // Begin is used in place of Arrive because it can choose both the day and the area.
        using var run = Shopper.Begin(day: day, area: area);
        Owner.Currency.AddSoft(300);
        run.Step(30).AskForShop(keeper);
        var tabs = Shown<StoreWindow>().Store.Categories!.Order;
        // Opens the first tab whose tag the item carries, since the shop shows the goods of one
        // tab at a time.
        run.Tap(tabs.First(Item(item).GetComponent<AssetDBShoppingComponent>()!.HasTag).Name).Step(5);
        Assert.DoesNotContain("Ship in a jug", Cells(Shown<StoreWindow>()));
        run.Choose(item).Picture($"{keeper} {day}").Choose(item).Pay();
        Assert.Equal(1, Count(item));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Tack_goes_on_the_horse_and_is_shown_alone_without_one(bool hasHorse)
    {
        using var run = Arrive();
        if (!hasHorse)
        {
            // The horse is removed from the scene as well as from the account, so that neither the
            // preview nor the purchase finds one to dress.
            GameLevel.Instance!.ActiveHorse?.SceneObject.Destroy();
            Owner.Horses.Remove(Owner.Horses.Active!);
        }

        run.AskForShop("Mina").Choose("Fly bonnet").Picture($"forge {hasHorse}");
        // Listens only from here on, after the preview, so what is heard comes from the purchase.
        // The change of customization is expected only with a horse.
        using var ears = new Ears("PurchasedItem2 OnEvent; PurchasedItem OnItem, Item: Fly bonnet" + (hasHorse ? "; AnimalChangedCustomization OnSet" : ""));
        Assert.Equal(hasHorse, Shown<ItemPreview>().Shown!.Get<HorseCustomization>() is not null);
        run.Choose("Fly bonnet").Pay().Dismiss();
        Assert.Empty(ears.Unheard);
        // Bought tack is put on the horse at once. Without a horse it just stays in the bag.
        Assert.Equal((1, hasHorse ? 1 : 0), (Count("Fly bonnet"), Owner.HorseCustomization.NumItemsUsed(Item("Fly bonnet"))));
    }

    /// <summary>
    /// Runs without a world, as only the vendor manager and the server's calls matter here.
    /// </summary>
    [Fact]
    public void Callers_share_one_read_of_the_servers_shelf_which_is_read_again_after_a_failure_or_a_level()
    {
        using var run = new PlayerRun(NewFolder());
        var (vendors, store) = (Core.Get<VendorManager>()!, Assets.Get<StoreAsset>("Marrow's"));
        store.LocalItems = [Item("Mint")];
        run.Server.Faults.FailNext("GetStore");
        // When the server fails, the caller still gets an answer, with the store's local items
        // alone.
        Assert.Single(Ask());

        var reads = Reads();
        Assert.True(vendors.HasUnseenInStore(store));
        // The tuple is worked out from left to right, so the reads are counted after both
        // questions. Together with the check for unseen goods they cost one read, and the local
        // item stays in front.
        Assert.Equal((14, "Mint", reads + 1), (Ask().Count, Ask()[0].Name, Reads()));

        // A changed level can change what is for sale, so the event alone makes the next question
        // read the shelf again, even with both levels given as 0.
        EventManager<Harmony.LevelChangedEvent>.Invoke(new(Assets.Get<Harmony>("Hooves"), 0, 0));
        Assert.Equal((14, reads + 2), (Ask().Count, Reads()));

        int Reads() => run.Server.Faults.Calls.Count(call => call.Contains("GetStore", StringComparison.Ordinal));
        IReadOnlyList<AssetDBEntryAsset> Ask() => run.Ask<IReadOnlyList<AssetDBEntryAsset>>(answer => vendors.GetStoreItems(store, answer));
    }
}
