/*
 * Follows the player's horses at home: which of them stand in the scene, where, and who is ridden,
 * through decorating, growing up, changing mounts and a quest. Horses are told apart by their
 * HorseEntry, which outlasts the object in the scene; Standing maps each entry to its position.
 * The tests often raise the decorating or foal event themselves and step the run twice, so that
 * the scene has answered before they look.
 */
namespace Bramblemane.Game.Tests;

public class MyStableTests
{
    [Fact]
    public void The_best_friends_stand_in_the_stable_and_return_to_their_places_after_decorating()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Stable at Lastgate" });
        run.WaitForArea();
        var herd = Core.Get<HorseManager>()!;
        var horses = Core.Get<UserManager>()!.LocalUser.Horses;
        for (var count = 0; count < 9; count++)
        {
            horses.Add(herd.GenerateHorseModel(herd.Breeds[0]), $"Horse {count}", isNew: false, AnimalSourceType.Befriended);
        }

        // One horse is sent away, so that the checks below can tell whether absent horses are left
        // out.
        horses.GoOnForage(horses.Befriended[^1], 60, default);
        Decorate(run, isDecorating: true);
        // During decorating only one horse is left in the scene.
        Assert.Single(Standing());

        Decorate(run, isDecorating: false);
        run.Step(60).Picture("stable");
        // A snapshot: Standing builds a new dictionary at each call, so these places stay as they
        // were for the comparison below.
        var places = Standing();
        Assert.Equal(8, places.Count);
        Assert.DoesNotContain(horses.Befriended[^1], places.Keys);

        Decorate(run, isDecorating: true);
        Decorate(run, isDecorating: false);
        // Looking up by the old key also fails if a horse has not come back at all.
        Assert.All(places, place => Assert.InRange(Vector3.Distance(place.Value, Standing()[place.Key]), 0, 1));

        var released = places.Keys.First(horse => !horses.IsActive(horse));
        horses.Remove(released);
        run.Step(2);
        Assert.DoesNotContain(released, Standing().Keys);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_decorates_from_the_saddle_is_seen_on_the_same_horse_afterwards(bool isMainHorse)
    {
        using var run = Home.Visit();
        var (herd, owner, rider) = (Meadow.Herd, Home.Owner, Home.Rider);
        owner.Horses.Add(herd.GenerateHorseModel(herd.Breeds[0]), "Another", isNew: false, AnimalSourceType.Befriended);
        // One round of decorating sets the horses out at home, the new one included, before one of
        // them is picked to ride.
        Decorate(run, isDecorating: true);
        Decorate(run, isDecorating: false);
        // Read from left to right: whether it is the player's own horse is compared with the flag,
        // so false picks the other one.
        var horse = SceneLoader.FindAll<Horse>().First(horse => horse == Meadow.OwnHorse == isMainHorse);
        // Collected before decorating, so the same parts are checked while hidden and after their
        // return. The length is checked too, because an empty list would pass both checks.
        var figure = rider.SceneObject.GetAllInChildren<SkinnedRenderer>().ToArray();
        rider.Horse.Dismount();
        rider.Horse.Mount(horse);
        run.Step(120).ReadOn().Decorate();
        Assert.Equal((true, false, false), (figure.Length > 0, figure.Any(part => part.IsActiveAndEnabled), horse.SceneObject.IsActive));

        run.Tap(LocalizationEnum.DECORATE_DONE).Step(90).Picture($"rider back {isMainHorse}");
        Assert.All(figure, part => Assert.True(part.IsActiveAndEnabled));
        // The mount must be the very same object, and two horses in all means that none was
        // doubled.
        Assert.Equal((horse, true, 2), (rider.Horse.MountedHorse, horse.SceneObject.IsActive, SceneLoader.FindAll<Horse>().Count()));

        // Taking the horse away from under the rider must leave the rider in the scene and on
        // foot.
        HorseFactoryManager.RemoveFromWorld(horse);
        run.Step(2);
        Assert.Equal((true, false), (rider.SceneObject.IsActive, rider.Horse.IsMounted));
    }

