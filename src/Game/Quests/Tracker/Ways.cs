namespace Bramblemane.Game;

/// <summary>Knows from the content where a task is done and where something is sold, and by which signposts and doors one gets there.</summary>
public static class Ways
{
    /// <summary>Null for a task that can be done anywhere.</summary>
    public static SceneAsset? FindArea(Quest2BaseTaskAsset task) => task switch
    {
        { Area: { } area } => FindAreaWith<QuestAreaMarker>("area", area),
        { QuestObjective: { } objective } => FindAreaWith<QuestObjectiveBehaviour>("questObjective", objective),
        { Actor: { } actor } => FindAreaWith<ActorBehaviour>("actor", actor),
        _ => null,
    };

    public static IEnumerable<StoreAsset> FindStores(SceneAsset area) => FindNames<NPCAgentVendor>(area, "storeAsset").Select(Assets.Get<StoreAsset>);

    /// <summary>The signposts and doors of the present area at which a shortest open way to the goal begins.</summary>
    public static IEnumerable<NPCAgentFlowGraph> FindExits(SceneAsset goal)
    {
        var exits = SceneLoader.FindAll<NPCAgentFlowGraph>().ToList();
        var open = Assets.AllOf<SceneAsset>().Where(IsOpen).ToDictionary(area => area, area => FindNeighbours(area).ToList());
        var reached = new HashSet<SceneAsset> { goal };
        while (!reached.Contains(GameLevel.Instance!.SceneInformation!))
        {
            if (exits.FindAll(exit => FindDestinations(exit.Graph).Any(reached.Contains)) is { Count: > 0 } nearest)
            {
                return nearest;
            }

            var further = open.Keys.Where(area => !reached.Contains(area) && open[area].Exists(reached.Contains)).ToList();
            if (further.Count == 0)
            {
                break;
            }

            reached.UnionWith(further);
        }

        return [];
    }

    private static bool IsOpen(SceneAsset area) => Core.Require<UserManager>().LocalUser.Areas.IsOpen(area);

    private static SceneAsset? FindAreaWith<T>(string field, DataAsset asset)
        where T : Component => Assets.AllOf<SceneAsset>().FirstOrDefault(area => IsOpen(area) && FindNames<T>(area, field).Contains(asset.Name));

    private static IEnumerable<SceneAsset> FindNeighbours(SceneAsset area) =>
        FindNames<NPCAgentFlowGraph>(area, "graph").SelectMany(graph => FindDestinations(Assets.Find<FlowGraphNPCAgent>(graph)));

    private static IEnumerable<string> FindNames<T>(SceneAsset area, string field)
        where T : Component => Assets.Find<SceneLayout>(area.MainScene.SceneName)?.FindNames<T>(field) ?? [];

    private static IEnumerable<SceneAsset> FindDestinations(FlowGraph? graph) =>
        graph?.FindNodes<AreaNode>().Where(node => !node.Scene.IsConnected).Select(node => node.Scene.Read()).OfType<SceneAsset>() ?? [];
}
