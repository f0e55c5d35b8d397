/*
 * Plays the decorating mode as a player would, by taps, clicks and drags on a running game, and
 * compares what stands on the grids with what the player has to spare. The tests start their runs
 * through Visit, and Hand, Ground, Standing and Spare read whatever run is going on, so they are
 * of use only while it lasts. Fixed sequences follow a single piece, the house or the camera. The
 * long random test skips the mouse and calls the decorator directly, over four visits that share
 * one profile folder.
 */
using static Bramblemane.Game.Tests.Home;
using Act = Bramblemane.Game.Homestead.Decorated.Action;

namespace Bramblemane.Game.Tests;

public class DecoratingTests
{
    [Theory]
    [InlineData(Yard, "Wooden bench", "Nettle patch")]
    [InlineData(Kitchen, "Hand loom", "Iron stove")]
    public void A_piece_is_placed_turned_refused_moved_and_put_away_by_mouse(string area, string item, string obstacle)
    {
        using var run = Visit(area);
        // Set up before the first act, so that the whole sequence is listened to; the last line of
        // the test wants nothing left unheard.
        using var ears = new Ears($"HomsteadDecoratedItem OnEvent, Item: {item}; HomsteadDecoratedType OnEvent, Type: Placeable, Action: Removed");
        var acts = new List<Act>();
        using var listener = new Listener<Homestead.Decorated>(decorated => acts.Add(decorated.DecorationAction));
        Owner.Items.AddItem(Item(item));
        // The obstacle nearest to the rider marks a spot that must be refused. The free spot is a
        // fixed offset from it, so the test relies on there being room 1.5 lower in x and 2.5
        // lower in z.
        var taken = Standing(obstacle).Select(piece => piece.Transform.Position).MinBy(place => Vector3.Distance(place, Rider.Transform.Position));
        var free = taken + new Vector3(-1.5f, 0, -2.5f);

        run.ReadOn().Picture($"{area} 1 arrival").Decorate().PickFromMenu(item).LetGlide().Picture($"{area} 2 menu").ClickAt(free);
        Assert.Equal((false, false), (Rider.SceneObject.IsActive, SceneLoader.FindAll<CompanionController>().Single().IsShown));
        run.DragTo(taken).LetGlide().Picture($"{area} 3 refused");
        // Refusal shows in the missing button: over the obstacle there is no "place" to tap.
        Assert.Null(Widget.FindPlace("place"));

        run.DragTo(free).LetGlide().Tap(LocalizationEnum.DECORATE_TURN).Picture($"{area} 4 turned").Tap(LocalizationEnum.DECORATE_PLACE).LetGlide();
        var piece = Standing(item).Single();
        var first = piece.Transform.Position;
        // One tap on the turn button gives 3 and not 1: it counts one step back from 0, in a count
        // that wraps at four. The single piece given to the player now stands, so none is spare.
        Assert.Equal((3, 0), (piece.Rotations, Spare(item)));
        Assert.InRange(Vector3.Distance(first, free), 0, 1);

        // None is spare, so a click on the ground makes no other.
        run.ClickAt(first + new Vector3(-1.5f, 0, 0));
        Assert.Null(Hand.SelectedObject);

        // The click aims 0.3 above the piece's position, to hit its body. The drag asks for 1.5 to
        // the side, and the check below accepts 1 to 2, because the piece settles where the grid
        // lets it.
        run.ClickAt(first + new Vector3(0, 0.3f, 0)).DragTo(first + new Vector3(-1.5f, 0, 0)).LetGlide().Tap(LocalizationEnum.DECORATE_PLACE);
        Assert.InRange(first.X - piece.Transform.Position.X, 1, 2);
        run.Tap(LocalizationEnum.DECORATE_DONE).Step(90).Picture($"{area} 5 placed");
        Assert.Equal((true, true), (Rider.SceneObject.IsActive, SceneLoader.FindAll<CompanionController>().Single().IsShown));
        Assert.DoesNotContain(SceneLoader.FindAll<GridFootprint>(), foot => foot.SceneObject.IsActive);

        run.Decorate().ClickAt(piece.Transform.Position + new Vector3(0, 0.3f, 0)).Tap(LocalizationEnum.DECORATE_PUT_AWAY).Press(Key.Escape).LetGlide();
        Assert.Equal((1, 0), (Spare(item), Standing(item).Count()));
        // Taking the piece from the menu reports nothing, and each pick-up of a standing piece
        // reports Lifted twice. That makes one entry for the first placing, then Lifted, Lifted,
        // Placed for the move and Lifted, Lifted, Removed for the putting away.
        Assert.Equal([Act.Placed, Act.Lifted, Act.Lifted, Act.Placed, Act.Lifted, Act.Lifted, Act.Removed], acts);
        Assert.Empty(ears.Unheard);
    }

