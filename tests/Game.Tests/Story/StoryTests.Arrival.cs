/*
 * Plays the first chapters in order, from the cart through the first cob and the ride round the
 * Dribble to the stone at Wornstone. The methods share _run and the player's progress, so each
 * expects the state that the one before has left. Told checks the task that the tracker names
 * between the actions, and Restart, placed between chapters, proves that progress outlasts a
 * session. FromTheCartToMaud also serves the tests of mishaps as their way in.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>From the carrier's cart to the key of the farm.</summary>
public sealed partial class StoryTests
{
    private static bool IsDay => Level<GameTimeManager>().IsDayTime;

    private void FromTheCartToMaud()
    {
        Assert.Empty(Owner.Horses.Befriended);
        _run.Picture("mirror").Tap(LocalizationEnum.LOOKS_DONE).Step(40).Do(BefriendingVerbs.Name()).Step(100).Picture("the cart drives off");
        // The rider must be within one unit of the cart's height, neither sunk into it nor
        // floating above.
        Assert.InRange(Verbs.Find("carrier")!.Transform.Find("cart")!.Position.Y - Rider.Transform.Position.Y, -1, 1);
        _run.Step(300).Picture("Pappus comes down").Answer(LocalizationEnum.QUEST_KETTLE_ASK_SEED).Do(StoryVerbs.ReadLines()).Picture("walking");
        _run.Drag(Thumb, Thumb + new Vector2(0, 80), seconds: 1);
        Assert.Equal((true, true), (IsDay, Shows(LocalizationEnum.HUD_MENU)));
        // Buttons that the story has not yet introduced must stay hidden; later chapters assert
        // that they have come.
        Assert.DoesNotContain([LocalizationEnum.HUD_WHISTLE, LocalizationEnum.HUD_LEVEL_MAP, LocalizationEnum.MENU_HERD], Shows);

        Told(LocalizationEnum.QUEST_KETTLE_APPLES);
        _run.Do(StoryVerbs.GoUntilTaught("first"), 60).Picture("picking up").Tap("button").StepUntil(() => Owned("Windfall apple") == 1);
        // One apple was picked up by the button, so gathering stops at three in all. Tests that
        // build on this method count on those three.
        _run.Do(StoryVerbs.Gather(Wilderness.Apple, 3).TakeWhile(_ => Owned("Windfall apple") < 3), 90).LetGo();
        _run.StepUntil(() => Shown<TutorialMainMenu>().Any()).Step(90).Picture("the menu").Tap(LocalizationEnum.HUD_MENU).Step(30);
        Told(LocalizationEnum.QUEST_KETTLE_MAUD);
        _run.Do(StoryVerbs.GoUntilTaught("Maud"), 60).Picture("talking").TapOn(Villager("Maud")).Tap(Quests.GetCurrentQuest()!.Title);
        _run.Answer(LocalizationEnum.QUEST_KETTLE_ASK_WHOSE);
        Told(LocalizationEnum.QUEST_KETTLE_BEFRIEND);
    }

    private void KettleHorseGate()
    {
        FromTheCartToMaud();
        Restart();

        var cob = Assert.Single(SceneLoader.FindAll<Horse>());
        var bones = cob.SceneObject.GetInChildren<SkeletonPose>()!;
        // The tracker's goal must point at the cob and at nothing else.
        Assert.Equal([cob.Transform], Shown<QuestGoals>().Single().Open);
        _run.Do(BefriendingVerbs.Approach(cob), 90).Step(150).Picture("a new button").Do(BefriendingVerbs.Throw(Wilderness.Apple));
        _run.StepUntil(() => CanBeRead("walk")).Picture("she eats");
        // The height is taken in the model's own space, so the slope of the ground plays no part:
        // a head between 0 and 1 is down at the apple.
        Assert.InRange(bones.InModel(bones.Skeleton!.IndexOf("Head")).Position.Y, 0, 1);
        _run.StepUntil(() => cob.Wild.IsAlerted).Step(20).Picture("she looks");
        Assert.Equal("hold still", Hint());
        // Creeping nearer is dared only while she is interested, which is what the hint to hold
        // still teaches.
        _run.Do(BefriendingVerbs.Creep(cob, Wilderness.Apple, dares: () => cob.Wild.IsInterested), 120).Do(BefriendingVerbs.Touch(), 60);
        Assert.Equal("none", Hint());
        Told(LocalizationEnum.QUEST_KETTLE_NAME).Do(StoryVerbs.Adopt(cob), 60).Step(90).Do(StoryVerbs.ReadLines());
        Assert.Equal("Lastgate Cob", OwnHorse.HorseData.Data!.Breed.Name);

        // Single makes this fail unless exactly one hint is active; "none" is itself the name of
        // such a child.
        static string Hint() => Verbs.Find("Maud's hints")!.Transform.Children.Single(hint => hint.SceneObject.IsActive).SceneObject.Name;

        // A hint that is still fading in is active but not legible, hence the alpha above 0.3.
        // Each poll also marks the skeleton as seen in the current step, because the head's
        // position is read right after the wait.
        bool CanBeRead(string hint)
        {
            bones.SeenInStep = Clock.Step;
            return Verbs.Find("Maud's hints")!.Transform.Find(hint)!.SceneObject is { IsActive: true } words && words.Get<CanvasGroup>()!.Alpha > 0.3f;
        }
    }

    private void RoundTheDribble()
    {
        // Who has been away since the first chapter comes back in the saddle.
        (Rider.Horse.IsMounted ? _run : Told(LocalizationEnum.QUEST_DRIBBLE_MOUNT).Do(Verbs.Mount(), 60)).Step(300);
        Assert.True(Shows(LocalizationEnum.MENU_HERD));
        Told(LocalizationEnum.QUEST_DRIBBLE_BRIDGE);
        GoInto("At the plank bridge");
        Told(LocalizationEnum.QUEST_DRIBBLE_FORD);
        GoInto("At the ford of the Dribble");
        Told(LocalizationEnum.QUEST_DRIBBLE_WHISTLE);
        // The player gets down and walks away from the horse first, so that the whistle has a
        // distance to bridge.
        Dismount().Drag(Thumb, Thumb - new Vector2(0, 120), seconds: 3).Tap(LocalizationEnum.HUD_WHISTLE);
        Told(LocalizationEnum.QUEST_DRIBBLE_IGNACE);
        Ask("Ignace");
        Told(LocalizationEnum.QUEST_DRIBBLE_KIT);
        Restart();

        RideTo("Wornstone");
        Ask("Kit").Answer(LocalizationEnum.KIT_ASK_1);
        Told(LocalizationEnum.QUEST_DRIBBLE_OFFICE);
        Assert.True(Shows(LocalizationEnum.HUD_EMOJIS));
        Ask("Dorothea").Do(StoryVerbs.ReadLines());
    }

    private void AStoneWithADipInIt()
    {
        RideTo("Wornstone");
        Told(LocalizationEnum.QUEST_STONE_TOUCH);
        // Waits until the rider is back on foot, since the touch takes over the movement and Tobit
        // could not be reached before it ends.
        _run.TalkTo("dip in the stone").Step(150).Picture("a hand on the stone").StepUntil(() => Rider.Controller.MovementType == PlayerMoveType.Foot);
        Told(LocalizationEnum.QUEST_STONE_TOBIT);
        Ask("Tobit");
        Told(LocalizationEnum.QUEST_STONE_MINA);
        Restart();

        RideTo("Wornstone");
        Assert.True(IsDay && Shows(LocalizationEnum.HUD_LEVEL_MAP));
        Ask("Mina");
        Told(LocalizationEnum.QUEST_STONE_PERPETUA);
        Ask("Perpetua");
        Told(LocalizationEnum.QUEST_STONE_SIGN);
        Ask("Dorothea").Do(StoryVerbs.ReadLines());
    }
}