    [Fact]
    public void A_foal_is_not_ridden_before_it_has_its_grown_body()
    {
        using var run = Meadow.Begin("Stable at Lastgate");
        var (owner, parent) = (Meadow.Owner, Meadow.Owner.Horses.Active!);
        // Dated 20 minutes back so that the foal can be claimed at once. One horse serves as both
        // parents.
        var entry = owner.Horses.AddFoal(Meadow.NewHorse().Model, Core.Get<TimeManager>()!.UtcNow().AddMinutes(-20).Ticks, new HorseGenealogy(parent, parent));
        var isNamed = false;
        Meadow.Factory.ClaimFoal(() => isNamed = true);
        run.Step(40).TakeTheName().StepUntil(() => isNamed).Step(5);
        var foal = Assert.Single(HorseFactoryManager.FindInWorld(entry));

        // After 45 minutes the foal counts as adult but still has its foal body. Activating it
        // must neither open a window nor put the rider on its back.
        Meadow.PassMinutes(45);
        run.Step(5);
        Assert.Equal(HorseManager.DevelopmentState.Adult, Meadow.Herd.GetDevelopmentState(entry));
        foal.NPCAgent.Activate();
        run.Step(30);
        Assert.Equal((0, false), (Meadow.Screens.NumWindowsOpen, Meadow.Rider.Horse.IsMounted));

        Meadow.PassMinutes(20);
        run.Step(10);
        // After 20 minutes more the old object is gone, and exactly one new one, without the foal
        // body, stands for the same entry.
        Assert.Equal((false, false), (foal.IsAlive(), Assert.Single(HorseFactoryManager.FindInWorld(entry)).HorseData.HasFoalBody));
    }