    [Fact]
    public void A_click_on_the_chosen_card_takes_it_up_again_when_a_standing_piece_was_lifted_by_mistake()
    {
        using var run = Visit();
        Owner.Items.AddItem(Item("Wooden bench"));
        var trough = Put("Water trough", new Vector3(-3, 1, -9));
        var place = trough.Transform.Position;
        // The bench is chosen, but the click lands on the trough, and a standing piece under the
        // pointer wins over the chosen card.
        run.ReadOn().Decorate().PickFromMenu("Wooden bench").ClickAt(place + new Vector3(0, 0.3f, 0));
        Assert.Equal(trough, Hand.SelectedObject);

        // Choosing the same card again lets go of the trough, which returns to its old place, and
        // the next click on free ground brings out the bench.
        run.PickFromMenu("Wooden bench").ClickAt(place + new Vector3(-3, 0, 0));
        Assert.Equal((Item("Wooden bench"), place), (Hand.SelectedObject?.AssetData, trough.Transform.Position));
    }

    [Fact]
    public void The_house_is_swapped_and_swapped_back_and_the_room_around_it_stays_blocked()
    {
        using var run = Visit();
        Owner.Items.AddItem(Item("Lastgate longhouse"));
        // Held from before the swaps, so that the check further down asks the very same grid
        // whether its cell is still blocked.
        var yard = Ground.SelectedGrid!;
        var blockers = Standing("Blocker").Count();

        run.ReadOn().Decorate().PickFromMenu("Lastgate longhouse").LetGlide().Picture("longhouse");
        // Choosing the card is enough to swap houses: there is no click on the ground and no
        // placing. The old house becomes spare in the same act.
        Assert.Equal((1, 0), (Spare("Lastgate cottage"), Spare("Lastgate longhouse")));
        Assert.Equal(2, Standing("Lastgate longhouse").Single().Rotations);

        // The category is still open from the first choice, so the card is tapped by its Id alone.
        run.Tap(Item("Lastgate cottage").Id).LetGlide().Picture("cottage");
        Assert.Equal((0, 1, blockers), (Spare("Lastgate cottage"), Spare("Lastgate longhouse"), Standing("Blocker").Count()));
        Assert.True(yard.IsCellOccupiedOrOutOfBounds(24, 30));

        // The back key closes the list before it ends the mode.
        run.Press(Key.Escape).LetGlide();
        Assert.Single(SceneLoader.FindAll<DecoratorMenuWindow>());
        run.Press(Key.Escape).WaitUntilClosed<DecoratorMenuWindow>();
    }

