/*
 * Checks the arithmetic of the grid and the data behind it, without the mouse work of decorating.
 * One test turns pieces on the kitchen grid and compares their feet with the cells they should
 * cover. Another writes impossible placements into the player's record and lets the yard load
 * again to see them put right. The last goes through the item assets and compares kind, template
 * and menu category.
 */
using static Bramblemane.Game.Tests.Home;

namespace Bramblemane.Game.Tests;

public class GridTests
{
    [Fact]
    public void Footprints_find_their_cells_at_every_turn_and_stay_on_the_grid()
    {
        using var run = Visit(Kitchen);
        var (utils, anchor) = (Ground.SelectedGrid!.GridUtils, Ground.SelectedGrid.GridData.AnchorPoint);
        // The border between cell -1 and cell 0 lies between 0.124 and 0.126 from the anchor, and
        // the height of 9 makes no difference.
        Assert.Equal(new GridPosition(-1, 0), utils.GetGridPosition(anchor + new Vector3(0.124f, 9, 0.126f)));

        // For each piece, the middle is its offset from the anchor when set on cell (3, 4), and
        // the corner is the cell that (-3, 99) is pulled back to. A larger footprint is kept
        // further from the edge.
        foreach (var (item, middle, corner) in ((string, Vector3, GridPosition)[])[
            ("Lantern", new(1.75f, 0, 2.25f), new(0, 15)), ("Tool chest", new(2, 0, 2.25f), new(0, 15)), ("Kitchen table", new(1.75f, 0, 2.5f), new(1, 14))])
        {
            var piece = GridObject.Create(Item(item), Ground);
            piece.Transform.Position = utils.GetWorldPosition(new(3, 4), piece);
            Assert.Equal(anchor + middle, piece.Transform.Position);
            Assert.Equal(corner, utils.AdjustForFootPrintsOutOfBounds(piece, new(-3, 99)));
            // Five turns clockwise and one back make four, a full circle, so the piece must end at
            // 0 rotations exactly where it began.
            foreach (var clockwise in (bool[])[true, true, true, false, true, true])
            {
                piece.Rotate(clockwise);
                utils.AdjustPositionAfterRotation(piece);
                var first = GridUtils.FootprintMinValues(utils.GetGridPositionAdjustedForBounds(piece), piece.FootprintSize);
                Assert.All(piece.Feet, foot => Assert.Equal(first + foot.LocalGridPosition, utils.GetGridPosition(foot.Transform.Position)));
            }

            Assert.Equal((0, anchor + middle), (piece.Rotations, piece.Transform.Position));
        }
    }

    [Theory]
    [InlineData("Lastgate longhouse", 60, 10)]
    [InlineData("Lantern", 24, 30)]
    [InlineData("Hay rack", 80, 5)]
    public void What_a_save_holds_where_it_cannot_stand_is_spare_again_and_a_lost_house_comes_back(string item, int x, int y)
    {
        using var run = Visit();
        var yard = Ground.SelectedGrid!.GridData;
        var placed = Owner.Homestead.GetAllPlacedItemIds().Order().ToArray();
        Owner.Items.AddItem(Item(item));
        // Written straight into the record while the yard is already loaded, so no grid has a say
        // until the area loads again.
        Owner.Homestead.AddItemToGrid(yard.Id, Item(item).Id, new(x, y), 0);
        // For the longhouse the cottage stays in the record, which then holds two houses. In the
        // other cases it is taken out, and the record holds none.
        if (GridObject.TypeOf(Item(item)) != GridObjectType.House)
        {
            Owner.Homestead.RemoveItemFromGrid(yard, Item("Lastgate cottage"), yard.HouseObject.GridPosition);
        }

        // Going indoors and out again loads the yard from the altered record.
        run.ReadOn().TalkTo("house door").WaitForArea(Kitchen).ReadOn().TalkTo("door").WaitForArea(Yard);

        Assert.Equal((1, 0), (Spare(item), Spare("Lastgate cottage")));
        var kitchen = Assets.Get<GridData>("Kitchen floor");
        var furniture = kitchen.ObjectsInGrid.Select(kitchen.GetIdByObject).Where(id => !GridUtils.IsBlocker(id));
        // Nothing is lost or doubled. The visit to the kitchen adds its own furniture to the
        // record, so that is expected on top of what was placed before; blockers are not recorded.
        Assert.Equal(placed.Concat(furniture).Order(), Owner.Homestead.GetAllPlacedItemIds().Order());
    }

    [Fact]
    public void Every_item_of_the_homestead_has_a_template_of_its_kind_and_a_place_in_the_menu()
    {
        using var run = GameRun.OfGame().Step(2);
        var categories = Assets.Get<DecoratorAssetMap>("Categories of decorations").DecoratorAssets;
        foreach (var item in Assets.AllOf<AssetDBEntryAsset>().Where(item => GridObject.TypeOf(item) != GridObjectType.None))
        {
            var category = categories.Find(entry => entry.Tag == item.Category);
            // Pairs the declared kind with the component found on the template. A piece used
            // indoors needs a category shown indoors, and likewise outdoors; a missing category
            // fails both placeables and houses.
            var isSound = (GridObject.TypeOf(item), item.TemplateWorld!.Pattern.Get<GridObject>()) switch
            {
                (GridObjectType.Placeable, PlaceableGridObject piece) =>
                    category is not null && (category.Interior || !piece.IsUsedIndoors) && (category.Exterior || !piece.IsUsedOutdoors),
                (GridObjectType.House, HouseGridObject) => category is { NeedsHouse: true },
                (GridObjectType.Debris, { } debris) => debris.Get<NPCDebrisGridObject>() is not null,
                (GridObjectType.Blocker, BlockerObject) => GridUtils.IsBlocker(item.Id),
                _ => false,
            };
            Assert.True(isSound, item.Name);
        }
    }
}
