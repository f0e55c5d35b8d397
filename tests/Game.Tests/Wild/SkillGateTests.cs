/*
 * Checks the skill gates, where a horse or a companion with the right skill passes an obstacle and
 * brings the player a parcel. Prepare deals a parcel to the one gate of a type, Approach walks the
 * player up to it, TapGate taps it on the screen, and Parcel and Fetch find and collect what comes
 * out. TapGate needs the gate in view, so the player must have come up to it beforehand. Other
 * tests break off a visit, change companions or let time pass, and then check that gate, player
 * and animals can go on.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class SkillGateTests
{
    [Theory]
    [InlineData(SkillGateType.FarJump, "Tidings Pony", "Far side parcel", "SkillFarJump OnFinished")]
    [InlineData(SkillGateType.ThornBush, "Nightjar", "Thicket parcel", "SkillThornBush OnEaten")]
    [InlineData(SkillGateType.Climbing, "Red squirrel", "Treetop parcel", "SkillChallengeClimbing OnTopOfClimbGaveReward")]
    [InlineData(SkillGateType.Tracking, "Hedgepig", "Buried tin", "SkillChallengeTracking OnFinish")]
    public void A_gate_waits_for_an_animal_with_its_skill_offers_that_and_gives_its_parcel(SkillGateType type, string breed, string parcel, string node)
    {
        using var run = Begin();
        // Listens from the start for three events that must have been heard by the end: the finish
        // of this kind of gate, the entry without a fitting animal, and the activation.
        using var ears = new Ears(
            $"{node}; PlayerInSkillGateToggle OnEnterSkillGate, Validation: WhenPlayerCanNotPass; PlayerActivatedSkillGate OnActivatedSkillGate");
        var gate = Prepare(type, parcel);
        var (activations, taken, coins) = (0, "", Owner.Currency.Soft);
        using var activated = new Listener<Player.PlayerActivatedSkillGateEvent>(_ => activations++);
        using var pickedUp = new Listener<Player.PickedUpItemEvent>(found => taken += found.Item.Name);
        // First comes a companion without the skill: the tap must neither activate the gate nor
        // open a window.
        PetTests.Bring("Mill cat");
        Approach(run, gate).Picture($"{type} 1 without");
        Assert.False(gate.CanActivateChallenge);
        TapGate(run, gate).Step(30);
        Assert.Equal((0, 0), (activations, Screens.NumWindowsOpen));

        // Horse gates get a horse and the others a companion. The horse is only owned, not ridden,
        // which is why the gate asks before it switches. The cast gives both branches a common
        // type.
        _ = gate is HorseChallenge ? (object)Own(NewHorse(breed: breed)) : PetTests.Own(breed);
        TapGate(Approach(run, gate).Picture($"{type} 2 with"), gate);
        if (gate is HorseChallenge)
        {
            run.Step(30).Picture($"{type} 3 question").Tap(LocalizationEnum.APP_YES);
        }

        // The leap is pictured after 45 steps and the slower passings after 130, while they are
        // still going on.
        run.StepUntil(() => activations == 1).Step(type == SkillGateType.FarJump ? 45 : 130).Picture($"{type} 4 passing");
        run.StepUntil(() => Parcel(gate) is not null).Step(100).Picture($"{type} 5 parcel");
        Fetch(Parcel(gate));
        run.StepUntil(() => taken.Contains(parcel, StringComparison.Ordinal));
        // Compared with the money held at the start, so the parcel must have been opened and not
        // only picked up.
        Assert.True(Owner.Currency.Soft > coins, $"There is no money in the {parcel}.");
        // A companion's gate is locked once it has given its parcel; a horse's gate is not.
        Assert.Equal(gate is PetChallenge, gate.Locked);
        Assert.Empty(ears.Unheard);
        // The visit has ended only when the companion follows again and the horse is free of the
        // gate.
        run.StepUntil(() => GameLevel.Instance!.ActiveCompanion!.IsFollowingOwner && !Rider.Horse.UsingSkillGate);
    }

    [Theory]
    [InlineData("Wetfoot Meadow", 4)]
    [InlineData("Mutterwood", 5)]
    [InlineData("Low Tidings", 3)]
    [InlineData("The Withers", 5)]
    [InlineData("Upper Hum", 3)]
    [InlineData("The Ear", 2)]
    public void Every_gate_of_a_place_can_be_come_up_to_passed_and_left_with_its_parcel(string area, int count)
    {
        using var run = Begin(area);
        Herd.SetActive(Own(NewHorse(breed: "Nightjar")).Entry!);
        var (home, taken) = (Rider.Transform.Position, 0);
        // Where a horse already stands in the area, the rider gets off and the active horse is
        // spawned anew, so that the Nightjar takes its place.
        if (GameLevel.Instance!.ActiveHorse is not null)
        {
            Rider.Horse.Dismount();
            Factory.SpawnActiveHorse();
        }

        using var pickedUp = new Listener<Player.PickedUpItemEvent>(found => taken += found.Item.Name == "Buried tin" ? 1 : 0);
        // Inactive gates are searched too, and only those at the root of the scene count.
        var gates = SceneLoader.FindAll<Challenge>(inactiveToo: true).Where(gate => gate.Transform.Parent is null).ToArray();
        Assert.Equal(count, gates.Length);
        foreach (var gate in gates)
        {
            var (name, before) = ($"{area}, {gate.SceneObject.Name}", taken);
            gate.Guard(Assets.Get<AssetDBEntryAsset>("Buried tin"), () => { });
            // The squirrel serves the climbing gates and the hedgepig goes along to the rest; the
            // Nightjar is there for the horse gates.
            PetTests.Bring(gate is ClimbingChallenge ? "Red squirrel" : "Hedgepig");
            MountIfAllowed(run).Step(2);
            // Has to be asked before the gate is tapped, because eating the thorns opens the way
            // to the prize.
            Assert.False(gate is ThornChallenge && Navigation.CanReach(home, gate.Transform.Find("prize lands")!.Position), $"One can walk round {name}.");
            // Each mark of a trail needs walkable ground within 1.5. A gate without a trail has an
            // empty list and passes.
            Assert.DoesNotContain(
                gate.Transform.Find("trail")?.Children ?? [],
                mark => !Navigation.TryFindNearest(SightsTests.OnGround(new Vector2(mark.Position.X, mark.Position.Z)), 1.5f, out _));

            Approach(run, gate).Picture($"{name} 1");
            Assert.True(Navigation.CanReach(Rider.Transform.Position, home), $"Nobody comes to {name}.");
            TapGate(run, gate).StepUntil(() => Parcel(gate) is not null, what: $"the parcel of {name}").Step(100).Picture($"{name} 2");
            Fetch(Parcel(gate));
            run.StepUntil(() => taken > before, what: $"taking the parcel of {name}");
            // Asked from where the rider stands after taking the parcel, with a radius of 0.7, so
            // that nobody is left stranded behind a gate.
            Assert.True(Navigation.CanReach(Rider.Transform.Position, home, radius: 0.7f), $"No way leads back from {name}.");
        }
    }

    [Fact]
    public void Thorns_do_not_grow_back_while_they_would_shut_the_rider_in()
    {
        using var run = Begin();
        var gate = Prepare(SkillGateType.ThornBush, "Thicket parcel", "Nightjar");
        TapGate(Approach(run, gate), gate).StepUntil(() => Owner.Spawns.ThornBushSpawners.Any()).Step(60);
        // Approach comes from the side of negative Z, so 8 lies beyond the thorns, where they must
        // stay away, and -8 lies on the near side, where they may return.
        foreach (var (metresBehind, growsBack) in ((float, bool)[])[(8, false), (-8, true)])
        {
            Rider.Controller.TeleportTo(gate.Transform.ToWorld(new Vector3(0, 0, metresBehind)));
            // Two hours pass in four parts with steps after each, so the gate gets several chances
            // to let the bush grow while the rider is still there.
            for (var quarter = 0; quarter < 4; quarter++)
            {
                PassMinutes(30);
                run.Step(70);
            }

            Assert.Equal(growsBack, gate.Transform.Find("bush")!.SceneObject.IsActive);
        }
    }

    [Fact]
    public void Nobody_is_switched_to_who_is_refused_or_away_foraging()
    {
        using var run = Begin();
        var gate = Prepare(SkillGateType.FarJump, "Far side parcel");
        // The leaper is owned but not active, so passing this gate needs a switch, which the
        // player can refuse.
        var (ridden, leaper) = (OwnHorse, Own(NewHorse(breed: "Tidings Pony")).Entry!);
        TapGate(Approach(run, gate), gate).Tap(LocalizationEnum.APP_NO).Step(60);
        Assert.Equal((ridden, 0), (Rider.Horse.MountedHorse, Screens.NumWindowsOpen));

        // The leaper is now away: saying yes leaves a single menu window open and starts no leap.
        Owner.Horses.GoOnForage(leaper, 60, default);
        TapGate(Approach(run, gate), gate).Step(30).Picture("foraging").Tap(LocalizationEnum.APP_YES).Step(60);
        Assert.Single(SceneLoader.FindAll<GameMenuWindow>());

        // One minute more than the 60 given to the forage, so that the leaper is back and the same
        // yes succeeds.
        PassMinutes(61);
        run.Press(Key.Escape).Tap(LocalizationEnum.APP_YES).StepUntil(() => Rider.Horse.UsingSkillGate);
        Assert.Equal(leaper, Owner.Horses.Active);
    }

    [Fact]
    public void A_tap_saves_the_thorns_and_a_finished_meal_is_remembered_and_ends_the_visit()
    {
        using var run = Begin();
        var gate = Prepare(SkillGateType.ThornBush, "Thicket parcel", "Nightjar");
        // Both flags follow the latest event. As isInside starts out false, its final check means
        // that the last toggle was a leaving.
        var (isEating, isInside) = (false, false);
        using var meal = new Listener<SkillChallenges.SkillGateThornBushEvent>(raised =>
            isEating = raised.State == SkillChallenges.SkillGateThornBushEvent.EatState.Eating);
        using var visit = new Listener<Player.PlayerInSkillGateToggleEvent>(raised => isInside = raised.InSkillGate);
        // The tap comes in the middle of the meal, so the bush must stay and nothing may be
        // recorded for it.
        TapGate(Approach(run, gate), gate).StepUntil(() => isEating).Tap(Thumb).Step(5);
        Assert.True(gate.Transform.Find("bush")!.SceneObject.IsActive);
        Assert.Empty(Owner.Spawns.ThornBushSpawners);
        CareTests.AssertInControl(run);

        // This time the meal runs to its end: no child of the gate stays active, and exactly one
        // record carries the gate's id.
        TapGate(Approach(run, gate), gate).StepUntil(() => !Rider.Horse.UsingSkillGate).Step(2);
        Assert.DoesNotContain(gate.Transform.Children, child => child.SceneObject.IsActive);
        Assert.Equal((gate.Id, false), (Assert.Single(Owner.Spawns.ThornBushSpawners).SpawnerGUID, isInside));
    }

    [Fact]
    public void A_leap_and_a_climb_that_are_cut_short_leave_nobody_in_the_air()
    {
        using var run = Begin();
        var leap = Prepare(SkillGateType.FarJump, "Far side parcel", "Nightjar");
        var wings = OwnHorse.HorseData.Parts!.Saddle.Find("wings")!.SceneObject;
        TapGate(Approach(run, leap), leap).Step(45).Picture("wings");
        Assert.True(wings.IsActive);
        // Switching the gate off in mid-leap must fold the wings and set the horse down at the
        // landing, not back at the start.
        leap.SceneObject.ActiveSelf = false;
        Assert.False(wings.IsActive);
        Stage.AssertNear(leap.Transform.Find("landing")!.Position, OwnHorse.Transform.Position);
        CareTests.AssertInControl(run);

        var climb = Prepare(SkillGateType.Climbing, "Treetop parcel");
        var squirrel = PetTests.Bring("Red squirrel");
        // Waits until the squirrel is well above the ground, since an earlier break would not show
        // whether it gets down again.
        TapGate(Approach(run, climb), climb).StepUntil(() => squirrel.Transform.Position.Y > climb.Transform.Position.Y + 1.9f).Picture("climb");
        GameLevel.Instance!.TogglePlayerAndPets(false);
        run.Step(5);
        GameLevel.Instance.TogglePlayerAndPets(true);
        CareTests.AssertInControl(run);
        // The squirrel must come back to the rider within 5 seconds. The second climb then shows
        // that the broken one has not used up the parcel.
        run.StepUntil(() => Vector3.Distance(squirrel.Transform.Position, Rider.Transform.Position) < 2, mostSeconds: 5);
        TapGate(Approach(run, climb), climb).StepUntil(() => Parcel(climb) is not null, what: "the parcel at the second try");
    }

    [Theory]
    [InlineData(SkillGateType.Climbing, "Red squirrel")]
    [InlineData(SkillGateType.Tracking, "Hedgepig")]
    public void What_one_companion_was_called_away_from_the_next_can_do(SkillGateType type, string breed)
    {
        using var run = Begin();
        var gate = Prepare(type, "Buried tin");
        var first = PetTests.Bring(breed);
        // The first companion has set out and is some way into its task when another of the same
        // breed replaces it.
        TapGate(Approach(run, gate), gate).StepUntil(() => !first.IsFollowingOwner).Step(45);
        PetTests.Bring(breed);
        // The player has not moved, so no new approach is needed; the gate must have let go of the
        // first companion to accept this one.
        TapGate(run.Step(10), gate).StepUntil(() => Parcel(gate) is not null, what: "the parcel that the first has left");
    }

    [Fact]
    public void A_parcel_of_the_next_deal_is_offered_to_who_has_stayed_at_the_gate()
    {
        using var run = Begin();
        var gate = Prepare(SkillGateType.Climbing, "Treetop parcel");
        PetTests.Bring("Red squirrel");
        Approach(run, gate);
        // Takes the parcel away while the player stands at the gate, and the next Guard deals one
        // again. The tap follows without a new approach, so the gate must notice the deal by
        // itself.
        gate.Guard(null, () => { });
        run.Step(30);
        gate.Guard(Assets.Get<AssetDBEntryAsset>("Treetop parcel"), () => { });
        TapGate(run.Step(30), gate).StepUntil(() => Parcel(gate) is not null, what: "the parcel of the next deal");
    }

    [Fact]
    public void A_trail_shows_only_near_a_player_whose_companion_has_the_nose()
    {
        using var run = Begin();
        var gate = Prepare(SkillGateType.Tracking, "Buried tin");
        var trail = gate.Transform.Find("trail")!;
        Rider.Controller.TeleportTo(trail.Children[3].Position);
        Rider.Transform.Rotation = gate.Transform.Rotation;
        PetTests.Bring("Red squirrel");
        run.Step(200).Picture("trail");
        // At least three marks but no more than half may show: of 13 that is 3 to 6. This proves
        // that the trail appears around the player and not as a whole.
        Assert.InRange(trail.Children.Count(mark => mark.SceneObject.IsActive), 3, trail.Children.Count / 2);

        // With a companion that lacks the skill, the marks must vanish within three steps though
        // the player has not moved.
        PetTests.Bring("Mill cat");
        run.Step(3);
        Assert.DoesNotContain(trail.Children, mark => mark.SceneObject.IsActive);
    }

    /// <summary>As on a day on which a parcel is dealt to it.</summary>
    private static Challenge Prepare(SkillGateType type, string parcel, string? ridden = null)
    {
        // The horse is changed before the gate is set up, because a horse gate mounts the rider on
        // OwnHorse below.
        if (ridden is not null)
        {
            Herd.SetActive(Own(NewHorse(breed: ridden)).Entry!);
            Factory.SpawnActiveHorse();
        }

        // Single throws unless the area holds exactly one gate of the type, inactive ones
        // included.
        var gate = SceneLoader.FindAll<Challenge>(inactiveToo: true).Single(candidate => candidate.Type == type);
        gate.Guard(Assets.Get<AssetDBEntryAsset>(parcel), () => { });
        if (gate is HorseChallenge)
        {
            Rider.Horse.Mount(OwnHorse);
        }

        return gate;
    }

    /// <summary>
    /// Places the player 11 in front of the gate, facing it, then walks the rest, so that the gate
    /// is entered as in play. Turns the horse if one is ridden, otherwise the rider. Returns once
    /// the player stands still and 60 more steps have let the view settle.
    /// </summary>
    private static GameRun Approach(GameRun run, Challenge gate)
    {
        run.Step(2);
        Rider.Controller.TeleportTo(gate.Transform.ToWorld(new Vector3(0, 0, -11)));
        (Rider.Horse.MountedHorse?.Transform ?? Rider.Transform).Rotation = gate.Transform.Rotation;
        GameLevel.Instance!.SceneObject.Get<CameraManager>()!.ActiveVirtualCamera!.ForgetPrevious();
        run.Step(5);
        // The far jump is walked up to within 1, the other gates only to 4.5.
        Rider.Controller.WalkToPosition(gate.Transform.ToWorld(new Vector3(0, 0, gate is FarJumpChallenge ? -1 : -4.5f)));
        return run.StepUntil(() => Rider.Controller.IsStandingStill).Step(60);
    }

    /// <summary>
    /// The first pickup without a parent within 15 of the gate, or null while there is none, so
    /// callers can step until it appears.
    /// </summary>
    private static SceneObject? Parcel(Challenge gate) => SceneLoader.FindAll<NPCAgentPickupItem>().Select(pickup => pickup.SceneObject)
        .FirstOrDefault(pickup => pickup.Transform.Parent is null && Vector3.Distance(pickup.Transform.Position, gate.Transform.Position) < 15);

    /// <summary>One that has fallen at the rider's feet is taken already.</summary>
    private static void Fetch(SceneObject? parcel)
    {
        if (parcel is not null)
        {
            Rider.Controller.WalkToPosition(parcel.Transform.Position);
        }
    }

    /// <summary>
    /// Aims 1.6 above the foot of the gate and 0.7 to its side, turned with the gate, and taps
    /// wherever that point is on the screen at this moment.
    /// </summary>
    private static GameRun TapGate(GameRun run, Challenge gate) => run.Tap(OnScreen(gate.Transform.ToWorld(new Vector3(0.7f, 1.6f, 0))));
}
