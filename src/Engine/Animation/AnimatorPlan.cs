/*
 * Turns an animator graph, whose parts refer to each other by name, into nodes linked by reference
 * and parameters known by index. The constructor goes layer by layer: BuildNode makes the tree of
 * states, and once that tree stands, BuildWay ties its transitions to their targets. A name that
 * leads nowhere is noted in Problems and its place left empty, with -1 for a parameter and no
 * entry for a transition. Layers share one list of nodes, so numbers run on from one layer to the
 * next.
 */
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>An animator graph with all its names resolved.</summary>
internal sealed class AnimatorPlan
{
    private readonly List<StateNode> _nodes = [];
    private readonly List<string> _problems = [];

    public AnimatorPlan(AnimatorGraph graph)
    {
        // Has to come before the layers, because building them looks names up in Parameters.
        Parameters = new AnimatorParameters(graph.Parameters);
        Layers = [.. graph.Layers.Select(pair => BuildLayer(pair.Key, pair.Value))];
    }

    public AnimatorParameters Parameters { get; }

    public LayerPlan[] Layers { get; }

    /// <summary>Every state and machine by its number.</summary>
    public IReadOnlyList<StateNode> Nodes => _nodes;

    public IReadOnlyList<string> Problems => _problems;

    private LayerPlan BuildLayer(string name, AnimatorLayer layer)
    {
        var root = BuildNode(name, layer, null);
        // Transitions wait for the whole tree, since a target may be a neighbour that is built
        // later. Descend includes the root, so transitions written on the layer itself are
        // resolved too.
        foreach (var node in root.Descend())
        {
            // BuildWay gives null for an unknown target, and OfType drops it.
            node.Ways = [.. node.State.Go.Select(way => BuildWay(node, way.Key, way.Value)).OfType<StateNode.Way>()];
        }

        var chosen = new Dictionary<int, StateNode>();
        if (layer.Choose.Length > 0)
        {
            foreach (var child in root.Children)
            {
                // Zero is kept for "nothing chosen", the value LayerPlayer writes back when no
                // state fits. So "7" becomes key 7, while "0" and "walk" are reported.
                if (int.TryParse(child.Name, CultureInfo.InvariantCulture, out var number) && number != 0)
                {
                    chosen.Add(number, child);
                }
                else
                {
                    _problems.Add($"{name}: a chosen state is named by its number, not \"{child.Name}\"");
                }
            }
        }

        return new LayerPlan(layer, root, Parameter(name, layer.Choose), Parameter(name, layer.Holds), chosen);
    }

    private StateNode BuildNode(string name, AnimatorState state, StateNode? parent)
    {
        var node = new StateNode(_nodes.Count, name, state, parent)
        {
            SpeedBy = Parameter(name, state.SpeedBy),
            OffsetBy = Parameter(name, state.OffsetBy),
            GaitBy = Parameter(name, state.Gaits?.By ?? ""),
        };
        // Must happen before the children are built, as each node takes the current count for its
        // number. A root with children A and B, where A holds A1, gives root 0, A 1, A1 2, B 3,
        // and a node's number stays its index in the list.
        _nodes.Add(node);
        node.Children = [.. state.States.Select(child => BuildNode(child.Key, child.Value, node))];
        return node;
    }

    private StateNode.Way? BuildWay(StateNode from, string target, AnimatorWay way)
    {
        // The target of a transition is looked up below the machine itself first, then among its neighbours, then further up.
        StateNode? to = null;
        for (var place = from; place is not null && to is null; place = place.Parent)
        {
            // Find looks only below a place, so a state that goes to itself is found through its
            // parent.
            to = place.Find(target);
        }

        if (to is null)
        {
            _problems.Add($"{from.Name}: there is no state \"{target}\" to go to");
            return null;
        }

        var problems = new List<string>();
        // A faulty condition is reported with both ends of the transition, but the transition is
        // kept.
        var when = AnimatorCondition.Parse(way.When, Parameters, problems);
        _problems.AddRange(problems.Select(problem => $"{from.Name}, to {target}: {problem}"));
        // A time given on the transition wins, even 0. Otherwise it comes from the leaf that will
        // really play: for a machine beginning with a state whose Over is 0.3, that is 0.3,
        // whatever the machine's own Over says.
        return new StateNode.Way(to, when, way.Over ?? to.FirstLeaf.State.Over);
    }

    /// <summary>
    /// Gives -1 both for an empty name, which is allowed and passes silently, and for an unknown
    /// one, which is reported.
    /// </summary>
    private int Parameter(string place, string name)
    {
        var index = name.Length == 0 ? -1 : Parameters.IndexOf(name);
        if (index < 0 && name.Length > 0)
        {
            _problems.Add($"{place}: there is no parameter \"{name}\"");
        }

        return index;
    }
}

internal sealed record LayerPlan(AnimatorLayer Layer, StateNode Root, int Choose, int Holds, Dictionary<int, StateNode> Chosen);

/// <summary>A state or state machine with its place in the graph.</summary>
internal sealed class StateNode(int number, string name, AnimatorState state, StateNode? parent)
{
    public int Number => number;

    public string Name => name;

    public AnimatorState State => state;

    public StateNode? Parent => parent;

    /// <summary>
    /// Set after construction, because children need this node as their parent.
    /// </summary>
    public StateNode[] Children { get; set; } = [];

    public Way[] Ways { get; set; } = [];

    public int SpeedBy { get; init; }

    public int OffsetBy { get; init; }

    public int GaitBy { get; init; }

    /// <summary>The values of the parameter at which each gait plays alone, ascending.</summary>
    public float[] GaitPlaces { get; } = [.. state.Gaits?.Steps.Keys ?? Enumerable.Empty<float>()];

    /// <summary>
    /// Comes from the same sorted dictionary as GaitPlaces, so equal indices belong together.
    /// </summary>
    public Gait[] Gaits { get; } = [.. state.Gaits?.Steps.Values ?? Enumerable.Empty<Gait>()];

    /// <summary>
    /// Sorted here by second, since the dictionary they come from promises no order.
    /// </summary>
    public (float Seconds, string Operation, string Argument)[] Calls { get; } =
        [.. state.Calls.OrderBy(call => call.Key).Select(call => Split(call.Key, call.Value))];

    public StateNode FirstLeaf => Children.Length == 0 ? this : Children[0].FirstLeaf;

    public bool IsWithin(StateNode ancestor) => this == ancestor || parent?.IsWithin(ancestor) == true;

    /// <summary>
    /// Parents come before their children, in the same order as the numbers.
    /// </summary>
    public IEnumerable<StateNode> Descend() => Children.SelectMany(child => child.Descend()).Prepend(this);

    /// <summary>A descendant by its "/"-separated path.</summary>
    public StateNode? Find(string path)
    {
        var found = this;
        foreach (var step in path.Split('/'))
        {
            found = Array.Find(found.Children, child => child.Name == step);
            if (found is null)
            {
                return null;
            }
        }

        return found;
    }

    private static (float, string, string) Split(float seconds, string call)
    {
        // Only the first space separates: "Say good day" becomes "Say" and "good day", and a call
        // without a space gets an empty argument.
        var gap = call.IndexOf(' ', StringComparison.Ordinal);
        return gap < 0 ? (seconds, call, "") : (seconds, call[..gap], call[(gap + 1)..]);
    }

    public sealed record Way(StateNode To, AnimatorCondition When, float Over);
}
