/*
 * Tests what the player can do with things at home besides arranging them: clearing debris,
 * switching lamps, resting on furniture, riding among the pieces and opening the orchard. Most
 * tests put a piece down or look one up, send the rider to it with TalkTo, and wait a set number
 * of steps before they look at the result. Those waits cover walking and animation, so a check
 * moved ahead of them would see the old state.
 */
using static Bramblemane.Game.Tests.Home;

namespace Bramblemane.Game.Tests;

public class LivingAtHomeTests
{
    [Fact]
    public void Debris_takes_a_tap_for_each_stage_once_clearing_is_allowed()
    {
        using var run = Visit().ReadOn();
        // Kept as an object, since after the last tap it can no longer be found by name among the
        // standing pieces.
        var cart = Standing("Collapsed cart").Single().SceneObject;
        var (flags, mayClear) = (Core.Get<StorageParametersManager>()!, Assets.Get<StorageParameterBool>("May clear debris"));
        flags.SetValue(mayClear, false);
        // Talking to the cart while clearing is forbidden must not count as a stage: the loop
        // below still needs its full three taps.
        run.TalkTo(cart).LetGlide().Picture("cart 0");
        flags.SetValue(mayClear, true);
        for (var tap = 1; tap <= 3; tap++)
        {
            // Checked before each tap, so the first two must leave the cart standing and only the
            // third may remove it.
            Assert.Single(Standing("Collapsed cart"));
            run.TalkTo(cart).Step(15).Picture($"cart {tap}").Step(60);
        }

        Assert.Equal((false, 0), (cart.IsAlive(), Owner.Homestead.GetNumbersOfItemPlaced(Item("Collapsed cart"))));
        foreach (var debris in (string[])["Nettle patch", "Fallen branch"])
        {
            var before = Standing(debris).Count();
            run.TalkTo(debris).Step(60);
            Assert.Equal(before - 1, Standing(debris).Count());
        }
    }

    [Theory]
    [InlineData(Yard, "Lamp post,Flower tub,Garden parasol,Gate lamp,Tool chest")]
    [InlineData(Kitchen, "Iron stove,Lantern,Night light,Candle jar,Copper lantern")]
    public void What_can_be_switched_is_switched_once_by_two_quick_taps(string area, string items)
    {
        using var run = Visit(area);
        var place = Rider.Transform.Position + new Vector3(-4, 0, -3);
        foreach (var item in items.Split(','))
        {
            // The place moves on within the call, so the five items stand at -2.5, -1, 0.5, 2 and
            // 3.5 in x from the rider.
            var switched = Put(item, place += new Vector3(1.5f, 0, 0)).Get<NPCSwitchedInteraction>()!;
            run.ReadOn().TalkTo(switched.SceneObject).Step(15);
            // The second tap comes 15 steps after the first and without walking. If both counted,
            // the item would be off again at the check.
            Rider.NPCS.TalkToNPC(switched.SceneObject, canWalk: false);
            run.LetGlide();
            Assert.True(switched.IsOn, item);
        }

        run.Picture($"{area} switched on");
        run.StepUntil(NightFalls).Step(90).Picture($"{area} by night");

        // Each time it is asked, it moves the clock on by two minutes, so waiting for it is what
        // brings the night.
        static bool NightFalls()
        {
            var time = Core.Get<TimeManager>()!;
            time.Setup(time.UtcNow().AddMinutes(2));
            return Daylight.Current.Night > 0.99f;
        }
    }

    [Theory]
    [InlineData(Yard, "Wooden bench", -2)]
    [InlineData(Kitchen, "Hand loom", 2)]
    public void A_pose_lasts_until_the_player_clicks_steers_or_decorates(string area, string item, float aside)
    {
        using var run = Visit(area);
        var piece = Put(item, Rider.Transform.Position + new Vector3(aside, 0, -2));
        // Three ways to end the pose: a tap elsewhere, steering, and decorating. Decorating comes
        // last because it leaves the mode open, and it is closed only after the loop.
        foreach (var getUp in (Action[])[() => run.Tap(new Vector2(400, 150)), () => Rider.Controller.WalkDirection(Vector3.UnitZ), () => run.Decorate()])
        {
            run.ReadOn().TalkTo(piece.SceneObject).Step(120).Picture(item);
            Assert.True(Rider.Animator.IsInLooping);
            Assert.Equal(piece.Get<NPCPlaceableInteraction>()!.InteractionPosition, Rider.Transform.Position);

            getUp();
            run.Step(90);
            Assert.False(Rider.Animator.IsInLooping);
        }

        // A walk at the end shows that the rider can still move after the poses.
        run.Tap(LocalizationEnum.DECORATE_DONE).LetGlide().GoTo(area == Yard ? "pump" : "door", near: 1.5f);
    }

