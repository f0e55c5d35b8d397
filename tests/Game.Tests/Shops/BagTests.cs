/*
 * Checks the bag and the wardrobe: changing clothes, tucking pieces under others, listing all that
 * can be carried, and telling a drag from a scroll. Arrive starts the run, and Owner, Rider, Item,
 * Cells and Shown are helpers from the static imports. The menu tests go through taps as a player
 * would, while the others act on the rider's PlayerCustomization or on a list built by MakeList.
 */
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class BagTests
{
    [Fact]
    public void Clothes_are_changed_and_what_the_rider_came_in_is_not_lost()
    {
        using var run = Arrive();
        Array.ForEach(["Straw hat", "Waxed coat", "Striped jersey"], garment => Owner.Items.AddItem(Item(garment)));
        run.Tap(LocalizationEnum.HUD_MENU).Tap(LocalizationEnum.MENU_CLOTHES).Step(30).Choose("Straw hat");
        Assert.True(Wears("Straw hat"));
        // The coat is chosen twice and stays on, whereas the hat comes off when it is chosen a
        // second time further down.
        run.Tap("Shirt").Step(5).Choose("Waxed coat").Choose("Waxed coat").Picture("wardrobe");
        Assert.True(Wears("Waxed coat"));
        // The jacket was not among the garments added above: the rider arrived in it, and it must
        // be listed once something else is worn. The hat is missing because this tab shows only
        // shirts.
        Assert.Equal(["Striped jersey", "Traveller's jacket", "Waxed coat"], Cells(Shown<InventoryGameMenu>()));
        run.Choose("Traveller's jacket").Tap("Hat").Step(5).Choose("Straw hat");
        Assert.Equal((true, false), (Wears("Traveller's jacket"), Wears("Straw hat")));

        static bool Wears(string garment) => Owner.Customization.HaveCustomizationApplied(Item(garment));
    }

    [Theory]
    [InlineData("Top bun, red", "Rain hat", "HairBun", "BunUnderHat")]
    [InlineData("Patched dungarees", "Waxed coat", "Dungarees", "DungareesUnderCoat")]
    public void What_would_pierce_a_hat_or_coat_is_tucked_under_it_while_that_is_worn(string piece, string covering, string open, string tucked)
    {
        using var run = Arrive();
        var dresser = Rider.Get<PlayerCustomization>()!;
        dresser.SetItem(Item(covering), ignoreLinkedItems: true);
        dresser.SetItem(Item(piece), ignoreLinkedItems: true);
        // The covering was put on before the piece here, and after it further down; both orders
        // must end with the tucked model.
        Assert.Contains(tucked, Worn());
        dresser.ClearTag(Item(covering).Category!);
        Assert.Contains(open, Worn());
        dresser.SetItem(Item(covering), ignoreLinkedItems: true);
        Assert.Contains(tucked, Worn());

        // One step passes before the models are read, so that the renderers have caught up with
        // the change of clothes.
        string[] Worn()
        {
            run.Step();
            return [.. Rider.SceneObject.GetAllInChildren<SkinnedRenderer>().Select(renderer => renderer.Model)];
        }
    }

    [Fact]
    public void Everything_that_is_carried_has_a_tab_a_picture_and_a_preview()
    {
        using var run = Arrive();
        // Every item with an inventory or a recipe part counts as carried, so a new item in the
        // database is tested without a change here.
        var carried = Core.Get<AssetDBManager>()!.GetManyByFilter(item => item.Components.Any(part => part is AssetDBInventoryComponent or AssetDBRecipeComponent));
        Array.ForEach(carried, item => Owner.Items.AddItem(item.Id, 2, syncWithBackend: false));
        List<string> listed = [];
        run.Tap(LocalizationEnum.HUD_MENU);
        foreach (var screen in new[] { LocalizationEnum.MENU_BAG, LocalizationEnum.MENU_CLOTHES })
        {
            var menu = Shown<GameMenuWindow>();
            run.Tap(screen).Step(30);
            // The tabs are looked up after the screen was tapped, since they belong to it, and are
            // copied to an array because the taps change the menu.
            foreach (var tab in menu.SceneObject.GetAllInChildren<UICategoryController>().ToArray())
            {
                run.Tap(tab.SceneObject.Name).Step(5);
                listed.AddRange(Cells(menu));
                // The first cell is chosen in each tab, so a tab without any item makes the test
                // fail here.
                run.Choose(Cells(menu)[0]).Picture($"bag {tab.SceneObject.Name}");
                Assert.False(Shown<ItemPreview>().IsEmpty);
            }
        }

        // Both sides are sorted and compared with their repetitions: an item that has no tab
        // fails, and so does one that shows up in two.
        Assert.Equal(carried.Select(item => item.Name).Order(), listed.Order());
        Assert.All(carried, item => Assert.True(item.PictureDescription is not null || item.SpriteUI is not null));
    }

    [Fact]
    public void A_resting_finger_drags_an_item_and_a_quick_one_scrolls_the_list()
    {
        using var run = Arrive();
        var (list, cells) = MakeList(run);
        var item = cells[1].SceneObject.Add<UIDraggableItem>();
        List<Vector2> drops = [];
        item.Setup(Item("Carrot"), list.Transform, onUp: (_, place) => drops.Add(place));
        cells[1].SceneObject.Add<UIDraggableItemSwipeHandler>().Setup(list, item);
        // The place of the cell and the list's position are noted before the first gesture, as the
        // measure for both that follow.
        var (from, top) = (cells[1].WorldRect.Center, list.NormalizedPosition);
        run.Hold(from).Step(10).MoveTo(from + new Vector2(0, 120), 0.05f).LetGo();
        // After ten steps of holding still the finger takes the item: it is dropped 120 further
        // on, and the list has not moved.
        Assert.Equal((from + new Vector2(0, 120), top), (Assert.Single(drops), list.NormalizedPosition));

        run.Drag(from, from + new Vector2(0, 120), 0.05f);
        // Without the pause the same movement scrolls the list, and no second drop is added.
        Assert.Single(drops);
        Assert.NotEqual(top, list.NormalizedPosition);

        // Where all of the list is in view, the quick one takes the item.
        Array.ForEach(cells[2..], cell => cell.SceneObject.Destroy());
        run.Step(60).Drag(from, from + new Vector2(0, 120), 0.05f);
        Assert.Equal(2, drops.Count);
    }

    /// <summary>
    /// The list is built under an open window from the game's own templates, with six cells, so
    /// that there is something to scroll. The steps at the end let the layout settle before a
    /// caller measures it.
    /// </summary>
    private static (ScrollView List, RectTransform[] Cells) MakeList(GameRun run)
    {
        var list = Assets.Get<Template>("ScrollList").Instantiate(Screens.OpenWindow(Assets.Get<WindowHandle>("InputCover"))!.Transform).Get<ScrollView>()!;
        RectTransform[] cells = [.. Enumerable.Range(0, 6).Select(_ => (RectTransform)Assets.Get<Template>("BagCell").Instantiate(list.Content).Transform)];
        Array.ForEach(cells, cell => cell.PlaceAlong(1, 0, 100));
        run.Step(5);
        return (list, cells);
    }
}