    /// <summary>
    /// Each way of leaving is tried with a spot that fits and, for two of them, with one that does
    /// not. What fits stays, except after Escape, which gives the piece up even where it would fit.
    /// What does not fit goes back: a piece that stood before to its old place, a new one to the
    /// spare ones.
    /// </summary>
    [Theory]
    [InlineData("Done", true, true)]
    [InlineData("Done", false, false)]
    [InlineData("the next card", true, true)]
    [InlineData("the next card", false, false)]
    [InlineData("all windows are swept away", true, true)]
    [InlineData("Escape", true, false)]
    public void What_is_in_the_hand_stays_where_it_fits_unless_the_player_gives_it_up(string way, bool fits, bool stays)
    {
        using var run = Visit();
        var orchard = new Vector3(39.9f, 1, -35.9f);
        Owner.Homestead.UnlockGrid(Assets.Get<GridData>("Orchard"));
        Owner.Items.AddItem(Item("Wooden bench"));
        Owner.Items.AddItem(Item("Flower tub"));
        // The hay rack takes the orchard spot, so nothing else fits there. The orchard has to be
        // unlocked before this, or Put would find no room.
        if (!fits)
        {
            Put("Hay rack", orchard);
        }

        var trough = Put("Water trough", new Vector3(-3, 1, -9));
        var place = trough.Transform.Position;
        run.ReadOn().Decorate().ClickAt(place + new Vector3(0, 0.3f, 0));
        Hand.MoveObject(trough, orchard);
        var moved = trough.Transform.Position;
        Leave();
        // The trough is never spare, whichever way it goes: a piece that was already standing is
        // moved or returned, not put away.
        Assert.Equal((stays ? moved : place, 0), (Standing("Water trough").Single().Transform.Position, Spare("Water trough")));

        (Hand.Hud is null ? run.Decorate() : run).PickFromMenu("Wooden bench").ClickAt(place + new Vector3(-3, 0, 0));
        // When things fit, the trough may now stand in the orchard, so the bench needs a spot of
        // its own beside the trough's old place.
        Hand.MoveObject(Hand.SelectedObject!, fits ? place + new Vector3(-3, 0, 0) : orchard);
        Leave();
        Assert.Equal(stays ? (1, 0) : (0, 1), (Standing("Wooden bench").Count(), Spare("Wooden bench")));
        Assert.Null(Hand.SelectedObject);

        void Leave()
        {
            (way switch
            {
                "Done" => run.Tap(LocalizationEnum.DECORATE_DONE).Step(90),
                "the next card" => run.PickFromMenu("Flower tub"),
                "Escape" => run.Press(Key.Escape),
                _ => run.WaveWindowsAway(),
            }).LetGlide();
            // Either the mode is still on, or the rider is back and the yard is the selected grid
            // again, although the piece was moved to the orchard.
            Assert.True(Hand.Hud is not null || (Rider.SceneObject.IsActive && Ground.SelectedGrid!.GridData.Name == "Yard"));
        }
    }

    [Fact]
    public void The_camera_is_dragged_and_zoomed_within_its_limits()
    {
        using var run = Visit().ReadOn().Decorate();
        var camera = SceneLoader.FindAll<DecoratorCamera>().Single();
        // Five long pulls ask for more than the camera may travel, so that it comes to rest at its
        // limit and the exact position can be checked.
        for (var pull = 0; pull < 5; pull++)
        {
            run.Drag(new Vector2(1000, 600), new Vector2(200, 150));
        }

        Assert.Equal(new Vector3(20, 1, 18), camera.Position, (first, second) => Vector3.Distance(first, second) < 0.1f);
        // Thirty notches overshoot on both sides: the view stops at 50 one way, then crosses the
        // whole range and stops at 20 the other way.
        foreach (var (notches, fieldOfView) in ((int, float)[])[(-30, 50), (30, 20)])
        {
            Engine.Input.Post(new InputEvent.WheelTurned(notches));
            run.Step(2);
            Assert.Equal(fieldOfView, camera.FieldOfView);
        }
    }