    [Fact]
    public void The_hen_keeps_to_her_kitchen_while_another_companion_walks_along()
    {
        using var run = Visit(Kitchen);
        var companions = Core.Get<CompanionManager>()!;
        Assert.Null(Verbs.Find("hen"));
        // While the hen is the active companion there is no second one at home; with the hedgepig
        // along, she is found in the kitchen.
        foreach (var (breed, isAtHome) in ((string, bool)[])[("Kitchen hen", false), ("Hedgepig", true)])
        {
            companions.SetActive(companions.AddCompanion(Assets.Get<CompanionBreed>(breed), "", AnimalSourceType.Given));
            GameLevel.Instance!.Get<CompanionFactoryManager>()!.SpawnActiveCompanion();
            run.LetGlide().Picture($"kitchen with {breed}");
            Assert.Equal(isAtHome, Verbs.Find("hen") is not null);
        }
    }

    [Fact]
    public void A_rider_goes_around_a_fence_over_a_stone_and_bows_under_the_arch()
    {
        using var run = Visit();
        var arch = Put("Finish arch", new Vector3(0, 1, -5));
        var fence = Put("Woven fence", new Vector3(-2, 1, -9));
        var stone = Put("Stepping stone", new Vector3(2, 1, -9));
        // The fence must take its ground out of the walkable area, while the stone must leave it
        // open.
        Assert.Equal((false, true), (IsWalkable(fence), IsWalkable(stone)));

        run.ReadOn().TalkTo(GameLevel.Instance!.ActiveHorse!.SceneObject);
        Rider.Horse.Mount(GameLevel.Instance.ActiveHorse!);
        run.Step(120).GoTo(stone.SceneObject, near: 1);
        Rider.NPCS.TalkToNPC(arch.SceneObject, canWalk: true);
        // Waits for the bow to begin and then to end, so that the ride to the pump does not start
        // in the middle of it.
        run.StepUntil(() => Rider.Animator.IsInOneShot).Step(60).Picture("bow").StepUntil(() => !Rider.Animator.IsInOneShot).GoTo("pump");
        run.Decorate().Picture("decorating from the saddle").Tap(LocalizationEnum.DECORATE_DONE).LetGlide().GoTo(arch.SceneObject);

        static bool IsWalkable(GridObject piece) => Navigation.TryFindNearest(piece.Transform.Position, 0.2f, out _, radius: 0.3f);
    }

    [Fact]
    public void The_orchard_opens_at_the_fifth_level_and_stays_open_past_the_stable_door()
    {
        using var run = Visit().ReadOn();
        var middle = new Vector3(30, 1, -26);
        run.TalkTo("chain").LetGlide().Picture("orchard shut").ReadOn();
        Assert.False(Navigation.CanReach(Rider.Transform.Position, middle));
        // While the orchard is shut, the decorating button is missing at the chain, too.
        Assert.Null(Widget.FindPlace(new LocalizationKey(LocalizationEnum.HUD_DECORATE).Text));

        Owner.Harmonies.SetLevel(Assets.Get<Harmony>("Hooves"), 5);
        // Windows that come with the new level are cleared first, as they would stand in the way
        // of the taps. The chain must be dealt with before the latch.
        run.WaveWindowsAway().TalkTo("chain").ReadOn().TalkTo("latch").Step(90).Picture("orchard open").Do(Verbs.GoTo(() => middle));
        run.Decorate().Picture("orchard").Tap(LocalizationEnum.DECORATE_DONE).LetGlide();
        // Decorating started in the middle of the orchard selects the orchard's grid, not the
        // yard's.
        Assert.Equal("Orchard", Ground.SelectedGrid!.GridData.Name);

        run.TalkTo("stable door").WaitForArea("Stable at Lastgate").TalkTo("gate to the yard").WaitForArea(Yard).LetGlide().Picture("from the stable");
        // The yard has been loaded anew on the way back from the stable, so the open orchard must
        // have been remembered.
        Assert.True(Navigation.CanReach(Rider.Transform.Position, middle));
    }
}
