namespace Bramblemane.Engine;

/// <summary>
/// Nodes that work together. In content each field of a graph is a node, and each field of a node one of its ports:
/// <code>
/// greeting:
///   is: FlowGraph
///   start: {is: StarterNode, Run: first}
///   first: {is: BranchNode, Condition: {from: met.Value}, IfTrue: welcome, IfFalse: [bow, met.Set]}
/// </code>
/// An output names the nodes it runs, with the input if there are several; an input that reads another node says
/// <c>{from: node.Output}</c>. The order of the nodes is the order in which entries run.
/// </summary>
public abstract class NodeGraph : DataAsset, IReadsContent
{
    private readonly List<Node> _nodes = [];
    private readonly List<NodeLink> _links = [];

    public IReadOnlyList<Node> Nodes => _nodes;

    public IReadOnlyList<NodeLink> Links => _links;

    /// <summary>The kinds of node that no graph in <paramref name="index"/> shows at work.</summary>
    public static IEnumerable<Type> FindUnusedNodes(AssetIndex index) =>
        ContentTypes.AllOf(typeof(Node)).Except(index.All.OfType<NodeGraph>().SelectMany(graph => graph.Nodes).Select(node => node.GetType()));

    /// <summary>The first node of that class, or null.</summary>
    public T? FindNode<T>()
        where T : class
    {
        foreach (var node in _nodes)
        {
            if (node is T match)
            {
                return match;
            }
        }

        return null;
    }

    public IEnumerable<T> FindNodes<T>()
        where T : class => _nodes.OfType<T>();

    /// <summary>True when a run that reaches <paramref name="start"/> can come to a <typeparamref name="T"/>, at once or later.</summary>
    public bool LeadsTo<T>(Node start)
        where T : class => Reachable(start, link => link.Kind != NodeLinkKind.Reads).Any(node => node is T);

    public void ReadContent(ContentNode node, ContentReader reader) => new GraphForm(this, reader).Read(node);

    protected internal override void OnLoaded()
    {
        foreach (var node in _nodes)
        {
            node.Init();
        }
    }

    protected internal override void Check(ContentCheck check)
    {
        foreach (var node in _nodes)
        {
            node.Check(check);
        }

        CheckLoops(check);
    }

    internal void Add(Node node)
    {
        node.Graph = this;
        node.NodeIndex = _nodes.Count;
        _nodes.Add(node);
    }

    internal void Add(NodeLink link) => _links.Add(link);

    /// <summary>All nodes that <paramref name="start"/> runs or reads, directly or through others.</summary>
    public IEnumerable<Node> Reachable(Node start) => Reachable(start, _ => true);

    internal IEnumerable<Node> Reachable(Node start, Func<NodeLink, bool> isFollowed)
    {
        var seen = new HashSet<Node>();
        var open = new Queue<Node>([start]);
        while (open.TryDequeue(out var node))
        {
            foreach (var link in _links)
            {
                if (link.From == node && isFollowed(link) && seen.Add(link.To))
                {
                    open.Enqueue(link.To);
                    yield return link.To;
                }
            }
        }
    }

    private void CheckLoops(ContentCheck check)
    {
        var reported = new HashSet<Node>();
        foreach (var node in _nodes)
        {
            var ahead = Reachable(node, link => link.Kind == NodeLinkKind.Runs).ToList();
            if (reported.Contains(node) || !ahead.Contains(node))
            {
                continue;
            }

            // One message for the whole loop, not one for each of its nodes.
            var loop = ahead.Where(other => Reachable(other, link => link.Kind == NodeLinkKind.Runs).Contains(node)).ToList();
            reported.UnionWith(loop);
            check.Problem(node.NodeName, $"runs in a circle without a wait: {string.Join(", ", loop.Select(other => other.NodeName))}");
        }
    }
}
