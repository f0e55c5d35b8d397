/*
 * Covers horses in the world: looks and inheritance, the states of a tame horse, whistling,
 * riding, noise, skills and the change of the main horse. Most tests begin in the meadow, place
 * horses through the factory, give an order and step until the state machine has answered. Some
 * results are there at once and others need a step, and the tests rely on that difference. The
 * main horse is kept both as an entry of the owner and as an object in the level, and a change
 * must reach both.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class HorseTests
{
    /// <summary>
    /// The rows show how copies count. One copy of the first gene gives chestnut and one of the
    /// fourth a long mane, while blue eyes need the third gene on both strands. Two copies of the
    /// second give dun, and with one copy of the first added, bay with socks. Genes missing from a
    /// short strand look like zeros.
    /// </summary>
    private static readonly (string Strand1, string Strand2, string Look)[] Looks =
    [
        ("00000", "00000", "Bay body, Brown horse eyes, Short horse mane, Slim horse tail"),
        ("10000", "00000", "Chestnut body, Brown horse eyes, Short horse mane, Slim horse tail"),
        ("01100", "00100", "Bay body, Blue horse eyes, Short horse mane, Slim horse tail"),
        ("01011", "01001", "Dun body, Brown horse eyes, Long horse mane, Full horse tail"),
        ("11", "01", "Bay with socks body, Brown horse eyes, Short horse mane, Slim horse tail"),
    ];

    [Fact]
    public void A_horse_looks_as_its_genes_say()
    {
        using var run = Begin();
        var horses = Looks.Select(look => Factory.CreateTameHorse(NewHorse(look.Strand1, look.Strand2), Vector3.Zero, Quaternion.Identity)).ToList();
        run.Step();
        Assert.Equal(Looks.Select(look => look.Look), horses.Select(DescribeLook));
    }

    [Fact]
    public void A_foal_has_a_whole_strand_from_each_parent_and_can_always_leave()
    {
        using var run = Begin();
        // All four strands differ, so each foal shows which one it got from either parent. A mixed
        // strand would add a fifth pair to the list.
        HorseDataInstance[] parents = [Own(NewHorse("00000", "11111", "Lastgate Cob")), Own(NewHorse("01010", "10101", "Gate Filly"))];
        // With four equally likely pairs, sixty foals make it all but certain that each is seen.
        var foals = Enumerable.Range(0, 60).Select(_ => Factory.BreedTameHorses(parents[0], parents[1]).HorseModel).ToArray();
        Assert.Equal(
            ["00000 01010", "00000 10101", "11111 01010", "11111 10101"],
            foals.Select(foal => $"{foal.HorseDNAPair.DNA1} {foal.HorseDNAPair.DNA2}").Distinct().Order());
        // Foals of these parents get other breeds than the parents have.
        Assert.Equal(["Lull Cob", "Withers Grey"], foals.Select(foal => Herd.GetBreedBy(foal.BreedId)!.Name).Distinct().Order());
    }

    [Fact]
    public void A_tame_horse_grazes_wanders_and_comes_when_whistled_for()
    {
        using var run = Begin();
        var player = GameLevel.Instance!.Player!;
        var horse = Factory.CreateTameHorse(NewHorse("00000", "00000"), player.Transform.Position + new Vector3(14, 0, 0), Quaternion.Identity);
        // A state that is set on a new horse takes effect with the steps that follow; until then
        // the state is None. A whistle, further down, changes the state at once.
        horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        Assert.Equal(HorseFSM.AIStates.None, horse.FSM.CurrentState);
        run.Step(2);
        Assert.Equal(HorseFSM.AIStates.TameGracing, horse.FSM.CurrentState);
        Assert.Equal(1, horse.Anims.LoopingAction);
        run.StepUntil(() => horse.FSM.CurrentState == HorseFSM.AIStates.TameWalking, mostSeconds: 13);

        horse.WhistleFor(player);
        Assert.Equal(HorseFSM.AIStates.TameWhistle, horse.FSM.CurrentState);
        run.StepUntil(() => horse.FSM.CurrentState == HorseFSM.AIStates.Tame, mostSeconds: 10, "the horse at the player's side");
        Assert.InRange(Vector3.Distance(player.Transform.Position, horse.Transform.Position), 1, 3);
    }

    [Fact]
    public void The_player_rides_a_horse_and_gets_off_on_the_side_of_getting_on()
    {
        using var run = Begin();
        var player = GameLevel.Instance!.Player!;
        var horse = GameLevel.Instance.ActiveHorse!;
        // The side is noted before mounting, because afterwards rider and horse share one position
        // and it can't be told any more.
        var isOnRight = horse.Transform.ToLocal(player.Transform.Position).X > 0;
        horse.DisableMounting();
        Assert.False(horse.NPCAgent.CanActivate);
        horse.EnableMounting();
        horse.NPCAgent.Activate();
        Assert.Same(horse, player.Horse.MountedHorse);

        var (start, ahead) = (horse.Transform.Position, horse.Transform.Forward);
        // The direction is given anew before each step, and to the player's controller: while
        // mounted, that is what moves the horse.
        for (var step = 0; step < 120; step++)
        {
            player.Controller.WalkDirection(ahead);
            run.Step();
        }

        Assert.True(Vector3.Distance(start, horse.Transform.Position) > 3);
        // Exactly equal, not just close: a mounted rider is kept on the horse's own position.
        Assert.Equal(horse.Transform.Position, player.Transform.Position);
        player.Horse.Dismount();
        run.Step(30);
        Assert.False(player.Horse.IsMounted);
        Assert.Equal(isOnRight, horse.Transform.ToLocal(player.Transform.Position).X > 0);
    }

    /// <summary>
    /// One whistle for three horses: the near one walks from where it is, the far one is first
    /// moved closer but out of view, and the wild one pays no heed.
    /// </summary>
    [Fact]
    public void A_whistle_fetches_a_far_horse_from_just_out_of_sight_and_a_second_one_stops_a_near_horse()
    {
        using var run = Begin();
        var horse = Place(NewHorse(), 0, 14);
        var far = Place(NewHorse(), -45, 0);
        var wild = Factory.CreateWildHorse(NewHorse(), Beside(6, 6), Quaternion.Identity, HorseFSM.AIStates.Tame);
        run.Step(2);
        var (nearWas, farWas) = (horse.Transform.Position, far.Transform.Position);
        Array.ForEach([horse, far, wild], whistled => whistled.WhistleFor(Rider));
        Assert.Equal(HorseFSM.AIStates.Tame, wild.FSM.CurrentState);
        Assert.Equal(nearWas, horse.Transform.Position);
        Assert.True(Vector3.Distance(farWas, far.Transform.Position) > 10);
        // In view means X and Y between 0 and 1 and Z above 0, so a place behind the camera also
        // counts as out of sight.
        Assert.False(Camera.Main!.WorldToViewport(far.Transform.Position) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 });

        run.StepUntil(() => Vector3.Distance(horse.Transform.Position, Rider.Transform.Position) < 9.5f);
        // The second whistle comes while the horse is still on its way, and so stops it. It must
        // stay more than 4 away instead of coming to the rider's side.
        horse.WhistleFor(Rider);
        run.StepUntil(() => horse.Anims.IsInOneShot, mostSeconds: 2);
        Assert.Equal((HorseFSM.AIStates.TameWhistleClose, true), (horse.FSM.CurrentState, horse.Mover.IsStandingStill));
        run.StepUntil(() => horse.FSM.CurrentState == HorseFSM.AIStates.Tame, mostSeconds: 5);
        Assert.True(Vector3.Distance(horse.Transform.Position, Rider.Transform.Position) > 4);

        // It stands again, so this is a first whistle, however near it is.
        horse.WhistleFor(Rider);
        Assert.Equal(HorseFSM.AIStates.TameWhistle, horse.FSM.CurrentState);
    }

    [Theory]
    [InlineData("Wetfoot Meadow")]
    [InlineData("Mutterwood")]
    public void A_whistle_never_sends_a_horse_further_off(string area)
    {
        using var run = Begin(area);
        // The fixed seed makes the hundred pairs of places the same in each run, so a failure can
        // be repeated.
        var (land, random, home) = (Terrain.Current!, new Random(GameRun.FirstSeed), Rider.Transform.Position);
        var (whistles, fetched, sentOff) = (0, 0, new List<string>());
        while (whistles < 100)
        {
            var places = Enumerable.Range(0, 2).Select(_ => land.Area.Min + (new Vector2(random.NextSingle(), random.NextSingle()) * land.Landscape!.Size)).Select(SightsTests.OnGround).ToArray();
            // Takes pairs at least 31 apart, both on walkable ground that can be reached from the
            // start. Rejected pairs are not counted, so the loop runs until a hundred whistles
            // have been given.
            if (Vector3.Distance(places[0], places[1]) < 31 || !places.All(place => Navigation.TryFindNearest(place, 1, out var _, radius: 0.7f) && Navigation.CanReach(home, place)))
            {
                continue;
            }

            Rider.Controller.TeleportTo(places[0]);
            Rider.Transform.Rotation = Turn.Yaw(random.Next(360));
            // The camera must not carry over its view from the last place, since where the horse
            // may appear depends on what is in sight.
            GameLevel.Instance!.Get<CameraManager>()!.PlayerVirtualCamera!.ForgetPrevious();
            OwnHorse.Mover.TeleportTo(places[1], out _);
            // Ends the answer to the last whistle; otherwise the next could count as a second one
            // and stop the horse.
            OwnHorse.SetTame();
            run.Step(3);
            var before = Vector3.Distance(OwnHorse.Transform.Position, Rider.Transform.Position);
            OwnHorse.WhistleFor(Rider);
            // Measured without a step in between, so any difference is the jump made by the
            // whistle itself, not walking. An equal distance is fine: that horse comes on foot.
            var after = Vector3.Distance(OwnHorse.Transform.Position, Rider.Transform.Position);
            whistles++;
            fetched += after < before ? 1 : 0;
            if (after > before)
            {
                sentOff.Add($"{before:0} to {after:0} m");
            }
        }

        Assert.Empty(sentOff);
        Assert.True(fetched > whistles / 2, $"Only {fetched} of {whistles} came nearer at once.");
    }

    /// <summary>
    /// Running makes twice as many steps in the same time: 8 in 120 steps of the run against 4 when
    /// walking.
    /// </summary>
    [Theory]
    [InlineData(MoverSpeedType.Walking, NoiseType.HorseWalkStep, 4)]
    [InlineData(MoverSpeedType.Running, NoiseType.HorseRunStep, 8)]
    public void A_horse_is_heard_and_gives_way_only_while_it_moves(MoverSpeedType pace, NoiseType noise, int inTwoSeconds)
    {
        using var run = Begin();
        var horse = GameLevel.Instance!.ActiveHorse!;
        var agent = horse.Get<NavigationAgent>()!;
        var heard = new List<NoiseType>();
        using var listener = new Listener<World.NoiseEvent>(Hear);
        horse.Mover.SpeedType = pace;
        horse.Mover.WalkToPosition(Beside(0, 25), out _);
        run.Step(120);
        Assert.Equal(Enumerable.Repeat(noise, inTwoSeconds), heard);
        Assert.Equal(90, agent.AvoidancePriority);

        horse.Mover.Stop();
        // Noises made while slowing down are cleared after the halt, so that the count of 0 is
        // about standing alone.
        run.StepUntil(() => horse.Mover.IsStandingStill);
        heard.Clear();
        run.Step(60);
        Assert.Equal((0, 5), (heard.Count, agent.AvoidancePriority));

        void Hear(World.NoiseEvent raised)
        {
            // Others can raise noises too, so only those of this horse are kept.
            if (raised.Invoker == horse.SceneObject)
            {
                heard.Add(raised.Type);
            }
        }
    }

    [Fact]
    public void A_given_horse_learns_one_skill_a_level_also_while_it_stands_in_the_world()
    {
        using var run = Begin();
        var (given, befriended) = (GameLevel.Instance!.ActiveHorse!, Own(NewHorse()).Entry!);
        var hen = Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Kitchen hen"), "", AnimalSourceType.Bought);
        // Select is lazy: the levels are set one after another while the first assertion reads the
        // list, and each builds on those before. Hooves at 7 gives the horse Long Leap and at 8
        // Thorntongue; Whiskers at 1 gives the hen Keen Nose. Wool changes neither.
        var learned = new[] { ("Wool", 8), ("Hooves", 2), ("Hooves", 7), ("Hooves", 8), ("Whiskers", 1) }.Select(reached =>
        {
            Owner.Harmonies.SetLevel(Assets.Get<Harmony>(reached.Item1), reached.Item2);
            return $"{given.HorseData.Data!.Skill.Name}/{Core.Get<CompanionManager>()!.GenerateDataInstance(hen).Skill.Name}";
        });

        Assert.Equal(["No skill/No skill", "No skill/No skill", "Long Leap/No skill", "Thorntongue/No skill", "Thorntongue/Keen Nose"], learned);
        // Has to follow the assertion above, which is what sets the levels. Even then a befriended
        // horse has no skill of this kind.
        Assert.Equal("No skill", Herd.GenerateHorseDataInstance(befriended).Skill.Name);
    }

    [Fact]
    public void A_new_main_horse_takes_the_place_of_the_one_under_the_rider()
    {
        using var run = Begin();
        var old = GameLevel.Instance!.ActiveHorse!;
        Rider.Horse.Mount(old);
        var alpaca = Own(NewHorse(breed: "Hum Alpaca")).Entry!;
        // The alpaca is already chosen by the first call, so SetActive has nothing left to change
        // and returns false. The two must be called in this order.
        Assert.Equal((true, false), (Herd.TrySelectRandom(Assets.Get<HorseBreed>("Hum Alpaca")), Herd.SetActive(alpaca)));
        var brought = Factory.SpawnActiveHorse();
        run.Step(2);

        Assert.Same(brought, GameLevel.Instance.ActiveHorse);
        Assert.Same(alpaca, brought!.HorseData.Data!.Entry);
        // The old horse is removed from under the rider, who must be set down and not vanish with
        // it.
        Assert.Equal((false, false, true), (old.IsAlive(), Rider.Horse.IsMounted, Rider.IsAlive()));
    }

    /// <summary>
    /// Activating another horse while mounted opens a question first. After a no the rider stays on
    /// the first horse; after a yes the mount, the level's main horse and the owner's active entry
    /// change together.
    /// </summary>
    [Fact]
    public void In_the_stable_another_horse_is_mounted_only_as_the_new_main_one()
    {
        using var run = Begin("Stable at Lastgate");
        var first = GameLevel.Instance!.ActiveHorse!;
        var other = Place(Own(NewHorse(breed: "Nightjar")), -2, 0);
        first.NPCAgent.Activate();
        other.NPCAgent.Activate();
        run.Step(30);
        Assert.Contains(SceneLoader.FindAll<Label>(), label => label.Text == "Do you want to set Nightjar as your main?");
        run.Tap(LocalizationEnum.APP_NO);
        Assert.Same(first, Rider.Horse.MountedHorse);

        other.NPCAgent.Activate();
        run.Step(30).Tap(LocalizationEnum.APP_YES);
        Assert.Equal((other, other, "Nightjar"), (Rider.Horse.MountedHorse, GameLevel.Instance.ActiveHorse, Owner.Horses.Active!.Name));
    }
}
