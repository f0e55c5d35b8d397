/*
 * Plays the care of a horse as a player does it: open the wheel on the animal, choose an icon,
 * watch the scene, then read points, items and control. BeginInTheOpen sets the place and hour,
 * OpenWheel or Ask brings up the wheel, and Choose taps an icon by the name of its sprite. Points
 * and daily limits are read from the owner's horses, so a test that needs a new day must let the
 * time pass. AssertInControl is the common ending wherever a scene, window or dance might leave
 * the player stuck; FoalTests and HorseTests have their own helpers for growth and riding.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class CareTests
{
    /// <summary>Points of harmony fly into their bar, and input waits for them.</summary>
    private const int StepsOfFlyingStars = 100;

    /// <summary>
    /// A fixed start keeps the hour the same in each run, on which the greeting in the talk test
    /// depends.
    /// </summary>
    private static readonly DateTime WithoutBoost = new(2026, 3, 10, 9, 0, 0, DateTimeKind.Utc);

    private static HorseEntry Entry => OwnHorse.HorseData.Data!.Entry!;

    private static int Points => Owner.Horses.GetFriendship(Entry);

    private static bool IsWatching => GameLevel.Instance!.SceneObject.Get<CutsceneManager>()!.IsInCutscene;

    private static CaringHands Hands => Rider.SceneObject.GetInChildren<CaringHands>()!;

    /// <summary>
    /// Null while no wheel is open. Two open wheels would throw here, so a doubled window can't
    /// pass unnoticed.
    /// </summary>
    private static EmojiWindow? Wheel => SceneLoader.FindAll<EmojiWindow>().SingleOrDefault();

    /// <summary>
    /// Follows the points through two days: 10 for the first brushing, still 10 after a second on
    /// the same day, and 28 once the next day's brushing and petting have added 18 between them.
    /// </summary>
    [Fact]
    public void Care_gives_points_once_a_day_and_a_new_level_opens_its_window_and_more_of_the_wheel()
    {
        using var run = BeginInTheOpen();
        OpenWheel(run, OwnHorse).Picture("wheel of a new horse");
        Choose(run, "petting").Step(20).Picture("wheel refusing");
        // A refused icon leaves the wheel open, which is why the next Choose needs no OpenWheel
        // before it.
        Assert.NotNull(Wheel);

        Choose(run, "brush").StepUntil(() => !IsWatching).Step(60).Picture("heart");
        Assert.Equal(10, Points);
        OpenWheel(run, OwnHorse).Picture("wheel after brushing");
        Choose(run, "brush").StepUntil(() => !IsWatching);
        Assert.Equal(10, Points);

        // A whole day has to pass, or brushing would give nothing again and the window of the new
        // level would not appear.
        PassMinutes(24 * 60);
        Choose(OpenWheel(run, OwnHorse), "brush").StepUntil(() => SceneLoader.FindAll<AnimalFriendshipRewardWindow>().Any());
        run.Step(90).Picture("new level").Tap(Thumb).StepUntil(() => Screens.IsScreenFree);
        // The same icon that was refused on the new horse now plays its scene, because the level
        // was reached in between.
        Choose(OpenWheel(run, OwnHorse), "petting").StepUntil(() => !IsWatching);
        Assert.Equal(28, Points);
    }

    /// <summary>
    /// Runs all three acts on animals of different build. The spot touched comes from the animal's
    /// own CareSpots, so a new model needs spots that match its body.
    /// </summary>
    [Theory]
    [InlineData("Lull Cob", false)]
    [InlineData("Lull Cob", true)]
    [InlineData("Tidings Pony", false)]
    [InlineData("Hum Alpaca", false)]
    public void The_hand_touches_the_animal_whatever_its_size(string breed, bool isFoal)
    {
        using var run = BeginInTheOpen();
        var own = isFoal ? NewFoal() : Own(NewHorse(breed: breed));
        Owner.Horses.ForceSetFriendShipLevel(own.Entry!, 4, null);
        // The rider's own horse is moved aside, so that the long press in OpenWheel meets the
        // animal under test.
        OwnHorse.Mover.TeleportTo(Beside(9, -6), out _);
        var horse = Place(own, 1.5f, 2);
        run.Step(2);
        horse.HorseData.Animator!.SkipsUnseen = false;
        foreach (var (icon, type) in new[] { ("brush", EmotePlayerHorseType.Brush), ("petting", EmotePlayerHorseType.Pet), ("hug", EmotePlayerHorseType.Hug) })
        {
            Choose(OpenWheel(run, horse), icon).StepUntil(() => Hands.Enabled).Step(80).Picture($"{type} {breed} {isFoal}");
            var spot = horse.HorseData.Parts!.Get<CareSpots>()!.Find(type)!;
            // A spot is a stretch, not a point: it is sampled at eleven places from 0 to 1, and
            // the palm must be within 0.1 of the nearest.
            Assert.InRange(Enumerable.Range(0, 11).Min(tenths => Vector3.Distance(spot.PlaceAt(tenths / 10f), Hands.Palm)), 0, 0.1f);
            // The palm has to lie in the middle half of the picture's width, so the act is not
            // hidden at its edge.
            Assert.InRange(Camera.Main!.WorldToViewport(Hands.Palm).X, 0.25f, 0.75f);
            // The camera's clearance is 0 during the scene and must be above 1 again after it;
            // otherwise the setting of the scene would have leaked into normal play.
            Assert.Equal(0, Camera.Main.Clearance);
            run.StepUntil(() => !IsWatching).Step(60);
            Assert.True(Camera.Main.Clearance > 1);
        }

        static HorseDataInstance NewFoal()
        {
            var foal = Factory.BreedTameHorses(OwnHorse.HorseData.Data!, Own(NewHorse()));
            // One minute more than the foal needs to be born, as the claim on the next line
            // belongs to a foal and not to an unborn one. The data instance is made last, so that
            // it shows the state after the claim.
            PassMinutes(Herd.FetusToFoalTime + 1);
            Owner.Horses.ClaimFoal(foal, "Foal", Core.Get<TimeManager>()!.UtcNowTicks());
            return Herd.GenerateHorseDataInstance(foal);
        }
    }

    /// <summary>
    /// Shows that the treat and the points are separate: a new friend gains 12, while an alpaca
    /// that starts at 701 stays at 701 and the carrot is used up all the same.
    /// </summary>
    [Theory]
    [InlineData("Lull Cob", 0, 12)]
    [InlineData("Hum Alpaca", 701, 701)]
    public void A_treat_is_used_up_only_when_it_is_eaten_and_once_a_day(string breed, int friendship, int afterwards)
    {
        using var run = BeginInTheOpen();
        OwnHorse.Mover.TeleportTo(Beside(9, -6), out _);
        var (horse, carrot) = (Place(Own(NewHorse(breed: breed)), 1.5f, 2), Assets.Get<AssetDBEntryAsset>("Carrot"));
        Owner.Items.AddItem(carrot, 3);
        Owner.Horses.AddFriendship(horse.HorseData.Data!.Entry!, friendship, null);
        var carrots = Owner.Items.NumberOfItem(carrot);
        // The tap comes a few steps after the choice, while the menu is only just opening. It must
        // neither close the menu nor pick a treat, so exactly one menu is still there afterwards.
        Choose(OpenWheel(run, horse), "carrot").Step(6).Tap(Thumb).Step(40).Picture("treats");
        Assert.Single(SceneLoader.FindAll<ContextMenuWindow>());
        // Leaving the menu costs nothing: the count of carrots is unchanged and no scene has
        // begun.
        run.Press(Key.Escape).Step(30);
        Assert.Equal((carrots, false), (Owner.Items.NumberOfItem(carrot), IsWatching));

        Choose(OpenWheel(run, horse), "carrot").Step(30);
        // Picks the carrot through the window itself, so the test doesn't depend on where the
        // entry is drawn.
        SceneLoader.FindAll<ContextMenuWindow>().Single().SelectAndClose(carrot);
        run.StepUntil(() => Hands.Enabled).Step(30).Picture($"Treat {breed} 1").Step(30).Picture($"Treat {breed} 2").StepUntil(() => !IsWatching);
        Assert.Equal((carrots - 1, afterwards), (Owner.Items.NumberOfItem(carrot), Owner.Horses.GetFriendship(horse.HorseData.Data!.Entry!)));

        // On the same day the icon no longer leads to the menu, so no second carrot can be spent.
        Choose(OpenWheel(run, horse), "carrot").Step(30);
        Assert.Empty(SceneLoader.FindAll<ContextMenuWindow>());
    }

    /// <summary>
    /// Two talks on one day, the first on foot and the second mounted. The first gives 8 points,
    /// and the total stays at 8 after the second.
    /// </summary>
    [Fact]
    public void A_horse_answers_by_its_temper_on_foot_and_under_the_saddle_and_the_first_talk_of_a_day_counts()
    {
        using var run = BeginInTheOpen();
        // The text expected as an answer is built from the temper of this horse, whatever it
        // turned out to be, so the test holds for each temper that has such a key.
        var reply = Core.Get<LocalizationManager>()!.Get($"HORSE_{Owner.Horses.GetPersonality(Entry).ToString().ToUpperInvariant()}_LEFT");
        Talk("talk", LocalizationEnum.HORSE_TALK_GREET, LocalizationEnum.HORSE_TALK_GREET_AT_NIGHT);
        Assert.Equal(8, Points);

        Rider.Horse.Mount(OwnHorse);
        // Moves the hour on far enough for the night greeting but stays within the day, so the
        // second talk changes its words and not the points.
        PassMinutes(50);
        run.Step(120);
        Talk("talk in the saddle", LocalizationEnum.HORSE_TALK_GREET_AT_NIGHT, LocalizationEnum.HORSE_TALK_GREET);
        Assert.Equal(8, Points);
        AssertInControl(run);

        void Talk(string picture, LocalizationEnum greeting, LocalizationEnum greetingAtAnotherHour)
        {
            Choose(OpenWheel(run, OwnHorse).Picture($"wheel before {picture}"), "speech").Step(320).Picture(picture);
            Assert.NotNull(Widget.FindPlace(new LocalizationKey(greeting).Text));
            // The greeting of the other hour must be absent too; finding the right one alone would
            // not show that the hour decides.
            Assert.Null(Widget.FindPlace(new LocalizationKey(greetingAtAnotherHour).Text));
            run.Answer(LocalizationEnum.HORSE_TALK_STAND).Step(200).Picture($"{picture} reply");
            Assert.Contains(SceneLoader.FindAll<Label>(), label => label.Text == reply);
            run.ReadOn();
        }
    }

    /// <summary>
    /// Tried in the open, at The Withers and in the narrow space of a stable, since the step back
    /// needs free ground.
    /// </summary>
    [Theory]
    [InlineData("Wetfoot Meadow", 30, -94)]
    [InlineData("The Withers", 45, 55)]
    [InlineData("Stable at Lastgate", 1.4f, 4.6f)]
    public void Whoever_has_just_got_off_steps_back_before_the_horse_turns_its_head_to_them(string area, float x, float z)
    {
        using var run = Begin(area);
        Rider.Controller.TeleportTo(SightsTests.OnGround(new Vector2(x, z)));
        // Horse and rider start on the same spot, so that mounting and getting off happen exactly
        // at the chosen place.
        OwnHorse.Mover.TeleportTo(Rider.Transform.Position, out _);
        Rider.Horse.Mount(OwnHorse);
        run.Step(120).OnFoot();
        Ask(run, "speech").StepUntil(() => SceneLoader.FindAll<DialogueView>().Any()).Step(60).Picture($"talk on foot {area}");
        // Measured in the horse's own space, where Z points ahead: the rider must stand straight
        // in front, 1.6 to 2.2 away, whichever way the horse faces.
        var seen = OwnHorse.Transform.ToLocal(Rider.Transform.Position);
        Assert.Equal(0, seen.X, 0.1f);
        Assert.InRange(seen.Z, 1.6f, 2.2f);
    }

    [Fact]
    public void Beside_a_shelter_no_post_or_lamp_comes_between_the_view_and_the_act_of_care()
    {
        using var run = BeginInTheOpen();
        var shelter = SceneLoader.Active.Roots.SelectMany(root => root.Descend()).First(thing => thing.Name == "Carrier's stop").Transform;
        // Places are given in the shelter's own space, so the scene stays beside its posts even if
        // the shelter is moved or turned in the area. Rider and horse are one unit apart.
        Rider.Controller.TeleportTo(shelter.ToWorld(new Vector3(1.2f, 0, 2.6f)));
        OwnHorse.Mover.TeleportTo(shelter.ToWorld(new Vector3(1.2f, 0, 3.6f)), out _);
        OwnHorse.Transform.Rotation = shelter.Rotation * Turn.Yaw(-121);
        Owner.Horses.ForceSetFriendShipLevel(Entry, 3, null);
        var carrot = Assets.Get<AssetDBEntryAsset>("Carrot");
        Owner.Items.AddItem(carrot);
        foreach (var icon in new[] { "brush", "carrot", "petting", "hug" })
        {
            Ask(run, icon).Step(30);
            // Of the four acts, the carrot alone goes through a menu. For the others there is no
            // window, and the null check lets them pass straight on to the scene.
            SceneLoader.FindAll<ContextMenuWindow>().SingleOrDefault()?.SelectAndClose(carrot);
            run.StepUntil(() => Hands.Enabled).Step(70).Picture($"{icon} beside a shelter");
            // The share comes from 12 by 5 rays, so at most 8 of the 60 may be blocked: 8/60 is
            // about 0.13, while 9/60 is 0.15 and fails.
            Assert.True(ShareFilled() < 0.15f, $"{icon}: {ShareFilled()} of the picture is filled");
            run.StepUntil(() => !IsWatching).Step(240).Picture($"after {icon} beside a shelter");
        }

        static float ShareFilled()
        {
            // Rays end at 80 percent of the way from the camera to the rider, so that what stands
            // close to the rider isn't counted as blocking the view.
            var (eye, depth) = (Camera.Main!.Transform.Position, Vector3.Distance(Camera.Main.Transform.Position, Rider.Transform.Position) * 0.8f);
            var around = new Surroundings(Rider.Transform.Position, 8, Layers.All);
            return (float)(from across in Enumerable.Range(0, 12)
                           from up in Enumerable.Range(3, 5)
                           select Camera.Main.RayThrough(new Vector2((across + 0.5f) / 12 * Display.Width, (up + 0.5f) / 8 * Display.Height)).Direction)
                .Average(direction => around.FreeShare(eye, eye + (direction * depth)) < 1 ? 1 : 0);
        }
    }

    /// <summary>
    /// Points tell whose ride was counted. Both horses start at 200; a finished ride adds 25 and a
    /// talk adds 8. So the first ends at 225, and the other goes from 208 to 233.
    /// </summary>
    [Fact]
    public void Each_horse_is_ridden_out_once_a_day_and_gains_by_its_own_ride()
    {
        using var run = BeginInTheOpen();
        var other = Place(Own(NewHorse()), -2, 4);
        // Entries are kept instead of horse objects, so both can still be read by the same index
        // after the main horse has been changed and changed back.
        HorseEntry[] herd = [Entry, other.HorseData.Data!.Entry!];
        Array.ForEach(herd, horse => Owner.Horses.ForceSetFriendShipLevel(horse, 3, null));

        using var ears = new Ears("HorseInteraction OnEvent, Target: ActiveHorse, EventType: MountQuest");
        Choose(OpenWheel(run, OwnHorse).Picture("whole wheel"), "signpost").Step(90).Picture("ride out");
        Assert.Empty(ears.Unheard);
        // With one ride under way, asking the other horse must not use up its chance for the day:
        // its standing is still (200, true).
        Choose(OpenWheel(run, other), "signpost").Step(30).Picture("another ride is on").Press(Key.Escape).Step(30);
        Assert.Equal([(200, false), (200, true)], herd.Select(Standing));

        // On the way, a word with the other one, and a change to it and back.
        Choose(OpenWheel(run, other), "speech").Step(320).Answer(LocalizationEnum.HORSE_TALK_STAND).Step(200).ReadOn();
        // The main horse is changed and changed back before the ride ends, to show that the 25
        // points still go to the horse that was asked.
        Factory.BringAsActive(herd[1]);
        Factory.BringAsActive(herd[0]);
        run.Step(30);
        Finish();
        Assert.Single(OwnHorse.SceneObject.GetAllInChildren<FriendshipHeartIcon>());
        Assert.Equal([(225, false), (208, true)], herd.Select(Standing));
        Choose(OpenWheel(run, other), "signpost").Step(90);
        Finish();
        Assert.Equal([(225, false), (233, false)], herd.Select(Standing));

        static (int Points, bool MayAsk) Standing(HorseEntry horse) =>
            (Owner.Horses.GetFriendship(horse), Owner.Horses.EmoteFriendshipable(horse, (int)EmotePlayerHorseType.MountQuest));

        // Relies on exactly one animal quest being active. With none or two, Single throws, so
        // call it while a ride is on.
        static void Finish() => Owner.Quests2.ForceFinishQuest(
            Assets.AllOf<Quest2Asset>().Single(quest => quest.Type == QuestType.AnimalQuest && Owner.Quests2.IsQuestActive(quest)));
    }

    [Fact]
    public void The_rider_gets_to_the_horse_from_every_side()
    {
        using var run = BeginInTheOpen();
        // Eight starting points, 45 degrees apart and 2.5 from the horse. There is no assertion:
        // the test passes when each scene reaches its first stroke and then its end.
        for (var side = 0; side < 360; side += 45)
        {
            Rider.Controller.TeleportTo(OwnHorse.Transform.ToWorld(Vector3.Transform(new Vector3(0, 0, 2.5f), Turn.Yaw(side))));
            Brush(run).StepUntil(() => !IsWatching);
        }
    }

    /// <summary>
    /// Interrupts care in four ways: a tap right after the choice, switching the player off and on,
    /// opening a window, and leaving for another area. Control is checked after each one.
    /// </summary>
    [Fact]
    public void Care_that_is_cut_short_gives_nothing_and_leaves_the_player_in_control()
    {
        using var run = BeginInTheOpen();
        Choose(OpenWheel(run, OwnHorse), "brush").Tap(Thumb).Step(5);
        AssertInControl(run);

        Brush(run).Step(30);
        GameLevel.Instance!.TogglePlayerAndPets(false);
        run.Step(10);
        GameLevel.Instance.TogglePlayerAndPets(true);
        AssertInControl(run);
        // Read after two broken scenes, before the window and the change of area are tried.
        Assert.Equal(0, Points);

        Brush(run);
        Screens.OpenWindow(Assets.Get<WindowHandle>("Game menu"));
        // The window stays open for 320 steps before Escape, so the scene has to end cleanly
        // beneath it and not merely resume in time.
        AssertInControl(run.Step(320).Press(Key.Escape));

        Brush(run);
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wornstone"));
        AssertInControl(run.WaitForArea("Wornstone"));
    }

    /// <summary>
    /// Emotes at two levels of friendship: on celebrating, the rider moves alone; at level 5 the
    /// horse joins the dance. The emoji goes by itself, the dance ends by a tap.
    /// </summary>
    [Fact]
    public void Emojis_come_and_go_and_the_best_friend_dances_along_until_a_tap()
    {
        using var run = BeginInTheOpen();
        Open(LocalizationEnum.HUD_EMOJIS).Picture("emojis");
        Choose(run, "emoji love").Step(40).Picture("emoji");
        Assert.Equal("emoji love", SceneLoader.FindAll<EmojiEmitter>().Single().Get<SpriteRenderer>()!.Sprite!.Name);
        run.StepUntil(() => !SceneLoader.FindAll<EmojiEmitter>().Any(), mostSeconds: 3);

        Choose(Open(LocalizationEnum.HUD_EMOTES).Picture("emotes"), "celebrate").Step(30).Picture("celebrating");
        Assert.Equal((true, false), (Rider.Animator.IsInOneShot, OwnHorse.Anims.IsInOneShot));
        run.StepUntil(() => !IsWatching);

        // Left alone in the yard it would graze on in the middle of the dance.
        Owner.Horses.ForceSetFriendShipLevel(Entry, 5, null);
        // Grazing is set on purpose just before the dance, so that the horse has something to be
        // called away from. While dancing it must be in the plain Tame state.
        OwnHorse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        // 750 steps in all, long enough to show that the dance repeats until it is stopped.
        Choose(Open(LocalizationEnum.HUD_EMOTES), "dance").Step(405).Picture("dance").Step(45).Picture("dance 2").Step(300);
        Assert.True(Rider.Animator.IsInLoopingState && OwnHorse.Anims.IsInLoopingState);
        Assert.Equal(HorseFSM.AIStates.Tame, OwnHorse.FSM.CurrentState);
        AssertInControl(run.Tap(Thumb).Step(60));
        Assert.NotEqual(HorseFSM.AIStates.Tame, OwnHorse.FSM.CurrentState);

        GameRun Open(LocalizationEnum button) => run.Tap(button).Step(40);
    }

    /// <summary>
    /// Fails if anything of a scene is left over: a cutscene, an open window, a skill gate, a
    /// hidden rider or a stick that doesn't move the rider. It moves the rider, so positions noted
    /// before the call no longer hold. HorseTests does not use it.
    /// </summary>
    internal static void AssertInControl(GameRun run)
    {
        run.Step(StepsOfFlyingStars);
        Assert.Equal((false, true, false), (IsWatching, Screens.IsScreenFree, Rider.Horse.UsingSkillGate));
        var before = Rider.Transform.Position;
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(-60, -60)).Step(110).LetGo().Step(40);
        Assert.True(Rider.SceneObject.IsActive);
        // At least 0.5 shows that the input works. The upper limit of 20 catches a rider who was
        // thrown to another place instead of walking.
        Assert.InRange(Vector3.Distance(before, Rider.Transform.Position), 0.5f, 20);
    }

    private static GameRun BeginInTheOpen()
    {
        var run = Begin(new RunOptions { SceneName = "Wetfoot Meadow", TestStart = WithoutBoost });
        // Rider and horse are set apart on open ground, and 90 steps let them and the camera
        // settle before the first press on the screen.
        Rider.Controller.TeleportTo(Beside(0, 14));
        OwnHorse.Mover.TeleportTo(Beside(2, 2), out _);
        return run.Step(90);
    }

    private static GameRun OpenWheel(GameRun run, Horse horse) =>
        run.Step(StepsOfFlyingStars).Hold(OnScreen(horse.Transform.Position + Vector3.UnitY))
            .StepUntil(() => Wheel is not null, 2, "an open wheel").LetGo().Step(30);

    /// <summary>Also when the horse is out of view.</summary>
    private static GameRun Ask(GameRun run, string icon)
    {
        // Waits first, as input is held back while points are still flying into their bar.
        run.Step(StepsOfFlyingStars);
        // Raises the long press directly for the rider's own horse. Other animals need OpenWheel,
        // which presses on the screen and so needs the animal in view.
        EventManager<Player.LongPressEvent>.Invoke(new(OwnHorse.SceneObject));
        return Choose(run.Step(30), icon);
    }

    /// <summary>
    /// Returns in the middle of the scene, with the hands already at work; the caller has to wait
    /// for its end or cut it short.
    /// </summary>
    private static GameRun Brush(GameRun run) => Ask(run, "brush").StepUntil(() => Hands.Enabled, what: "the first stroke");

    /// <summary>
    /// Needs an open wheel and exactly one button with that sprite; otherwise it throws at once.
    /// The tap is only sent, so callers step on to see its effect.
    /// </summary>
    internal static GameRun Choose(GameRun run, string icon)
    {
        var place = Wheel!.SceneObject.GetAllInChildren<EmojiIcon>().Single(button => button.Image.Sprite!.Name == icon).Transform.Position;
        return run.Tap(new Vector2(place.X, place.Y));
    }
}
