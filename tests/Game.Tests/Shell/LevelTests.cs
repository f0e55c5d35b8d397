/*
 * Sets up levels and checks the services that live in them, mostly by asking Core for a manager.
 * Most tests start from BeginLevel, whose PlayerRun moves the game on by seconds; those about
 * areas, horses and markers start other runs and count in steps. In the clock tests
 * TimeManager.Setup sets the real time and GameTimeManager turns it into the world's. Change
 * events are expected only after a Play that follows the Setup.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

/// <summary>What every level brings along: the world's clock, the order of modal steps and the people who stand in it.</summary>
public class LevelTests : PlayerTests
{
    /// <summary>
    /// One real minute is twelve of the world's, and a day of the world begins at each even hour:
    /// 13:30 is 90 minutes after 12:00, and 90 × 12 = 1080 minutes is 18:00. It is day until 16:00.
    /// The time left is real time up to the next even hour, not up to nightfall: at 21:10 it is
    /// 0:50, though night falls at 21:20. Five seconds past midnight leave 1:59:55, which shows as
    /// 2:00.
    /// </summary>
    [Theory]
    [InlineData("13:30:00", "18:00", "0:30", false)]
    [InlineData("00:00:05", "00:01", "2:00", true)]
    [InlineData("21:10:00", "14:00", "0:50", true)]
    [InlineData("23:20:00", "16:00", "0:40", false)]
    public void A_day_of_the_world_lasts_two_hours(string now, string time, string timeLeft, bool isDay)
    {
        using var level = BeginLevel();
        Core.Get<TimeManager>()!.Setup(DateTime.Parse("2026-12-31 " + now, CultureInfo.InvariantCulture));
        var clock = Core.Get<GameTimeManager>()!;
        level.Play(0.1f);

        var (shown, left) = (clock.RelativeTimeNow(), clock.TimeLeftUntilTimeChange());
        Assert.Equal((time, timeLeft, isDay), ($"{shown.Hour:00}:{shown.Minute:00}", $"{left.Hour}:{left.Minute:00}", clock.IsDayTime));
    }

    [Fact]
    public void Spawns_hear_of_nightfall_before_everybody_else()
    {
        using var level = BeginLevel();
        var heard = new List<string>();
        EventManager<SpawnResults.BeforeRespawnEvent>.Subscribe(HearSpawns);
        EventManager<GameTimeOfDay.ChangedEvent>.Subscribe(HearAll);
        var time = Core.Get<TimeManager>()!;
        var clock = Core.Get<GameTimeManager>()!;
        // 9:20 is 80 minutes into the world's day, and 80 × 12 = 960 minutes is 16:00, so this is
        // one second before nightfall.
        time.Setup(new DateTime(2026, 3, 14, 9, 19, 59));
        level.Play(0.1f);
        var day = clock.Day;
        // Drops whatever the jump to this time raised, so that just the crossing of nightfall is
        // counted.
        heard.Clear();
        level.Play(2);
        Assert.Equal(["spawns False", "all False"], heard);
        Assert.Equal(day, clock.Day);

        // It is night from 9:20 to 9:59:59, so this jump raises nothing; the morning and the next
        // day number come at 10:00.
        time.Setup(new DateTime(2026, 3, 14, 9, 59, 59));
        level.Play(2);
        Assert.Equal(["spawns True", "all True"], heard[2..]);
        Assert.Equal(day + 1, clock.Day);
        EventManager<SpawnResults.BeforeRespawnEvent>.Unsubscribe(HearSpawns);
        EventManager<GameTimeOfDay.ChangedEvent>.Unsubscribe(HearAll);

        void HearSpawns(SpawnResults.BeforeRespawnEvent raised) => heard.Add($"spawns {raised.ToDayTime}");
        void HearAll(GameTimeOfDay.ChangedEvent raised) => heard.Add($"all {raised.ToDayTime}");
    }

    /// <summary>
    /// The cases skip from the first minutes, the middle and the very end of a day. At 50 minutes
    /// the dial shows 10:00, so 4:30 already lies behind it; at 119 it shows 23:48, so both hours
    /// belong to the next day.
    /// </summary>
    [Theory]
    [InlineData(1, "4:30")]
    [InlineData(50, "4:30")]
    [InlineData(119, "4:30")]
    [InlineData(119, "16:30")]
    public void Where_a_story_skips_hours_they_never_go_back_or_run_and_each_morning_comes_when_the_dial_says(int minutesSinceDawn, string hour)
    {
        using var level = BeginLevel();
        var time = Core.Get<TimeManager>()!;
        var clock = Core.Get<GameTimeManager>()!;
        var now = new DateTime(2026, 3, 14, 8, 0, 0).AddMinutes(minutesSinceDawn);
        var mornings = 0;
        EventManager<GameTimeOfDay.ChangedEvent>.Subscribe(Count);
        time.Setup(now);
        level.Play(0.1f);
        // Getting here may already have raised a morning. Taking it off lets the loop compare days
        // and mornings directly.
        var (firstDay, dawn) = (clock.Day - mornings, DateTime.MinValue);
        clock.SkipTo(TimeManager.Time.Parse(hour, null));
        Assert.Equal(hour, $"{clock.RelativeTimeNow().Hour}:{clock.RelativeTimeNow().Minute:00}");
        for (var last = Passed(); now.Hour < 17; last = Passed())
        {
            time.Setup(now = now.AddMinutes(1));
            level.Play(0.1f);
            // An ordinary minute is worth 12. After a skip the dial is ahead and may run slower,
            // down to 5, but it may neither stand still nor run faster than 13, which leaves one
            // for rounding.
            Assert.InRange(Passed() - last, 5, 13);
            Assert.Equal(clock.Day - firstDay, mornings);
            var next = now.AddMinutes(clock.TimeLeftUntilTimeChange().MinutesSinceMidnight);
            // The forecast of the next morning has to hold from minute to minute. It is not
            // compared in the first round, nor in the hour after the world's midnight, when it has
            // moved on to the following morning.
            Assert.True(clock.RelativeTimeNow().Hour < 1 || dawn == DateTime.MinValue || Math.Abs((next - dawn).TotalMinutes) <= 1, $"{next} instead of {dawn}");
            dawn = next;
        }

        EventManager<GameTimeOfDay.ChangedEvent>.Unsubscribe(Count);
        // 17:00 is 60 minutes past an even hour, and 60 × 12 = 720 minutes is 12:00: the dial is
        // back in step and nothing of the skip is left.
        Assert.Equal(12, clock.RelativeTimeNow().Hour);

        // Counts whole days in, so that passing midnight does not look like a step back.
        int Passed() => (clock.Day * 1440) + clock.RelativeTimeNow().MinutesSinceMidnight;
        void Count(GameTimeOfDay.ChangedEvent changed) => mornings += changed.ToDayTime ? 1 : 0;
    }

    [Fact]
    public void Hours_that_were_skipped_while_the_date_was_wrong_neither_stop_nor_speed_the_sun()
    {
        using var level = BeginLevel();
        var time = Core.Get<TimeManager>()!;
        var clock = Core.Get<GameTimeManager>()!;
        var now = new DateTime(2026, 3, 14, 8, 0, 0);
        // The skip is made while the date is a day ahead. Back on the right date the dial reads 0
        // again, and the loop then passes through the wrong date too, where the old skip could
        // still have an effect.
        time.Setup(now.AddDays(1));
        clock.SkipTo(new(4, 30));
        time.Setup(now);
        Assert.Equal(0, clock.RelativeTimeNow().Hour);
        for (var last = clock.RelativeTimeNow(); now.Day < 16; last = clock.RelativeTimeNow())
        {
            time.Setup(now = now.AddMinutes(5));
            // Five minutes are worth 60, so the sun may slow to about half but not hurry. Adding
            // 1440 before the remainder handles midnight: from 23:00 to 0:00 is 0 − 1380 + 1440 =
            // 60.
            Assert.InRange((clock.RelativeTimeNow().MinutesSinceMidnight - last.MinutesSinceMidnight + 1440) % 1440, 29, 61);
        }
    }

    [Fact]
    public void One_step_at_a_time_has_the_screen_and_a_failing_one_makes_room()
    {
        using var level = BeginLevel();
        var sequence = Core.Get<SequenceManager>()!;
        var trail = new List<string>();
        var gone = SceneObject.Create("gone").Add<Witness>();
        // Steps are numbered from 0 as they are queued. The type goes before the order of queuing:
        // the news, number 3, come before offer 0, while offers 0 and 5 keep their order between
        // them.
        sequence.Enqueue(SequenceOrderType.IAP_Offer_Window, step => trail.Add($"offer {step}"));
        sequence.Enqueue(SequenceOrderType.Dialogue, _ => throw new InvalidOperationException("The speaker fell over."));
        sequence.Enqueue(SequenceOrderType.Befriending_Scene, gone.Never);
        sequence.Enqueue(SequenceOrderType.HUD_Notification, step => trail.Add($"news {step}"));
        sequence.Enqueue(SequenceOrderType.Befriending_Scene, _ => trail.Add("orphan"), owner: gone);
        sequence.Enqueue(SequenceOrderType.IAP_Offer_Window, step => trail.Add($"offer {step}"));
        gone.SceneObject.Destroy();
        Assert.Empty(trail);
        level.Play(0.1f);
        Assert.Equal(["news 3"], trail);

        Core.Get<DialogueManager>()!.ShowInformation("", "", "", onClose: null, showBackground: true);
        // The news are finished, but the window opened above still holds back the next step until
        // it is closed.
        sequence.Finish(3);
        level.Play(0.1f);
        Assert.Equal(["news 3"], trail);

        Core.Get<UIManager>()!.CloseAllWindows();
        level.Play(0.1f);
        Assert.Equal(["news 3", "offer 0"], trail);

        // The steps queued here are 0 to 5, yet finishing 7 makes room as well, and offer 5 begins
        // within the call, without another Play.
        sequence.Finish(7);
        Assert.Equal("offer 5", trail[^1]);
        level.ExpectErrors(2);
    }

    [Fact]
    public void Steps_that_wait_when_the_player_leaves_are_never_shown()
    {
        using var level = BeginLevel();
        var sequence = Core.Get<SequenceManager>()!;
        // This step ends when its window closes. Leaving with the window open must not hand the
        // screen on to the offer.
        sequence.Enqueue(SequenceOrderType.Dialogue, step => Core.Get<DialogueManager>()!.ShowInformation("", "", "", () => sequence.Finish(step), showBackground: true));
        sequence.Enqueue(SequenceOrderType.IAP_Offer_Window, _ => Assert.Fail("It began in an area that goes."));
        level.Play(0.1f);
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Main Menu"));
        level.Play(1);
    }

    [Fact]
    public void Time_stands_until_the_last_who_paused_it_lets_go()
    {
        using var level = BeginLevel();
        var clock = Core.Get<GameTimeManager>()!;
        // The scale is 1 + 2 = 3 from here on. An Unpause without a Pause must not be saved up, or
        // the two pauses below would be undone by a single Unpause. Lowering 3 by 5 later stops at
        // 1.
        clock.IncreaseTimeScale(2);
        clock.Unpause();
        clock.Pause();
        clock.Pause();
        clock.Unpause();
        Assert.Equal(0, Clock.Scale);
        clock.Unpause();
        Assert.Equal(3, Clock.Scale);
        clock.DecreaseTimeScale(5);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void An_area_receives_the_player_as_it_says_and_can_clear_its_stage()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Stable at Lastgate" });
        run.WaitForArea();
        GameLevel.Instance!.TogglePlayerAndPets(false);
        Assert.Equal((false, false), WhoIsThere());

        var (village, spawn) = (Assets.Get<SceneAsset>("Wornstone"), Assets.Get<WorldPointAsset>("At the end of the footpath"));
        GameLevel.ShowMultiplayerOnStart = true;
        Core.Get<SceneManager>()!.SwitchTo(village, spawn);
        run.StepUntil(() => !Core.Get<SceneManager>()!.IsSwitching).Step(60);
        var level = GameLevel.Instance!;
        Assert.True(level.Player!.Horse.IsMounted);
        Assert.InRange(Vector3.Distance(level.Player.Transform.Position, GameLevel.FindSpawnPoint(spawn)!.Transform.Position), 0, 4);
        // The arrival uses up both the spawn point and the multiplayer flag, so the next switch
        // does not inherit them.
        Assert.Equal((null, false), (Core.Get<SceneManager>()!.NextPlayerSpawn, GameLevel.ShowMultiplayerOnStart));

        // Here the player stays and just the horse goes, whereas in the stable the same call hides
        // both.
        level.TogglePlayerAndPets(false);
        Assert.Equal((true, false), WhoIsThere());
        level.TogglePlayerAndPets(true);
        run.Step(10);
        Assert.Equal((true, true), WhoIsThere());

        static (bool Player, bool Horse) WhoIsThere() =>
            (GameLevel.Instance!.Player!.SceneObject.IsActive, GameLevel.Instance.ActiveHorse!.SceneObject.IsActive);
    }

    [Fact]
    public void A_granted_horse_joins_the_one_that_is_there_but_a_companion_has_to_make_room()
    {
        using var run = Meadow.Begin();
        var (level, horse) = (GameLevel.Instance!, Meadow.OwnHorse);
        var companion = level.ActiveCompanion = SceneObject.Create("pet").Add<PetRock>();
        IEditorGameLevel editor = level;

        editor.EditorSpawnHorse();
        editor.EditorSpawnCompanion();
        run.Step(2);

        Assert.True(horse.IsAlive() && level.ActiveHorse != horse);
        Assert.False(companion.IsAlive());
    }

    [Fact]
    public void A_play_is_left_once_however_often_it_was_played_before()
    {
        using var level = BeginLevel();
        var cutscenes = SceneObject.Create("stage").Add<CutsceneManager>();
        var director = cutscenes.SceneObject.Add<TimelineDirector>();
        // This outer entry is what would betray a double exit. Each play goes in once more and
        // comes out once; if the end of the second play were counted twice, it would use up the
        // outer entry and the assertion after the loop would fail.
        cutscenes.EnterCutscene();
        for (var played = 0; played < 2; played++)
        {
            director.Play(new Timeline { Length = 0.5f });
            cutscenes.EnterCutscene(director);
            level.Play(1);
        }

        Assert.True(cutscenes.IsInCutscene);
        cutscenes.LeaveCutscene();
        Assert.False(cutscenes.IsInCutscene);
    }

    [Fact]
    public void Markers_are_found_by_age_parameter_and_state()
    {
        using var run = GameRun.OfEmptyScene();
        var finder = SceneObject.Create("level").Add<FindMeManager>();
        DependencyManager.Instance.Bind(finder);
        var lantern = new FindMeAsset();
        var (first, second) = (Mark("first"), Mark("second"));
        // The steps let first and second start, while third is made afterwards and has not
        // started. So third is the newest of all, but second is the newest in the Start state.
        run.Step(2);
        var third = Mark("third");

        Assert.Same(third, finder.Find(lantern));
        Assert.Same(first, finder.Find(lantern, order: FindMeManager.SearchingOrder.Oldest));
        Assert.Same(second, finder.Find(lantern, state: FindMeManager.BehaviourState.Start));
        first.ActiveSelf = false;
        Assert.Null(finder.Find(lantern, "first"));
        Assert.Same(first, finder.FindInactive(lantern, "first"));

        SceneObject Mark(string name) => SceneObject.Create(name).Add(new FindMeBehaviour { Identifier = lantern, Parameter = name }).SceneObject;
    }

    /// <summary>
    /// The caller owns the run and has to dispose it. The short Play lets the level take its first
    /// steps before a test looks at it.
    /// </summary>
    private PlayerRun BeginLevel()
    {
        var run = new PlayerRun(NewFolder());
        Assets.Get<Template>("Menu Level").Instantiate();
        return run.Play(0.1f);
    }

    /// <summary>
    /// Is a component so that its method can be queued as a step and its scene object destroyed
    /// before that step's turn.
    /// </summary>
    private sealed class Witness : Component
    {
        public void Never(int step) => throw new InvalidOperationException("Its owner is gone.");
    }
}
