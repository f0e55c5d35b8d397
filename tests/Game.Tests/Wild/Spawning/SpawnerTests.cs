/*
 * Plays runs of the game and checks what stands at the spawn points of Wetfoot Meadow as time
 * passes, the player travels and things are taken or befriended. A test starts a run, changes the
 * world, then usually lets the spawners catch up through Travel, which loads the area again, or
 * LookAway, which blinds the camera, since spawners leave alone what is in view. Filled and
 * Describe then read the points. A load makes new objects, so points and animals must be looked up
 * again after a Travel.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a player meets in the meadow, over a day and beyond it.</summary>
public class SpawnerTests
{
    private static GameTimeManager Sky => GameLevel.Instance!.SceneObject.Get<GameTimeManager>()!;

    private static IEnumerable<SpawnPosition> AllPoints => SceneLoader.FindAll<SpawnerBase>().SelectMany(spawner => spawner.SpawnPoints);

    [Fact]
    public void The_meadow_is_alive_for_a_new_player_and_the_same_after_a_restart_but_for_what_was_taken()
    {
        var folder = Directory.CreateTempSubdirectory("bramblemane-");
        // All three runs share this profile folder, so each later one starts from the saves of the
        // one before.
        var options = new RunOptions { SceneName = "Wetfoot Meadow", ProfileFolder = folder.FullName };
        string[] left;

        // What is dealt is shared among the open areas, and a new player has only this one.
        using (var run = Begin(options with { TestStart = new DateTime(2026, 3, 14, 5, 0, 0, DateTimeKind.Utc) }))
        {
            Assets.AllOf<SceneAsset>().ToList().ForEach(scene => Owner.Areas.Lock(scene));
            run.Step(60);
        }

        using (var run = Begin(options))
        {
            Assert.Equal(Enumerable.Repeat("Lull Cob", 7), Filled("wild animals").Select(point => BreedAt(point).Name));
            Assert.InRange(Filled("windfalls").Count, 6, 8);
            Assert.InRange(Filled("finds").Count, 30, 60);
            Assert.InRange(Filled("twigs").Count, 8, 12);
            Assert.InRange(Filled("containers").Count, 5, 9);

            var looted = 0;
            using var listener = new Listener<Player.PlayerLootedContainer>(_ => looted++);
            using var ears = new Ears("ContainerLooted OnLooted");
            var coins = Owner.Currency.Soft;
            StepOn(run, Filled("windfalls")[0]);
            StepOn(run, Filled("containers").First(point => point.SpawnedObject!.Transform.Find("Rustling bush shape") is not null));
            Assert.True(Owner.Items.HasItem(Assets.Get<AssetDBEntryAsset>("Windfall apple")));
            Assert.Equal((1, true), (looted, Owner.Currency.Soft > coins));
            Assert.Empty(ears.Unheard);

            // Taken after an apple and a bush are gone, so the travel and the restart below must
            // keep those two places empty as well.
            left = Describe();
            Travel(run, "Wornstone");
            Travel(run, "Wetfoot Meadow");
            Assert.Equal(left, Describe());
        }

        using (Begin(options with { TestStart = new DateTime(2026, 3, 14, 9, 5, 0, DateTimeKind.Utc) }))
        {
            Assert.Equal(left, Describe());
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void Dusk_and_dawn_deal_anew_but_never_in_front_of_the_camera()
    {
        using var run = Begin();
        foreach (var isDay in (bool[])[false, true])
        {
            var camera = GameLevel.Instance!.SceneObject.Get<CameraManager>()!.RenderingCamera!;
            var before = Dealt().Where(point => !point.Empty).ToDictionary(point => point, point => point.SpawnedObject!);
            var watched = before.Keys.Where(point => camera.IsInsideFrustum(point.Transform.Position)).ToList();
            PassUntil(isDay);
            // Seventy seconds is several times the 11 that LookAway needs, so the watched objects
            // stay because they are in view and not for want of time.
            run.Step(70 * Clock.StepsPerSecond);
            Assert.NotEmpty(watched);
            Assert.All(watched, point => Assert.Same(before[point], point.SpawnedObject));

            LookAway(run);
            Assert.All(before.Values, old => Assert.True(old.IsDestroyed));
            Assert.Equal(isDay, Filled("finds").Exists(point => point.SpawnedObject!.Descend().Any(part => part.Name == "Daisy shape")));
        }
    }

    [Theory]
    [InlineData("Wetfoot Meadow")]
    [InlineData("Wornstone")]
    public void A_new_level_brings_its_animals_at_once_wherever_it_was_reached(string area)
    {
        using var run = Begin();
        Travel(run, area);
        Owner.Harmonies.SetLevel(Assets.Get<Harmony>("Hooves"), 1);
        run.ReadOn();
        // In the meadow the points in view hold back until the camera is blinded; from Wornstone
        // the load on arrival fills them.
        if (area == "Wetfoot Meadow")
        {
            LookAway(run);
        }
        else
        {
            Travel(run, "Wetfoot Meadow");
        }

        Assert.Contains(Filled("wild animals"), point => point.SpawnedObject!.Get<Critter>() is not null);
    }

    [Fact]
    public void A_dusk_that_was_spent_elsewhere_is_made_up_for_once()
    {
        using var run = Begin();
        Travel(run, "Wornstone");
        PassUntil(isDay: false);
        Travel(run, "Wetfoot Meadow");
        // Daisies belong to the day, so their absence shows that the missed dusk was dealt on
        // arrival.
        Assert.DoesNotContain(Describe(), line => line.Contains("Daisy"));
        Assert.Equal(7, Filled("wild animals").Count);

        // With one find taken, a second deal on the next load would show up as a changed
        // description.
        StepOn(run, Filled("finds")[0]);
        var left = Describe();
        Travel(run, "Wetfoot Meadow");
        Assert.Equal(left, Describe());
    }

    [Fact]
    public void A_befriended_horse_waits_beyond_dawn_and_one_that_was_taken_home_leaves_its_place_empty()
    {
        using var run = Begin();
        PassUntil(isDay: false);
        LookAway(run);
        // Stops two minutes before dawn, so that the horse is befriended at night and the next two
        // minutes cross into day. The time left comes as a clock time, whose minutes since
        // midnight are its length.
        PassMinutes(Sky.TimeLeftUntilTimeChange().MinutesSinceMidnight - 2);
        var (waits, taken) = (Filled("wild animals")[0].SpawnedObject!, Filled("wild animals")[1].SpawnedObject!);
        var look = DescribeLook(waits.Get<Horse>()!);
        EventManager<Animal.BefriendEvent>.Invoke(new(waits));
        PassMinutes(2);
        Travel(run, "Wetfoot Meadow");
        var again = Filled("wild animals")[0].SpawnedObject!.Get<Horse>()!;
        Assert.Equal((look, true, HorseFSM.AIStates.Docile), (DescribeLook(again), again.IsBefriended, StartingStateOf(again)));
        Assert.True(taken.IsDestroyed);

        EventManager<Animal.AddedEvent>.Invoke(new(again.SceneObject));
        Travel(run, "Wetfoot Meadow");
        Assert.Equal(6, Filled("wild animals").Count);
    }

    [Fact]
    public void A_horse_of_the_story_is_as_it_was_written_flees_between_its_places_and_once_taken_home_never_comes_again()
    {
        using var run = Begin();
        // Saves know the spawner by its PersistentId, and two scattered points give the horse
        // somewhere to flee to. The Travel that follows is needed because added objects appear
        // with the next load.
        AddToMeadow("""
            sick grey:
              uses: Wild animal's home
              PersistentId: {id: 6d1c1c0e-52a4-4d0b-9f0e-0c6a1f6b7a01}
              HorseSpawner: {animalAreaOverride: Withers Grey, neverRespawnHorses: yes}
              HorseSpawnStateOverride: {state: Sick}
              children: {range: {SpawnScatter: {place: Boundary stone, count: 2}}}
            """);
        Travel(run, "Wetfoot Meadow");
        var (spawner, first) = ((HorseSpawner)Spawner("sick grey"), Assert.Single(Filled("sick grey")));
        var horse = first.SpawnedObject!.Get<Horse>()!;
        Assert.Equal(("Withers Grey", HorseFSM.AIStates.Sick), (BreedAt(first).Name, StartingStateOf(horse)));

        spawner.SetNewHorseSpawnPosition(spawner.RandomPoint(), horse.SceneObject);
        Assert.NotSame(first, Assert.Single(Filled("sick grey")));

        EventManager<Animal.AddedEvent>.Invoke(new(horse.SceneObject));
        Assert.True(spawner.IsEmpty && !horse.SceneObject.IsDoomed);
        // 120 minutes are a full day, with a dusk and a dawn that could each have dealt a new
        // horse.
        PassMinutes(120);
        Travel(run, "Wetfoot Meadow");
        Assert.Empty(Filled("sick grey"));
    }

    [Fact]
    public void A_placed_critter_flees_between_its_places_and_once_won_waits_there_for_the_player()
    {
        using var run = Begin();
        AddToMeadow("""
            hedgepig:
              uses: Wild animal's home
              PersistentId: {id: 6d1c1c0e-52a4-4d0b-9f0e-0c6a1f6b7a02}
              HorseSpawner: {animalAreaOverride: Hedgepig}
              children: {range: {at: [-20, 0, 40], SpawnScatter: {place: Mill, count: 2}}}
            """);
        Travel(run, "Wetfoot Meadow");
        var first = Assert.Single(Filled("hedgepig"));
        var critter = first.SpawnedObject!.Get<Critter>()!;
        run.Step(300);
        Assert.True(Vector3.Distance(first.Transform.Position, critter.Transform.Position) < 0.5f);

        Rider.Controller.TeleportTo(critter.Transform.Position + Vector3.UnitX);
        // The five steps give it time to notice the rider; a critter still idle from before would
        // end the wait at once.
        run.Step(5).StepUntil(() => critter.CritterController.CurrentAIState == CritterController.CritterAIStates.Idle);
        var second = Assert.Single(Filled("hedgepig"));
        Assert.True(second != first && Vector3.Distance(second.Transform.Position, critter.Transform.Position) < 1);

        run.Win(critter).Do(BefriendingVerbs.Touch());
        Travel(run, "Wetfoot Meadow");
        Assert.True(Assert.Single(Filled("hedgepig")).SpawnedObject!.Get<WildAnimal>()!.IsDocile);
    }

    [Fact]
    public void One_of_the_thieves_or_nobody_keeps_the_lookout_for_a_day()
    {
        using var run = Begin();
        var (lookout, seen) = (Spawner("thief"), new HashSet<string?>());
        for (var day = 0; day < 30; day++)
        {
            PassMinutes(120);
            var thief = Look();
            // Asking again within the same day must not draw again.
            Assert.Equal(thief, Look());
            seen.Add(thief);
        }

        Assert.Equivalent((string?[])[null, "Magpie in wait", "Squirrel in wait"], seen, strict: true);

        // Makes the lookout update even when it is in view, then names whoever is there.
        // SingleOrDefault gives null for an empty place and throws if two thieves are there at
        // once.
        string? Look()
        {
            lookout.UpdateRespawns(ignoreOutsideCameraFrustumCheck: true);
            return Filled("thief").SingleOrDefault()?.SpawnedObject!.Name;
        }
    }

    [Fact]
    public void An_eaten_thorn_bush_stays_away_until_the_next_dawn()
    {
        using var run = Begin();
        // Looked up at each call, because Travel replaces the scene and a gate kept from before
        // would be stale.
        static ThornChallenge Gate() => SceneLoader.FindAll<ThornChallenge>().Single();
        static bool Stands() => Gate().Transform.Find("bush")!.SceneObject.IsActive;
        Owner.Spawns.SaveThornBushRemoved(Gate().Id, Sky.Day, Sky.IsDayTime);
        Travel(run, "Wetfoot Meadow");
        PassUntil(isDay: false);
        run.Step(2);
        Assert.False(Stands());

        PassUntil(isDay: true);
        run.Step(2);
        Assert.True(Stands());
        // The record has to outlast dusk and be dropped at dawn, when the bush returns.
        Assert.Empty(Owner.Spawns.ThornBushSpawners);
    }

    [Fact]
    public void A_laden_tree_gives_its_fruit_and_not_itself()
    {
        using var run = Begin();
        var place = Assert.Single(Filled("laden trees"));
        var tree = place.SceneObject.GetInChildren<TreeInteractSpawn>()!.SceneObject;
        Rider.Controller.TeleportTo(place.Transform.Position + new Vector3(0, 0, -6));
        run.Step(90).Picture("laden tree").TapOn(tree).StepUntil(() => place.Empty).Step(180).Picture("shaken tree");

        var apples = Owner.Items.NumberOfItem(Assets.Get<AssetDBEntryAsset>("Windfall apple"));
        // Some apples may already be in the bag while the rest lie as pickups, so both are added
        // up to the tree's four.
        Assert.Equal(4, apples + place.SceneObject.GetAllInChildren<NPCAgentPickupItem>().Count());
        Assert.False(Owner.Items.HasItem(Assets.Get<AssetDBEntryAsset>("Laden apple tree")));
        Travel(run, "Wetfoot Meadow");
        Assert.Empty(Filled("laden trees"));
    }

    [Fact]
    public void What_a_day_held_is_reported_at_the_next_dawn_unless_it_began_in_the_village()
    {
        using var run = Begin();
        var reported = new List<string>();
        // Keeps just the values of spawn_results, joined by spaces, so that a line can be searched
        // for a sequence such as horse, breed id and 7.
        void Note(AnalyticsEvent written) =>
            reported.AddRange(written.Name == "spawn_results" ? [string.Join(' ', written.Parameters.Select(pair => pair.Value))] : []);
        AnalyticsLog.Written += Note;
        NextDawn();
        Assert.Empty(reported);

        Travel(run, "Wetfoot Meadow");
        Travel(run, "Wornstone");
        // The player is in Wornstone when this dawn comes, yet the report must cover the meadow
        // that was visited during the day.
        NextDawn();
        Assert.Contains(reported, line => line.Contains($" horse {Assets.Get<HorseBreed>("Lull Cob").Id} 7 springfields 17734"));
        Assert.DoesNotContain(reported, line => line.Contains(Core.Get<AssetDBManager>()!.NothingObjectId()));

        reported.Clear();
        NextDawn();
        Assert.Empty(reported);
        // The event is static and would go on calling Note after this test.
        AnalyticsLog.Written -= Note;

        // Dusk has to be passed first: by day, PassUntil for day returns at once and no dawn would
        // come. The seconds after dawn leave time for the report.
        void NextDawn()
        {
            PassUntil(isDay: false);
            run.Step(2);
            PassUntil(isDay: true);
            run.Step(4 * Clock.StepsPerSecond);
        }
    }

    [Fact]
    public void Scattered_positions_give_way_to_what_is_built_and_the_survey_finds_what_cannot_work()
    {
        using var run = GameRun.OfGame().Step(2);
        // False sorts before true, so Wetfoot Meadow is loaded last and is still the scene in
        // which the twigs are looked up below.
        foreach (var area in SpawnSurvey.ScenesWithSpawnAreas().OrderBy(area => area.Name == "Wetfoot Meadow"))
        {
            SpawnSurvey.Load(area);
            Assert.Empty(SpawnSurvey.FindMistakes());
        }

        var before = Spawner("twigs").SpawnPoints.ConvertAll(point => point.Transform.Position);

        // Three dollar signs make triple braces the holes and leave single ones to the YAML.
        // Rounding to whole units moves the shed by at most 0.5 along each axis, less than half
        // its width of 2, so it still covers the last twig.
        AddToMeadow(FormattableString.Invariant($$$"""
            shed: {at: [{{{before[^1].X:0}}}, 0, {{{before[^1].Z:0}}}], StandsOnGround: , BoxCollider: {size: [2, 4, 2]}}
            too few:
              TrapSpawner: {spawnAreaList: Mutterwood traps}
              children:
                beyond the edge: {at: [160, 0, 0], StandsOnGround: , SpawnPosition: }
                in the pond: {SpawnScatter: {place: The Basin, radius: 1}}
            """));
        SpawnSurvey.Load(Assets.Get<SceneAsset>("Wetfoot Meadow"));
        // The scattered position counts although it found no ground: one placed by hand and one
        // from the scatter make 2, against the 12 that the area is dealt for.
        Assert.Equal(
            [
                "too few/in the pond: finds free ground that can be reached for only 0 of its 1 positions",
                "TrapSpawner on too few: needs a PersistentId of its own, by which saves know it",
                "too few/beyond the edge: nobody can get there from a place of arrival",
                "TrapSpawner on too few: has 2 positions, but Mutterwood traps is dealt for 12",
            ],
            SpawnSurvey.FindMistakes());
        // Only the last twig may move; the others must come out at the same positions after the
        // new load.
        Assert.Equal([before[^1]], before.Except(Spawner("twigs").SpawnPoints.Select(point => point.Transform.Position)));
    }

    /// <summary>From the next load on.</summary>
    private static void AddToMeadow(string objects)
    {
        // Wraps the objects in a layout of their own. Each line break gains the four spaces that
        // the template gives the first line, so names nest under objects and their fields keep
        // their relative depth.
        var added = AssetIndex.Parse(("added.yaml", $"added:\n  is: SceneLayout\n  objects:\n    {objects.ReplaceLineEndings("\n    ")}"));
        foreach (var (name, thing) in added.All.OfType<SceneLayout>().Single().Objects.Fields)
        {
            Assets.Get<SceneLayout>("wetfoot meadow").Objects.Set(name, thing);
        }
    }

    private static SpawnerBase Spawner(string name) => SceneLoader.FindAll<SpawnerBase>().Single(spawner => spawner.SceneObject.Name == name);

    /// <summary>
    /// The group is the first part of the path, and the slash keeps it from matching longer names
    /// that start alike. The list is a snapshot: points emptied later remain in it.
    /// </summary>
    private static List<SpawnPosition> Filled(string group) => [.. AllPoints.Where(point => point.SceneObject.Path.StartsWith(group + "/") && !point.Empty)];

    /// <summary>Of the tables that are dealt twice a day.</summary>
    private static IEnumerable<SpawnPosition> Dealt() =>
        Filled("finds").Concat(Filled("windfalls")).Concat(Filled("containers")).Concat(Filled("wild animals"));

    /// <summary>
    /// Reads the state from the saves and not from the horse: it finds the point that holds this
    /// very object, climbs to its spawner and looks up that spawner's record.
    /// </summary>
    private static HorseFSM.AIStates StartingStateOf(Horse horse) => (HorseFSM.AIStates)Owner.Spawns
        .GetHorseData(AllPoints.Single(point => point.SpawnedObject == horse.SceneObject).SceneObject.GetInParents<SpawnerBase>()!)!.StartingState;

    private static HorseBreed BreedAt(SpawnPosition point) => point.SpawnedObject!.Get<Horse>()!.HorseData.Data!.Breed;

    /// <summary>An animal may be met at any of its positions.</summary>
    private static string[] Describe() =>
    [
        .. Filled("wild animals").Select(point => DescribeLook(point.SpawnedObject!.Get<Horse>()!)),
        .. SceneLoader.FindAll<ItemSpawner>().SelectMany(spawner => spawner.SpawnPoints).Where(point => !point.Empty).Select(point =>
            $"{point.Transform.Position} {point.SpawnedObject!.GetInChildren<MeshRenderer>()?.SceneObject.Name}"),
    ];

    /// <summary>
    /// Standing on the point is enough to take the thing; the wait ends when the point reports
    /// itself empty.
    /// </summary>
    private static void StepOn(GameRun run, SpawnPosition point)
    {
        Rider.Controller.TeleportTo(point.Transform.Position);
        run.StepUntil(() => point.Empty, what: $"taking {point}");
    }

    private static void Travel(GameRun run, string area)
    {
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area));
        // Two steps let the switch begin, as a journey to the current area could otherwise end its
        // wait on the old scene. Five more give the new spawners time to fill.
        run.Step(2).WaitForArea(area).Step(5);
    }

    /// <summary>
    /// Goes minute by minute to stop as soon as the half asked for begins, and does nothing if it
    /// is already that half.
    /// </summary>
    private static void PassUntil(bool isDay)
    {
        while (Sky.IsDayTime != isDay)
        {
            PassMinutes(1);
        }
    }

    /// <summary>Long enough for every spawner to notice that nothing is in view.</summary>
    private static void LookAway(GameRun run)
    {
        var camera = GameLevel.Instance!.SceneObject.Get<CameraManager>()!.RenderingCamera!;
        var lens = camera.Camera;
        // Without a lens no point counts as in view. It is put back afterwards because the same
        // camera serves the rest of the run.
        camera.Camera = null;
        run.Step(11 * Clock.StepsPerSecond);
        camera.Camera = lens;
    }
}