    /// <summary>Whoever names it keeps looking at it.</summary>
    [Fact]
    public void A_foal_stays_where_it_stands_when_it_is_named_and_when_it_has_grown_up()
    {
        using var run = Meadow.Begin("Stable at Lastgate");
        var parent = Meadow.Owner.Horses.Active!;
        var entry = Meadow.Owner.Horses.AddFoal(
            Meadow.NewHorse().Model, Core.Get<TimeManager>()!.UtcNow().AddMinutes(-20).Ticks, new HorseGenealogy(parent, parent));
        Change(HorseManager.DevelopmentState.FoalUnclaimed);
        var born = Find();
        Meadow.Owner.Horses.ClaimFoal(entry, "Foal", Core.Get<TimeManager>()!.UtcNow().Ticks);
        Change(HorseManager.DevelopmentState.FoalClaimed);
        Assert.InRange(Vector3.Distance(born, Find()), 0, .5f);

        // The foal has to leave its birthplace first; otherwise a grown horse put back there would
        // look as if it had stayed in place.
        run.StepUntil(() => Vector3.Distance(born, Find()) > 2, 120, "the foal to walk about");
        var foal = Find();
        Meadow.PassMinutes(65);
        Change(HorseManager.DevelopmentState.Adult);
        Assert.InRange(Vector3.Distance(foal, Find()), 0, .5f);

        void Change(HorseManager.DevelopmentState state)
        {
            // Raised by hand, so the change comes at a known moment; the two steps give the scene
            // time to exchange the body.
            EventManager<Horse.FoalDevelopmentEvent>.Invoke(new(state, entry));
            run.Step(2);
        }

        // Looked up anew each time, since the object may have been exchanged. It also fails if the
        // entry has no body or more than one.
        Vector3 Find() => Assert.Single(HorseFactoryManager.FindInWorld(entry)).Transform.Position;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_foal_that_has_grown_up_keeps_its_rider(bool isMainHorse)
    {
        using var run = Home.Visit("Stable at Lastgate");
        Home.Owner.Horses.Add(Meadow.Herd.GenerateHorseModel(Meadow.Herd.Breeds[0]), "Another", isNew: false, AnimalSourceType.Befriended);
        run.Step(2);
        var horse = SceneLoader.FindAll<Horse>().Single(horse => horse == Meadow.OwnHorse == isMainHorse);
        Home.Rider.Horse.Mount(horse);
        // Tells the game that a horse with someone on its back has just grown up; the rider must
        // still sit on the same object afterwards.
        EventManager<Horse.FoalDevelopmentEvent>.Invoke(new(HorseManager.DevelopmentState.Adult, horse.HorseData.Data!.Entry!));
        run.Step(2);
        Assert.Equal((horse, 2), (Home.Rider.Horse.MountedHorse, Standing().Count));
    }

    [Theory]
    [InlineData("Lastgate")]
    [InlineData("Stable at Lastgate")]
    public void Whoever_changes_horses_at_home_still_has_both_there_and_rides_off_on_the_last_one(string area)
    {
        using var run = Home.Visit(area);
        var other = Home.Owner.Horses.Add(Meadow.Herd.GenerateHorseModel(Meadow.Herd.Breeds[0]), "Another", isNew: false, AnimalSourceType.Befriended);
        run.Step(30).Open(LocalizationEnum.MENU_HERD).Open("Another").Open(LocalizationEnum.HERD_RIDE).Step(5);
        // The change of mount must leave both horses in the scene, not replace one by the other.
        Assert.Equal((other, 2), (Home.Owner.Horses.Active, Standing().Count));

        var first = SceneLoader.FindAll<Horse>().Single(horse => horse != Meadow.OwnHorse);
        // The entry is kept because the journey leads to another area, where the horse is compared
        // by its entry and not by its object.
        var chosen = first.HorseData.Data!.Entry;
        // The long wait lets the rider get to the horse; the distance is checked before the
        // question is answered.
        run.TalkTo(first.SceneObject).Step(900);
        Assert.InRange(Vector3.Distance(first.Transform.Position, Home.Rider.Transform.Position), 0, 3);
        run.Tap(LocalizationEnum.APP_YES).StepUntil(() => Home.Rider.Horse.MountedHorse == first).Travel("Wetfoot Meadow");
        Assert.Equal(chosen, Home.Rider.Horse.MountedHorse!.HorseData.Data!.Entry);
    }

    [Fact]
    public void Whoever_comes_home_on_foot_can_whistle_for_the_horse()
    {
        using var run = Home.Visit("Stable at Lastgate");
        run.Step(60).Tap(LocalizationEnum.HUD_WHISTLE).StepUntil(() => Meadow.OwnHorse.FSM.CurrentState == HorseFSM.AIStates.Tame);
    }

    [Fact]
    public void The_horse_that_could_not_pass_a_gate_at_home_stays_there()
    {
        using var run = Home.Visit();
        var alpaca = Meadow.Own(Meadow.NewHorse(breed: "Hum Alpaca")).Entry;
        var thorns = Assets.Get<Template>("Thorn gate").Instantiate(Meadow.Beside(0, 6), Quaternion.Identity);
        Meadow.MountIfAllowed(run);
        thorns.Require<Challenge>().TryToActivateChallenge();
        run.Step(30).Tap(LocalizationEnum.APP_YES).Step(5);
        // Saying yes at the thorns puts the rider on the alpaca, and a count of two shows that the
        // horse left behind is still there.
        Assert.Equal((alpaca, 2), (Home.Rider.Horse.MountedHorse!.HorseData.Data!.Entry, Standing().Count));
    }

    [Fact]
    public void Hither_gets_up_from_the_straw_and_stands_there_once()
    {
        using var run = Errands.Play("Stable at Lastgate");
        var morning = Errands.Quest("An Ordinary Morning");
        Errands.SkipWhatComesBefore(morning);
        // Set before the quest starts, so that its flow graphs are created and its scene can play.
        Errands.Level<Quest2Manager>().DiscardCreatingFlowGraphs = false;
        Errands.Quests.StartQuest(morning);
        Errands.Quests.FinishTask(morning, morning.Tasks[0], force: true);
        run.Step(60).ReadOn();
        // The dozing figure is not counted as a horse, so one stands now and two once she has got
        // up. A third would mean that she was there twice.
        Assert.Equal((true, 1), (Dozes(), Standing().Count));

        run.JumpTo("at the straw corner", aside: 0).Step(120).Picture("Hither in the straw").ReadOn().Step(60).Picture("Hither gets up");
        Assert.Equal((false, 2), (Dozes(), Standing().Count));

        static bool Dozes() => Verbs.Find("before she gets up")!.Transform.Find("Hither")!.SceneObject.IsActive;
    }

    /// <summary>
    /// Building the dictionary fails if two horses share an entry, so each use also checks that no
    /// horse is doubled.
    /// </summary>
    private static Dictionary<HorseEntry, Vector3> Standing() =>
        SceneLoader.FindAll<Horse>().ToDictionary(horse => horse.HorseData.Data!.Entry!, horse => horse.Transform.Position);

    /// <summary>
    /// Raises the event directly, without the button and the rider's part in it; the tests that
    /// need those call the step of the same name on the run.
    /// </summary>
    private static void Decorate(GameRun run, bool isDecorating)
    {
        EventManager<Homestead.ToggleDecorate>.Invoke(new(isDecorating));
        run.Step(2);
    }
}
