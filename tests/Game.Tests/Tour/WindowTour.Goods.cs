/*
 * Plays the chapters about goods: bag, clothes, crafting, shops, the store and the season. Most
 * share one run of the half-way player; NextSeason returns to the same profile twelve days on, and
 * EveryItem fills the bag of the rich player. OpenShop picks the window for a store, and
 * ReadEveryTab clicks through the tabs of the window on top to collect faults in the words without
 * taking pictures. Purchases, points and flags stay with the player, so the order of steps within
 * a chapter matters.
 */
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Game.Tests;

/// <summary>What is carried, made and bought.</summary>
internal sealed partial class WindowTour
{
    private void Bag()
    {
        Tap(HUD_MENU).Tap(MENU_BAG).Do(_run.Step(20).Choose("Carrot")).Look("bag tab", steps: 10);
        Tap(MENU_CLOTHES).Tap(Item("Straw hat").HumanName).Leave("clothes tab");
    }

    private void Crafting()
    {
        // The recipe's asset name is built from the thing, so "Owl box" looks up "Recipe: Owl
        // box".
        Array.ForEach(["Apple flapjack", "Nut brittle", "Owl box"], thing => Errands.Level<CraftingManager>().AddRecipe(Item($"Recipe: {thing}")));
        Owner.Items.AddItem(Item("Meadow hay"), 3);
        Tap(HUD_CRAFT).Look("crafting").Tap(Item("Meadow hay").HumanName).Look("an ingredient").Back();
        // Cooking is pictured after 100 steps while still under way; the end is then awaited by
        // its window, not by a count of steps.
        Tap(CRAFTING_MAKE).Look("cooking", steps: 100).Do(_run.WaitFor<CraftingDoneWindow>()).Look("cooked", steps: 80).Back().Tap("RecipeDecor");
        Shown<CraftingWindow>().CraftSelectedRecipe();
        Leave("ingredients are missing");
    }

    private void Shops()
    {
        foreach (var store in Assets.AllOf<StoreAsset>())
        {
            // The cells are read after the shop has opened. A store without any would make the
            // index throw, and Play would then give up the rest of this chapter.
            OpenShop(store).Do(_run.Step(20)).Tap(Item(Shopping.Cells(Shown<VendorWindow>())[0]).HumanName).Leave(store.Name);
        }

        Do(_run.Visit("Marrow's").Choose("Carrot").Choose("Carrot")).Tap("+").Look("buying carrots");
        // Has to be set before paying. It spoils one request only, so the first Pay gives the
        // refusal and the second, on the same carrots, goes through.
        _run.Server.Faults.FailNext("StartPurchase");
        Do(_run.Pay()).Look("purchase refused", steps: 0).Back().Do(_run.Pay()).Look("carrots bought").Back().Back().Leave("into the bag", steps: 10);
    }

    private void Store()
    {
        Shopper.Set("Jericho has shown his map", true);
        // Kept off while the store is toured, and switched on at the end of the chapter, where the
        // tutorial window is awaited on the next visit.
        Shopper.Set("The free sample is due", false);
        Tap(STORE_TITLE).Tap(STORE_TAB_OFFERS).Look("offers").Tap(PRODUCT_LASTGATE).Look("an offer").Tap("pay money").Leave("purchase desk");
        Tap(STORE_TITLE).Tap(STORE_TAB_EVENT).Look("offers of a happening").Tap(PRODUCT_SCARF).Look("an offer of a happening").Back();
        Tap(STORE_TAB_COMPANIONS).Look("horses for sale").Tap(Item("Fair Palomino").HumanName).Look("a horse for sale").Back().Tap(STORE_PETS)
            .Look("pets for sale");
        Tap(STORE_TAB_ITEMS).Look("things for sale").Tap(Item("Red satchel").HumanName).Look("a thing for sale").Back().Tap(STORE_RECIPES)
            .Look("recipes for sale");
        Tap(STORE_TAB_QUESTS).Look("quests for sale").Tap("80").Look("a quest for sale").Back().Open("About quests for sale")
            .Look("about quests for sale").Back();
        Tap(STORE_TAB_CURRENCY).Tap(STORE_COINS).Look("coins").Tap(STORE_GEMS).Look("gems").Tap(PRODUCT_GEM_BAG).Look("a bag of gems");
        Do(_run.PayAtTheDesk()).Look("gems received").Tap(APP_OK).Tap(PRODUCT_FREE_GEMS).Leave("first free gems");
        var offer = Shopper.Store.GetCarouselOffers().First();
        Open<IAPBuyWindowSpecialOffer>("Offer pop-up", window => window.Setup(offer, IAPManager.PurchaseType.Popup)).Leave("offer by itself");
        Open<IAPBuyCompanionSuccessWindow>("Animal was bought", window => window.Setup(Shopper.Store.GetItemsCatalog(Named<Tag>("Mounts"))[0]))
            .Leave("animal bought");
        Open<IAPNoConnectionWindow>("Store is offline", window => window.Setup(enableClose: true)).Leave("store offline");
        Open<TextAndOkButtonWindow>("TextAndOkButtonWindow", window => window.Setup(Text(STORE_FAILED_TITLE), Text(STORE_FAILED))).Leave("purchase failed");
        Shopper.Set("The free sample is due", true);
        Tap(STORE_TITLE).Do(_run.WaitFor<TutorialButtonWindow>()).Leave("first visit to the store");
    }

