/*
 * Feeds small quests written as YAML to the asset index and checks which problem CheckRules
 * reports. World holds the people, places and graphs that the quests refer to, and a test appends
 * one quest called errand to it. The run has an empty scene, because only the rules are checked
 * and nothing is played.
 */
namespace Bramblemane.Game.Tests;

public class QuestCheckTests
{
    /// <summary>
    /// Only here is placed in an area, through the template person; away, nowhere and nothing exist
    /// but stand nowhere. The task talking counts when somebody is turned to and making when the
    /// taskItem is crafted, which is why they need different fields. The blank last line ends the
    /// text with a line break, so that the appended quest starts on a line of its own.
    /// </summary>
    private const string World = """
        here: {is: ActorProfile, guid: 00000000-0000-0000-0000-000000000001}
        away: {is: ActorProfile, guid: 00000000-0000-0000-0000-000000000002}
        nowhere: {is: QuestArea, guid: 00000000-0000-0000-0000-000000000003}
        nothing: {is: QuestObjective, guid: 00000000-0000-0000-0000-000000000004}
        person: {is: Template, children: {body: {ActorBehaviour: {actor: here}}}}
        area: {is: SceneLayout, objects: {level: {GameLevel: {sceneInformation: {}}}, somebody: {uses: person}}}
        offering: {is: FlowGraph}
        twig: {is: AssetDBEntryAsset, guid: 00000000-0000-0000-0000-000000000007}
        making: {is: FlowGraphTask, task: {is: OpenTaskNode}, made: {is: EventCraftedItemNode, Item: {from: task.Item}, OnItem: done.Count}, done: {is: TaskProgressNode}}
        talking: {is: FlowGraphTask, task: {is: OpenTaskNode, OnTurnedTo: done.Count}, done: {is: TaskProgressNode}}

        """;

    /// <summary>
    /// A row gives the quest giver, the fields of the only task and the expected message, where
    /// null means that the quest can be played. The rows break one thing at a time, and the last
    /// also replaces the graph that offers the quest.
    /// </summary>
    [Theory]
    [InlineData("here", "doneBy: talking, actor: here", null)]
    [InlineData("away", "doneBy: talking, actor: here", "away stands in no area")]
    [InlineData("here", "doneBy: talking, actor: away", "away stands in no area")]
    [InlineData("here", "doneBy: talking", "needs an actor or a questObjective to turn to")]
    [InlineData("here", "doneBy: talking, questObjective: nothing", "nothing stands in no area")]
    [InlineData("here", "doneBy: talking, actor: here, area: nowhere", "nowhere is marked in no area")]
    [InlineData("here", "doneBy: making", "needs a taskItem")]
    [InlineData("here", "doneBy: making, taskItem: twig", "no recipe makes twig")]
    [InlineData("here", "actor: here", "nothing finishes it: it needs a doneBy or a Quest2TaskNode")]
    [InlineData("here", "doneBy: talking, actor: here", "nothing offers it: no graph of its own, no node, no product", "none")]
    public void A_quest_that_cannot_be_played_is_told(string giver, string task, string? told, string loaderGraph = "offering")
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("quest.yaml", World + $$"""
            errand:
              is: Quest2Asset
              guid: 00000000-0000-0000-0000-000000000005
              type: SideQuest
              title: APP_YES
              questGiver: {{giver}}
              loaderGraph: {{loaderGraph}}
              tasks: [{is: Quest2TaskAsset, guid: 00000000-0000-0000-0000-000000000006, description: APP_YES, {{task}}}]
            """)));
        // Problems found while parsing are announced as expected errors, which leaves the verdict
        // to the rules below.
        run.ExpectErrors(Assets.Index.Problems.Count);

        // Looks only at problems that mention errand, since World may have some of its own. None
        // gives null, which matches a playable row, and two would throw, so a broken quest must be
        // told of exactly once.
        Assert.Equal(told, Assets.Index.CheckRules().SingleOrDefault(problem => problem.ToString().Contains("errand", StringComparison.Ordinal))?.Message);
    }

    [Fact]
    public void A_reward_that_the_server_has_no_bundle_for_is_told()
    {
        using var run = GameRun.OfEmptyScene();
        // Both the quest and the one it comes after promise 5 sc, yet exactly one problem about a
        // missing bundle is expected.
        Assets.Use(AssetIndex.Parse(("quest.yaml", World + """
            errand:
              is: Quest2Asset
              guid: 00000000-0000-0000-0000-000000000005
              type: SideQuest
              title: APP_YES
              rewards: {sc: 5}
              after: [{is: Quest2Asset, guid: 00000000-0000-0000-0000-000000000006, type: SideQuest, title: APP_YES, rewards: {sc: 5}}]
            """)));
        run.ExpectErrors(Assets.Index.Problems.Count);

        Assert.Single(Assets.Index.CheckRules(), problem => problem.Message.StartsWith("have no bundle", StringComparison.Ordinal));
    }
}
