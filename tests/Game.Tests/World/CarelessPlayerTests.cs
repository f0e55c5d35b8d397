/*
 * Plays a rider who clicks twice, starts a talk with their back turned, clicks on a wild animal
 * from afar or drags from outside the picture. Each test performs the clumsy input, gives the game
 * time to respond, and then checks that the outcome is the one a careful player would get.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>Clicks that come too soon, too often or in the wrong place.</summary>
public class CarelessPlayerTests
{
    [Fact]
    public void A_double_click_gives_one_answer_and_leaves_no_time_to_begin_a_second_talk()
    {
        using var run = Begin();
        var maud = Villager("Maud");
        Rider.Controller.TeleportTo(maud.Transform.Position + new Vector3(0, 0, -1.5f));
        Rider.NPCS.TalkToNPC(maud, canWalk: true);
        run.StepUntil(() => Widget.FindPlace("Where, then?") is not null).Step(30);

        // The place is kept because the second tap must hit the same spot even if the answer has
        // gone by then. It comes 6 steps after the first, and one open window at the end shows
        // that it began nothing more.
        var answer = Widget.FindPlace("Where, then?")!.Value;
        run.Tap(answer).Step(6).Tap(answer).Step(360);

        Assert.NotNull(Widget.FindPlace("Thank you"));
        Assert.Equal(1, Screens.NumWindowsOpen);
    }

    /// <summary>Eadric has his hut behind the rider. So near to people a horse's head goes past them.</summary>
    [Theory]
    [InlineData("Wetfoot Meadow", "Maud", -1, 180, false, 0.98f)]
    [InlineData("The Withers", "Eadric", 1.3f, 0, true, 0.86f)]
    public void Whoever_begins_a_talk_backwards_turns_round(string area, string name, float ahead, float heading, bool rides, float least)
    {
        using var run = Begin(area);
        if (rides)
        {
            MountIfAllowed(run);
        }

        var (person, walker) = (Villager(name), rides ? OwnHorse.Transform : Rider.Transform);
        Rider.Controller.TeleportTo(person.Transform.Position + new Vector3(0, 0, ahead));
        walker.Rotation = Turn.Yaw(heading);
        var place = walker.Position;

        Assert.True(Rider.NPCS.TalkToNPC(person, canWalk: false));
        run.Step(rides ? 60 : 20);

        // The dot product is the cosine of the angle to the person: 0.98 allows about 11 degrees
        // on foot, 0.86 about 31 on horseback. The upper bound of 1.01 leaves room for rounding.
        Assert.InRange(Vector3.Dot(walker.Forward, VectorUtils.FlatDirection(walker.Position, person.Transform.Position)), least, 1.01f);
        Assert.Equal(place, walker.Position);
    }

    [Theory]
    [InlineData("Lull Cob", 1, true)]
    [InlineData("Hum Alpaca", 1, false)]
    [InlineData("Hedgepig", .2f, true)]
    public void A_click_on_a_wild_animal_leads_to_where_it_can_be_befriended_and_no_nearer(string breed, float height, bool isMounted)
    {
        using var run = Wilderness.Enter();
        var animal = Wilderness.Meet(breed, ahead: 24);
        if (isMounted)
        {
            MountIfAllowed(run);
        }

        run.Step(60).TapOn(animal.SceneObject, height).Step(600).TapOn(animal.SceneObject, height).Step(120);

        // The second click comes when the animal has long been reached. It must still be the
        // active one, with no failed attempt and no panic, which coming too near could cause.
        Assert.Equal((animal, 0, false), (Wilderness.Befriending.ActiveBefriendingAnimal, animal.Wild.CounterFails, animal.Wild.IsPanicking));
    }

    [Fact]
    public void The_bars_beside_the_picture_are_no_way_past_a_window()
    {
        using var run = Begin().Tap(LocalizationEnum.HUD_MENU).Step(30);
        var before = Rider.Transform.Position;

        // The drag starts at a height of -60, outside the picture, and ends inside it while the
        // menu is open.
        run.Drag(new Vector2(600, -60), new Vector2(600, 200), seconds: 1);

        Assert.Equal(before, Rider.Transform.Position);
    }
}