    /// <summary>A sheet shows a few items, but the words of every one have to fit wherever it is listed.</summary>
    private void EveryItem()
    {
        var items = Assets.AllOf<AssetDBEntryAsset>();
        // Gives two of whatever has an inventory or recipe component, so the lists read below are
        // long ones.
        foreach (var item in items.Where(item => item.Components.Any(part => part is AssetDBInventoryComponent or AssetDBRecipeComponent)))
        {
            Owner.Items.AddItem(item.Id, 2, syncWithBackend: false);
            Owner.Items.SetItemStatus(item.Id, ItemStatus.Seen);
        }

        CloseAll().Tap(HUD_MENU).Tap(MENU_BAG).ReadEveryTab().Tap(MENU_CLOTHES).ReadEveryTab().Tap(MENU_TACK).Look("all tack").Tap(MENU_HERD)
            .Leave("a large herd");
        Tap(HUD_BOOK).Tap(BOOK_TREATS).Look("all treats").Tap(BOOK_INGREDIENTS).Leave("all ingredients");
        Tap(HUD_CRAFT).ReadEveryTab().Leave("all recipes");
        foreach (var store in Assets.AllOf<StoreAsset>())
        {
            OpenShop(store).ReadEveryTab().CloseAll();
        }

        Enter(Home.Yard).CloseAll().Tap(HUD_DECORATE).ReadEveryTab().CloseAll();
    }

    /// <summary>
    /// Unlike Look, this adds nothing to Pictures or _seen. A window visited only this way is still
    /// reported by FindMissedWindows, so it needs a stop elsewhere.
    /// </summary>
    private WindowTour ReadEveryTab()
    {
        _run.Step(StepsToSettle);
        var window = Shown<Window>().SceneObject;
        // OfType drops the nulls of tabs that have no button. The array is taken first because the
        // clicks may change what the window holds.
        foreach (var tab in window.GetAllInChildren<UICategoryController>().Select(tab => tab.Get<Button>()).OfType<Button>().ToArray())
        {
            tab.Click();
            _run.Step(20);
            Faults.UnionWith(Proofreader.FindFaults());
            // The caption shows one item at a time, so it is looked for even when inactive and
            // then filled with the items of the tab in turn. A tab with 12 filled cells gives one
            // check of the whole screen and 12 of the caption alone; cells without an item are
            // skipped.
            if (window.GetInChildren<UIItemDescriptor>(inactiveToo: true) is { } caption)
            {
                foreach (var cell in window.GetAllInChildren<UIItemController>().Where(cell => cell.Item is not null).ToArray())
                {
                    caption.Show(cell.Item!);
                    _run.Step();
                    Faults.UnionWith(Proofreader.FindFaults(caption.SceneObject));
                }
            }
        }

        return this;
    }

    /// <summary>
    /// One store has a window of its own, chosen by its exact name: "Fettle's Door" opens "Pet
    /// shop", while "Marrow's" opens "Shop". If that store were renamed, it would open in the
    /// common window without an error.
    /// </summary>
    private WindowTour OpenShop(StoreAsset store) =>
        Open<VendorWindow>(store.Name == "Fettle's Door" ? "Pet shop" : "Shop", window => window.SetupStore(store));

    private void Season()
    {
        // The points come before the window is opened, so that a free reward is there to be taken.
        Shopper.Pass.AddPoints(2400);
        Tap(PASS_BUTTON).Tap(PASS_TAB_TASKS).Look("tasks of the season").Tap(PASS_TAB_LEVELS).Look("levels of the season").Tap("help")
            .Look("about the season").Back();
        Tap("free reward").Do(_run.WaitFor<AdventurePassRewardSequenceWindow>()).Do(_run.Step(30)).Tap("next")
            .Look("gift of the season", steps: 150).CloseAll();
        Tap(PASS_BUTTON).Tap("premium reward").Look("a locked reward").Tap(WINDOW_BUY).Leave("premium track");
        Open("Buy levels").Tap("+").Leave("buying levels").Open("Season ends soon").Leave("season ends soon");
    }

    private void NextSeason()
    {
        // Nothing here opens the promo window. It comes up by itself because this run starts
        // twelve days after the first, so it has to be awaited.
        Do(_run.WaitFor<AdventurePassPromoWindow>()).Look("new season").Tap(PASS_PROMO_LOOK).Do(_run.WaitFor<AdventurePassExpiredOfferWindow>())
            .Leave("ended season");
        Shopper.Set("The free sample is due", false);
        Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Tap(PRODUCT_FREE_GEMS).Tap(STORE_CLAIM).Tap(APP_OK).Leave("waiting for free gems");
        // 24 * 60 is 1440 minutes, a whole day after the claim above. The same product, pictured
        // as waiting before, can then be pictured as free again.
        Meadow.PassMinutes(24 * 60);
        CloseAll().Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Tap(PRODUCT_FREE_GEMS).Look("free gems").Tap(STORE_GIFT_READ).Leave("notice from the cart");
    }
}