    [Fact]
    public void Thousands_of_random_acts_with_restarts_among_them_lose_nothing_and_stack_nothing()
    {
        string[] items = ["Wooden bench", "Water trough", "Hay rack", "Flower tub", "Vegetable bed", "Finish arch", "Tool chest", "Garden parasol"];
        // A fresh folder handed to each visit. The run is disposed at the end of each pass, so the
        // next one has to rebuild the layout from what was saved there.
        var profile = Directory.CreateTempSubdirectory("bramblemane-").FullName;
        string[] left = [];
        for (var visit = 0; visit < 4; visit++)
        {
            using var run = Visit(Yard, profile);
            if (visit == 0)
            {
                // Given on the first visit only; giving them again would upset the count of 15
                // that is checked after each visit.
                Array.ForEach(items, item => Owner.Items.AddItem(Item(item), 15));
                Owner.Items.AddItem(Item("Lastgate longhouse"));
                Owner.Homestead.UnlockGrid(Assets.Get<GridData>("Orchard"));
            }
            else
            {
                Assert.Equal(left, Layout());
            }

            run.WaveWindowsAway().Decorate();
            for (var act = 0; act < 1000; act++)
            {
                ActAtRandom(items);
                // Only every tenth act is followed by a step, so up to ten acts pile up before the
                // game can catch up.
                run.Step(act % 10 == 0 ? 1 : 0);
            }

            // Done settles whatever is still in the hand, so the layout is read when each piece is
            // either standing or spare.
            run.LetGlide().Tap(LocalizationEnum.DECORATE_DONE).LetGlide();
            left = Layout();
            // With 4 standing, 11 must be spare. The second check is needed because 16 standing
            // and -1 spare would also add up to 15.
            Assert.All(items, item => Assert.Equal((15, true), (Spare(item) + Standing(item).Count(), Spare(item) >= 0)));
            Assert.Equal(left.Length, Owner.Homestead.GetAllPlacedItemIds().Count);
            var pieces = SceneLoader.FindAll<GridObject>().Where(piece => piece is not BlockerObject).ToArray();
            // Looks for pieces left in the scene that no grid knows of; the text names them when
            // the check fails.
            Assert.Empty(pieces.Except(Ground.Grids.SelectMany(grid => grid.Objects)).Select(piece => $"{piece} {piece.AssetData}"));
            // Feet are compared by position rounded to quarters, so x 1.20 and 1.30 both become 5
            // and count as a clash. Blockers are included, so a piece standing in one fails too.
            Assert.Distinct(pieces.Concat(Standing("Blocker")).SelectMany(piece => piece.Feet).Select(foot => Vector3.Round(foot.Transform.Position.Flattened() * 4)));
        }

        Assert.InRange(left.Length, 60, 200);
        Directory.Delete(profile, recursive: true);
    }

    /// <summary>
    /// Turns the layout into sorted text, so that two visits can be compared whatever order the
    /// grids list their pieces in.
    /// </summary>
    private static string[] Layout() => [.. Ground.Grids.SelectMany(grid => grid.Objects)
        .Where(piece => piece is not BlockerObject)
        .Select(piece => $"{piece.AssetData!.Name} {piece.Transform.Position:F2} {piece.Rotations}")
        .Order()];

    /// <summary>Mostly near the house and in a corner of the orchard, so that things get in each other's way and over the edges.</summary>
    private static void ActAtRandom(string[] items)
    {
        var chance = Chance.Source;
        // One time in three x is 16 to 30 and z -24 to -10, otherwise x is -12 to 2 and z -2 to
        // 12.
        var place = (chance.Next(3) == 0 ? new Vector3(16, 1, -24) : new Vector3(-12, 1, -2)) + (new Vector3(chance.NextSingle(), 0, chance.NextSingle()) * 14);
        var placed = items.SelectMany(Standing).OfType<PlaceableGridObject>();
        var item = chance.GetItems(items, 1)[0];
        // The order of the arms matters. The house is swapped about once in a hundred acts. An
        // empty hand takes a new piece about half the time if one is spare, and otherwise lifts a
        // standing one. With a piece in hand, of twenty draws about six move it, four turn it,
        // seven place it, one removes it and two cancel. The button arms also take an empty hand
        // when nothing stands to be lifted.
        Action act = (Hand.SelectedObject, chance.Next(20)) switch
        {
            (_, 0) when chance.Next(5) == 0 => () => Hand.ReplaceHouse(Item(Spare("Lastgate cottage") > 0 ? "Lastgate cottage" : "Lastgate longhouse")),
            (null, < 10) when Spare(item) > 0 => () => Hand.CreateAndSelectObject(Item(item), place),
            (null, _) when placed.ToArray() is { Length: > 0 } all => () => Hand.PickUpAndSelectObject(chance.GetItems(all, 1)[0]),
            ({ } held, < 6) => () => Hand.MoveObject(held, place),
            (_, < 8) => Hand.Hud!.RotateLeft,
            (_, < 10) => Hand.Hud!.RotateRight,
            (_, < 17) => Hand.Hud!.Place,
            (_, < 18) => Hand.Hud!.Remove,
            _ => () => Hand.CancelObjectPlacement(Hand.IsPlacingFromUI),
        };
        act();
    }
}
