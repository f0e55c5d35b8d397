/*
 * Lists the authored flow graphs under their categories. Run adds a new component to this page's
 * scene object and starts the graph on it.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Runs a graph on demand, for as long as the menu stays open.</summary>
public sealed class FlowsPage : CategoryPage
{
    [Authored]
    [Required]
    private CategorizedFlows[] _categorizedFlows = [];

    public override string Title => "Flows";

    /// <summary>
    /// Entries are flattened into pairs and then grouped, so two entries with the same category
    /// share one group.
    /// </summary>
    protected override void Setup() => AddCategories(
        _categorizedFlows.SelectMany(entry => entry.Graphs, (entry, graph) => (entry.Category, graph)).GroupBy(flow => flow.Category, flow => flow.graph),
        graph => Rows.Add(graph.Name).Button("Run", () => SceneObject.Add<FlowGraphAddComponentBehaviour>().Init(graph)));

    public sealed class CategorizedFlows
    {
        [Required]
        public string Category = "";

        public FlowGraph[] Graphs = [];
    }
}
