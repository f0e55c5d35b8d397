/*
 * Checks a quest against the loaded content: that something offers it, that its giver and its
 * tasks' actors, areas and objectives occur in a scene, and that something can finish each task.
 * Quest2Asset.Check calls Run, which hands every rule to ContentCheck.Require. The helpers search
 * flow graphs and item entries, while scene content is matched by asset name.
 */
namespace Bramblemane.Game;

/// <summary>Finds quests that a player could never take or never finish.</summary>
internal static class QuestCheck
{
    public static void Run(Quest2Asset quest, ContentCheck check)
    {
        // Small tests load quests without any area, and then there is no world to check them against.
        var areas = Assets.AllOf<SceneLayout>().Where(layout => layout.FindNames<GameLevel>("sceneInformation").Any()).ToArray();
        if (areas.Length == 0)
        {
            return;
        }

        check.Require(quest.LoaderGraph is not null || IsOffered(quest), nameof(quest.LoaderGraph), "nothing offers it: no graph of its own, no node, no product");
        // A quest without a giver passes, because Stands looks up only actors whose type is
        // exactly ActorProfile.
        check.Require(Stands(quest.QuestGiver), nameof(quest.QuestGiver), $"{quest.QuestGiver?.Name} stands in no area");
        // Harmony and friendship points do not count here; only currency or items demand that the
        // quest be found under its own name.
        check.Require(
            quest.Rewards is { SoftCurrency: 0, HardCurrency: 0, Items: [] } || Assets.Find<Quest2Asset>(quest.Name) == quest,
            nameof(quest.Rewards),
            "have no bundle: the server makes one only for a quest that is an entry of its own");
        // Null tasks are left out, since Quest2Asset.Check reports them itself.
        foreach (var (index, task) in quest.Tasks.OfType<Quest2BaseTaskAsset>().Index())
        {
            var field = $"{nameof(quest.Tasks)}[{index}]";
            // Stays null without a graph or an OpenTaskNode, and then the rules about turning to
            // somebody and arriving pass.
            var entry = task.DoneBy?.FindNode<OpenTaskNode>();
            var isTurnedTo = entry?.OnTurnedTo.IsConnected == true;
            check.Require(task.DoneBy is not null || IsNamedByNode(quest, task), field, "nothing finishes it: it needs a doneBy or a Quest2TaskNode");
            check.Require(!isTurnedTo || task.Actor is not null || task.QuestObjective is not null, field, "needs an actor or a questObjective to turn to");
            check.Require(entry?.OnArrived.IsConnected != true || task.Area is not null, field, "needs an area to arrive in");
            // An objective takes precedence: with one set, the actor need not stand anywhere.
            check.Require(!isTurnedTo || task.QuestObjective is not null || Stands(task.Actor), field, $"{task.Actor?.Name} stands in no area");
            var makesItem = task.DoneBy?.Links.Any(link => link is { From: EventCraftedItemNode, To: OpenTaskNode }) == true;
            check.Require(task.TaskItem is not null || !IsAboutItem(task.DoneBy), field, "needs a taskItem");
            check.Require(!makesItem || task.TaskItem is null || HasRecipe(task.TaskItem), field, $"no recipe makes {task.TaskItem?.Name}");
            check.Require(IsPlaced<QuestAreaMarker>("area", task.Area), field, $"{task.Area?.Name} is marked in no area");
            check.Require(IsPlaced<QuestObjectiveBehaviour>("questObjective", task.QuestObjective), field, $"{task.QuestObjective?.Name} stands in no area");
        }

        // Actors of the other kinds are whichever animal or player fits, and so always there.
        bool Stands(ActorProfile? actor) => actor?.GetType() != typeof(ActorProfile) || IsPlaced<ActorBehaviour>("actor", actor);

        // Null passes, so optional fields need no test by the caller; anything else must be named
        // in at least one area.
        bool IsPlaced<T>(string field, DataAsset? asset)
            where T : Component => asset is null || areas.Any(area => area.FindNames<T>(field).Contains(asset.Name));
    }

    private static bool IsAboutItem(FlowGraphTask? doneBy) => doneBy is not null
        && (doneBy.FindNode<TaskItemsNode>() is not null || doneBy.Links.Any(link => link is { Port: nameof(OpenTaskNode.Item), To: OpenTaskNode }));

    private static bool HasRecipe(AssetDBEntryAsset item) =>
        Assets.AllOf<AssetDBEntryAsset>().Any(recipe => recipe.GetComponent<AssetDBRecipeComponent>()?.Result == item);

    /// <summary>
    /// Repeating nodes offer by quest type, the others by the very quest. A node whose quest input
    /// is connected does not count, as its value cannot be read from the asset.
    /// </summary>
    private static bool IsOffered(Quest2Asset quest) =>
        Assets.AllOf<FlowGraph>().Any(graph =>
            graph.FindNodes<RepeatingQuestsNode>().Any(node => node.Types.Contains(quest.Type))
            || graph.FindNodes<OfferQuestNode>().Any(node => !node.Quest.IsConnected && node.Quest.Read() == quest)
            || graph.FindNodes<Quest2Node>().Any(node => !node.Quest.IsConnected && node.Quest.Read() == quest))
        || Assets.AllOf<AssetDBEntryAsset>().Any(item => item.GetComponent<AssetDBIAPQuestComponent>()?.IapQuest == quest);

    /// <summary>
    /// A connected task input cannot be read here either, so one such node in the quest's own graph
    /// vouches for all its tasks; in another graph it counts for nothing. A quest without a graph
    /// appends null, which matches nothing.
    /// </summary>
    private static bool IsNamedByNode(Quest2Asset quest, Quest2BaseTaskAsset task) => Assets.AllOf<FlowGraph>().Append(quest.Graph).Any(graph =>
        graph?.FindNodes<Quest2TaskNode>().Any(node => node.Task.IsConnected ? graph == quest.Graph : node.Task.Read() == task) == true);
}
