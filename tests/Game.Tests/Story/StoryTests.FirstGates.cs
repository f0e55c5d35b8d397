/*
 * Plays four quests in the middle of the story, from clearing Lastgate to trading flour for fish.
 * Each chapter waits with Told for the tracker to name a task before doing it, so a step out of
 * order fails there. Restart comes once in each and puts a new run into _run, after which the
 * chapter must be able to go on from the saved profile. The animals are won through Win, which the
 * later quests use as well.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>From the nettles of Lastgate to the second open gate.</summary>
public sealed partial class StoryTests
{
    private void Lastgate()
    {
        Told(LocalizationEnum.QUEST_FARM_JOSS);
        RideTo("Lastgate");
        // Decorating must not be offered before the talk with Joss.
        Assert.False(Shows(LocalizationEnum.HUD_DECORATE));
        Ask("Joss");
        Told(LocalizationEnum.QUEST_FARM_CLEAR).TalkTo("Nettle patch").Step(90);
        Restart();

        // The restart fell in the middle of the clearing. What is cleared from here on must bring
        // the tracker to the bench.
        RideTo("Lastgate").TalkTo("Nettle patch").Step(90);
        ReadOn().TalkTo("Fallen branch").Step(90);
        Told(LocalizationEnum.QUEST_FARM_BENCH);
        // Checked before the bench is set down, while the task still calls for the button.
        Assert.True(Atlas.Hud.SceneObject.GetInChildren<HUDDecorateButton>()!.Get<UIStandardButton>()!.Flashing);
        SetDownTheBench();
        Told(LocalizationEnum.QUEST_FARM_STOVE);
        RideTo("Kitchen at Lastgate").TalkTo("Iron stove").Step(120);
        Told(LocalizationEnum.QUEST_FARM_LETTER).TalkTo("letter").Answer(LocalizationEnum.QUEST_FARM_FOLD);
        Told(LocalizationEnum.QUEST_FARM_GATE);
        RideTo("Lastgate");
        Ask("Joss").Answer(LocalizationEnum.QUEST_FARM_ASK_GATE).Do(StoryVerbs.ReadLines());
    }

    private void SomeoneAtTheGate()
    {
        Told(LocalizationEnum.QUEST_SOMEONE_PRINTS);
        RideTo("Lastgate");
        GoInto("At the wet hoofprints", 2).Step(40).Picture("hoofprints");
        // Exactly one lesson window must be up, and the game is restarted with it open.
        Assert.Single(Shown<TutorialControllerWindow2>());
        Restart();

        // The lesson held the player up before the last prints.
        Mount();
        // The prints are numbered downwards, 2, 1 and 0, the last being the default. The first is
        // repeated because GoInto stops short when a window opens.
        GoInto("At the wet hoofprints", 2);
        GoInto("At the wet hoofprints", 1);
        GoInto("At the wet hoofprints");
        Told(LocalizationEnum.QUEST_SOMEONE_SIT).TalkTo("bench by the gate").Do(StoryVerbs.ReadLines());
        _run.Step(60 * 9).Picture("she comes").Step(60 * 12).Picture("she waits");
        // Fails if either holds: it must be night and the player must be off the horse.
        Assert.False(IsDay || Rider.Horse.IsMounted);
        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, Verbs.Find("grass for the horse")!.Transform.Position), 0, 1);
        // The mare stands close to the gate, yet at least 1 away from its middle.
        Assert.InRange(Vector3.Distance(Verbs.Find("mare")!.Transform.Position, Verbs.Find("The fifth gate")!.Transform.Position), 1, 4);
        _run.Step(60 * 12).Answer(LocalizationEnum.QUEST_SOMEONE_WHY).Do(StoryVerbs.ReadLines());
        ReadOn().Step(60 * 12);
        ReadOn().AssertPlayable();
    }

    private void TheOwlsTenancy()
    {
        Told(LocalizationEnum.QUEST_OWL_FEN);
        RideTo("Mutterwood");
        Ask("Fen").Answer(LocalizationEnum.QUEST_OWL_EMPTY);
        Told(LocalizationEnum.QUEST_OWL_HEDGEPIG);
        Win("Fen's hedgepig", "Wild strawberry");
        Told(LocalizationEnum.QUEST_OWL_TRAIL);
        GoInto("At the end of Fen's trail");
        Pass("Fen's trail");
        Told(LocalizationEnum.QUEST_OWL_SQUIRREL);
        Restart();

        RideTo("Mutterwood");
        // The hedgepig was won before the restart, so Win may have to agree to the squirrel taking
        // its place.
        Win("Fen's squirrel", "Hazelnut");
        Told(LocalizationEnum.QUEST_OWL_CLIMB);
        GoInto("Behind the Chairman");
        Pass("Fen's climb");
        // The box is made before Fen is asked, as the tracker must first say to bring it.
        MakeTheOwlBox();
        Ask("Fen").Do(StoryVerbs.ReadLines());
    }

    private void FlourForFish()
    {
        Told(LocalizationEnum.QUEST_FLOUR_IGNACE);
        RideTo("Wetfoot Meadow");
        Mount();
        Ask("Ignace").Answer(LocalizationEnum.QUEST_FLOUR_YOURSELF);
        Told(LocalizationEnum.QUEST_FLOUR_CARRY);
        RideTo("Low Tidings");
        Ask("Marisol").Answer(LocalizationEnum.QUEST_FLOUR_EATING);
        Told(LocalizationEnum.QUEST_FLOUR_FISH);
        Restart();

        RideTo("Wetfoot Meadow");
        Mount();
        Ask("Ignace");
        Told(LocalizationEnum.QUEST_FLOUR_ASK_HIM);
        // Ignace is asked twice in a row. Told in between makes sure that the first talk has moved
        // the quest on.
        Ask("Ignace");
        Told(LocalizationEnum.QUEST_FLOUR_ASK_HER);
        RideTo("Low Tidings");
        Ask("Marisol").Answer(LocalizationEnum.QUEST_FLOUR_TABLE).Do(StoryVerbs.ReadLines());
        // Both goods must have been handed over, with nothing left behind in the player's
        // belongings.
        Assert.Equal((0, 0), (Owned("Sack of flour"), Owned("Parcel of herring")));
    }

    /// <summary>
    /// Fails unless exactly one wild animal in the loaded scenes comes from a spawner of that name,
    /// so travel to its area first. Animals without a spawner are passed over.
    /// </summary>
    private static IBefriendable LivesAt(string home) =>
        SceneLoader.FindAll<WildAnimal>().Single(wild => wild.Spawner?.SceneObject.Name == home).SceneObject.Get<IBefriendable>()!;

    /// <summary>
    /// Nothing is checked here. The caller sees that the bench stands when the tracker asks for the
    /// stove.
    /// </summary>
    private void SetDownTheBench()
    {
        _run.GoTo("from the house").Decorate().PickFromMenu("Wooden bench").LetGlide();
        _run.ClickAt(new Vector3(2, 1, -2)).Tap(LocalizationEnum.DECORATE_PLACE).LetGlide().Tap(LocalizationEnum.DECORATE_DONE).Step(90);
    }

    private void MakeTheOwlBox()
    {
        // No recipe is picked, so this relies on the owl box being the one shown when crafting
        // opens.
        Told(LocalizationEnum.QUEST_OWL_MAKE).Tap(LocalizationEnum.HUD_CRAFT).Step(30).Tap(LocalizationEnum.CRAFTING_MAKE).Step(300);
        Told(LocalizationEnum.QUEST_OWL_BRING);
    }

    /// <summary>Befriends and names the animal of that spawner.</summary>
    private void Win(string home, string treat)
    {
        // Looked up once and kept, so that the animal adopted is the one befriended.
        var animal = LivesAt(home);
        Dismount().Do(BefriendingVerbs.Befriend(animal, Thing(treat)), 300);
        ReadOn().Do(StoryVerbs.Adopt(animal), 60).Step(60);
        // The question is not certain to come, so it is answered only when it shows.
        if (Shows(LocalizationEnum.APP_YES))
        {
            // It comes along in place of the one before.
            _run.Tap(LocalizationEnum.APP_YES).Step(60);
        }
    }

    /// <summary>Clicks a skill gate that is near, and waits for the animal to be done.</summary>
    private void Pass(string gate) => _run.Step(60).Picture(gate).TapOn(Verbs.Find(gate)!, height: 1.2f).Step(60 * 9);
}
