/*
 * Checks graphs that tell stories: conversations with answers, greetings of friends, quests and
 * harmony rewards. The tests play the part of the player, stepping until a dialogue or window
 * should be up, tapping an answer and then reading coins, friendship points or quest state. Who is
 * speaking is read off the labels of the open dialogue views by Shows. The quest test runs on
 * content of its own, added to the usual folder before its Workshop is built.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class StoryNodeTests : PlayerTests
{
    /// <summary>
    /// Both quests inherit their type and the hidden finish display from _errand. Ladder has one
    /// task, which counts Workshop Visits against One rung, a parameter that defaults to 1, so a
    /// single visit fulfils it. The titles are existing localization keys, which lets the test
    /// choose Ladder by answering with WORKSHOP_THANKS.
    /// </summary>
    private const string TwoQuests = """
        _errand: {is: Quest2Asset, type: AnimalQuest, hideQuestFinishedDisplay: yes}
        Ladder: {extends: _errand, guid: 0c6f1d52-62a1-4b7e-9d11-000000000001, title: WORKSHOP_THANKS, tasks: [Rungs]}
        Bucket: {extends: _errand, guid: 0c6f1d52-62a1-4b7e-9d11-000000000002, title: APP_NO}
        Rungs: {is: Quest2CounterTaskAsset, guid: 0c6f1d52-62a1-4b7e-9d11-000000000003, description: APP_YES, value: Workshop Visits, targetValue: One rung}
        One rung: {is: StorageParameterInt, guid: 0c6f1d52-62a1-4b7e-9d11-000000000004, storage: Session, defaultValue: 1}
        """;

    [Fact]
    public void Two_people_who_run_one_graph_keep_their_own_speakers_overrides_and_answers()
    {
        using var workshop = new Workshop();
        var coins = Owner.Currency.Soft;
        foreach (var (name, wage) in new[] { ("Maud", 1), ("Joss", 10) })
        {
            // A new set per person: both run the same graph asset, so only these overrides tell
            // their speaker and wage apart.
            var overrides = new FlowOverrides();
            overrides.Assets[Assets.Get<FlowOverrideId>("Workshop Speaker")] = Assets.Get<ActorProfile>(name);
            overrides.Ints[Assets.Get<FlowOverrideId>("Workshop Apples")] = wage;
            SceneObject.Create(name).Add<FlowGraphAddComponentBehaviour>().Init(Assets.Get<FlowGraph>("Workshop Talk"), overrides);
        }

        var speakers = new List<string>();
        // Ends once both graphs have reported, or after five rounds, so that a conversation that
        // never ends fails the check below instead of hanging.
        while (workshop.Heard.Count < 2 && speakers.Count < 5)
        {
            workshop.Run.Step(150);
            speakers.Add(Shows("Maud") ? "Maud" : Shows("Joss") ? "Joss" : "nobody");
            Assert.Null(Widget.FindPlace(new LocalizationKey(LocalizationEnum.WORKSHOP_THANKS).Text));
            var isAsked = Widget.FindPlace(new LocalizationKey(LocalizationEnum.APP_YES).Text) is not null;
            // Maud is told yes and Joss no, so that an answer reaching the wrong graph would show
            // in the coins. A line without a question is passed with "next".
            _ = isAsked ? workshop.Run.Tap(speakers[^1] == "Maud" ? LocalizationEnum.APP_YES : LocalizationEnum.APP_NO) : workshop.Run.Tap("next");
            workshop.Run.Step(5);
        }

        // Sorted because either person may speak first. Joss has one line, and Maud a second one
        // after her yes.
        Assert.Equal(["Joss", "Maud", "Maud"], speakers.Order());
        // Only Maud's wage of 1 is paid. Had Joss's answer or wage leaked into her graph, the gain
        // would be 10 or 11, or nothing.
        Assert.Equal(coins + 1, Owner.Currency.Soft);
    }

    [Fact]
    public void A_friend_greets_with_a_menu_whose_answers_lead_on()
    {
        using var workshop = new Workshop();
        workshop.Start("Workshop Friends").Run.Step(150).Picture("menu");
        workshop.Run.Answer(LocalizationEnum.UI_NPCMENU_GIVEGIFT).Step(30);
        Assert.Equal(("Joss", 1), (Workshop.Word, Owner.NPCFriends.GetFriendshipPoints(Assets.Get<ActorProfile>("Joss"))));
        Assert.True(Core.Get<NPCFriendsManager>()!.CanFinishFriendQuest(Assets.Get<ActorProfile>("Joss")));
        // The frame has to be closed before the graph can be started again for the second visit;
        // Single also fails if more than one dialogue is open.
        SceneLoader.FindAll<DialogueView>().Single().CloseFriendshipFrame();

        workshop.Run.Step(60);
        // The same graph again, now answered differently to follow its other branch through Maud
        // to the horse's line.
        workshop.Start("Workshop Friends").Run.Answer(LocalizationEnum.APP_YES).Step(150);
        Assert.True(Shows("Maud"));
        workshop.Run.Answer(LocalizationEnum.APP_NO).Step(150).Picture("horse speaks").Tap("next");
        workshop.Finish();
    }

    [Fact]
    public void A_quest_is_chosen_accepted_counted_and_finished_by_a_graph()
    {
        var options = new RunOptions();
        using var workshop = new Workshop(options with { ContentFolder = PlayerRun.AddContent(options.ContentFolder, NewFolder(), TwoQuests) });
        // Coins are noted before the graph starts, as the extra coin must already be there while
        // the quest is merely available and not yet accepted.
        var (ladder, rungs, coins) = (Assets.Get<Quest2Asset>("Ladder"), Assets.Get<Quest2CounterTaskAsset>("Rungs"), Owner.Currency.Soft);
        workshop.Hand("Workshop Quest", ladder).Hand("Workshop Other quest", Assets.Get<Quest2Asset>("Bucket")).Hand("Workshop Task", rungs);

        workshop.Start("Workshop Quests").Run.Answer(LocalizationEnum.WORKSHOP_THANKS).Step(60);
        Assert.Equal((coins + 1, true), (Owner.Currency.Soft, Owner.Quests2.IsQuestAvailable(ladder)));
        workshop.Run.Tap(LocalizationEnum.QUEST_START);

        workshop.Finish();
        Assert.True(Owner.Quests2.IsQuestFinished(ladder));
        // Exactly one event, the bell, may have been heard over the whole run.
        Assert.Single(workshop.Heard, "Workshop Bell");
    }

    [Fact]
    public void A_graph_adds_harmony_and_has_rewards_handed_out()
    {
        using var workshop = new Workshop();
        workshop.Play("Workshop Harmony").Run.StepUntil(() => Screens.NumWindowsOpen > 0);
        Assert.Equal(3, Owner.Harmonies.Reputation(Assets.Get<Harmony>("Wool")));
    }

    /// <summary>
    /// The label must equal the text exactly, so a line that merely mentions a name doesn't count
    /// as that person speaking. With no dialogue open the answer is false.
    /// </summary>
    private static bool Shows(string text) =>
        SceneLoader.FindAll<DialogueView>().Any(view => view.SceneObject.GetAllInChildren<Label>().Any(label => label.Text == text));
}
