/*
 * Plays talks in a running game and checks what is said, how letters and answers appear and where
 * taps go. A test starts a run with Play, hands a talk to the level's DialogueManager or turns the
 * rider to somebody, then moves the game on with Step, Tap and ReadOn before it looks at the
 * screen. The numbers of steps are therefore part of what is checked. Dialogues and Line look
 * their object up at every use, so they need a run whose area has arrived.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class DialogueTests
{
    /// <summary>
    /// A point on the screen away from the answers: a tap here may hurry a line along, but must not
    /// choose between two answers.
    /// </summary>
    private static readonly Vector2 Sky = new(667, 650);

    private static DialogueManager Dialogues => Level<DialogueManager>();

    /// <summary>
    /// Throws unless exactly one typed text is showing, so it can only be read while a single line
    /// is open.
    /// </summary>
    private static Label Line => Shown<TypedText>().Single().Get<Label>()!;

    [Fact]
    public void Everybody_has_something_new_to_say_during_the_story_and_after_it()
    {
        using var run = Errands.Play("Wornstone");
        var talks = Assets.AllOf<FlowGraphNPCAgent>().Where(talk => talk.FindNode<NPCMenuNode>() is not null && talk.FindNode<QuestBusinessNode>() is not null);
        Assert.All(talks, talk => Assert.Equal(3, talk.FindNodes<TextByQuestNode>().Count()));

        // The rows follow the story. Quests are only ever finished here, never taken back, so a
        // row moved up would find the story already past it.
        foreach (var (next, question, news) in new[]
        {
            ("Lastgate", LocalizationEnum.KIT_ASK_2, LocalizationEnum.KIT_REPLY_2),
            ("String", LocalizationEnum.KIT_ASK_DURING, LocalizationEnum.KIT_REPLY_DURING),
            ("The Far Hay Rack", LocalizationEnum.KIT_ASK_AFTER, LocalizationEnum.KIT_REPLY_AFTER),
        })
        {
            // Finishes all that the named quest comes after, but not the quest itself, which puts
            // the story right before it.
            Errands.SkipWhatComesBefore(Errands.Quest(next));
            run.Step(60).Do(StoryVerbs.ReadThrough(), 120).JumpTo("Kit").TalkTo("Kit").Answer(question).Step(240).Picture($"Kit before {next}");
            Assert.Contains(new LocalizationKey(news).Text, Errands.TextOf(Errands.Shown<DialogueView>().Single().SceneObject), StringComparison.Ordinal);
            run.Answer(LocalizationEnum.TALK_BYE);
        }
    }

    [Fact]
    public void A_line_appears_letter_by_letter_and_only_a_lone_answer_is_chosen_by_any_tap()
    {
        using var run = Play("Wetfoot Meadow");
        var (maud, chosen) = (Assets.Get<ActorProfile>("Maud"), new List<string>());
        // Every answer notes the text of its line, not its own, so the list shows in which order
        // the lines were answered.
        void Say(string text, params string[] answers) => Dialogues.CreateCharacterDialogue(
            new("Maud", text), answers.Select(answer => new DialogueView.Option(answer, _ => chosen.Add(text))), maud);

        // Third is handed in before Second and yet expected after it: of the talks that wait
        // behind the open one, the newest comes first.
        Say("First, and long enough to take its time.", "Yes", "No");
        Say("Third.", "");
        Say("Second.", "");
        run.Step(40);
        var figure = Shown<DialoguePortrait>().Single().Figure;
        // After 40 steps, 12 to 30 of the line's 40 characters must be visible, and no answer may
        // be there yet.
        Assert.InRange(Line.VisibleCharacters, 12, 30);
        Assert.Null(Widget.FindPlace("Yes"));

        run.Tap(Sky);
        Assert.Null(Widget.FindPlace("Yes"));
        // With the line complete, a tap beside the answers must choose nothing, since there are
        // two. The tap on Yes then has only a tenth of a second to find its button.
        run.Step(30).Tap(Sky);
        Assert.Empty(chosen);
        run.Tap("Yes", mostSeconds: 0.1f).Step(5);

        // A window that cuts the opening short does not leave the talk stuck.
        Dialogues.ShowInformation("", "", "Fine", null, showBackground: true);
        Screens.HideAllWindows();
        run.Step(60);
        Screens.ShowAllWindows();
        run.Step(30).Tap("Fine").Step(60);
        // The same figure object proves that the portrait outlived the interruption instead of
        // being built anew.
        Assert.Same(figure, Shown<DialoguePortrait>().Single().Figure);
        run.ReadOn();
        Assert.Equal(["First, and long enough to take its time.", "Second.", "Third."], chosen);
        Assert.Empty(SceneLoader.FindAll<DialogueView>());
    }

    [Fact]
    public void One_click_too_many_at_the_end_of_a_talk_leads_the_rider_nowhere()
    {
        using var run = Play("Wetfoot Meadow");
        var (ground, place) = (new Vector2(450, 200), Rider.Transform.Position);
        Dialogues.Say(Assets.Get<ActorProfile>("Maud"), ["One."], () => { });
        // The first tap ends the talk. The second, about ten steps later, must not move the rider,
        // and the third, some thirty steps after that, must, so the pause after a talk has to end
        // in between.
        run.Step(60).Tap(ground).Step(10);
        Assert.Empty(SceneLoader.FindAll<DialogueView>());
        run.Tap(ground).Step(30);
        Assert.Equal(place, Rider.Transform.Position);
        run.Tap(ground).Step(30);
        Assert.NotEqual(place, Rider.Transform.Position);
    }

    [Fact]
    public void Signs_over_heads_rest_while_somebody_speaks_on_a_ground_of_their_own()
    {
        using var run = Play("Wetfoot Meadow");
        // A resting sign still exists and is only scaled to zero, so finding the component proves
        // nothing and its scale has to be looked at.
        bool AreSignsSeen() => SceneLoader.FindAll<OverheadSign>().Any(sign => sign.Transform.LocalScale != Vector3.Zero);
        run.Step(5);
        Assert.True(AreSignsSeen());

        Dialogues.Say(Assets.Get<ActorProfile>("Maud"), ["One.", "Two."], () => { });
        run.Step(5);
        var ground = Shown<DialoguePortrait>().Single().SceneObject.GetAllInChildren<Image>().Select(image => image.Color);
        Assert.Contains(Assets.Get<Panel>("Behind Maud").Fill.Top, ground);
        // The condition is checked at every step of the reading. If a sign shows up while the talk
        // is open, the reading stops early, the window stays, and the next assertion fails.
        run.Do(Verbs.ReadOn().TakeWhile(_ => Shown<DialogueView>().Any() && !AreSignsSeen())).Step(10);
        Assert.Empty(SceneLoader.FindAll<DialogueView>());
        Assert.True(AreSignsSeen());
    }

    [Fact]
    public void Names_are_filled_into_texts()
    {
        using var run = Play("Wetfoot Meadow");
        // The cases cover a key used twice, a horse by its number, and keys that cannot be filled:
        // {horseId=one}, {0} and {taskItem} must come back unchanged. Number 99 reads as Hästus
        // rather than staying a key.
        var name = Owner.Profile.FirstName;
        (string Text, string Filled)[] cases =
        [
            ("{playerFirstName}, {playerFirstName}", $"{name}, {name}"),
            ("{horseId=1} and {horseId=99}", "Barleyboots and Hästus"),
            ("{activeHorseName} {latestFoalName}", "Barleyboots Fölis"),
            ("{horseId=one} {0} {taskItem}", "{horseId=one} {0} {taskItem}"),
        ];
        Assert.Equal(cases.Select(each => each.Filled), cases.Select(each => Dialogues.FilterReplaceKeys(each.Text)));
    }
}
