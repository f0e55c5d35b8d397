/*
 * Turns the written map of a graph into Node objects, fills their ports and records each reference
 * between them as a NodeLink. Read drives it: CreateNode puts the nodes into _byName, then the
 * reader's FillFields offers the written ports to TakePort, which resolves those that refer to
 * other nodes and leaves plain settings to the reader. Mistakes are reported and reading goes on.
 * An instance serves one Read, since _byName keeps its nodes.
 */
namespace Bramblemane.Engine;

/// <summary>Builds a graph from its written form: first all nodes, then their ports, so that they can name each other in any order.</summary>
internal sealed class GraphForm(NodeGraph graph, ContentReader reader)
{
    /// <summary>
    /// Names match by exact case. An entry that gave no node is missing here, so references to it
    /// are reported too.
    /// </summary>
    private readonly Dictionary<string, Node> _byName = new(StringComparer.Ordinal);

    public void Read(ContentNode written)
    {
        foreach (var (name, entry) in written.Fields)
        {
            if (name is not ("is" or "extends"))
            {
                CreateNode(name, entry);
            }
        }

        foreach (var (name, node) in _byName)
        {
            var entry = written[name]!;
            reader.Enter($"{graph.Name}.{name}");
            reader.FillFields(node, entry, port => TakePort(node, port, entry[port]!));
            // Comes after the fields are filled, because it judges what the node then holds, a
            // default from its class included.
            CheckRequiredInputs(node, entry);
        }

        reader.Enter(graph.Name);
    }

    private void CreateNode(string name, ContentNode entry)
    {
        if (entry["is"] is not { } named)
        {
            reader.Problem(entry, name, "is no node: say which kind with \"is\"");
            return;
        }

        if (ContentTypes.Find(named.Text, typeof(Node)) is not { } type)
        {
            reader.Problem(named, name, $"there is no kind of node called \"{named.Text}\"");
            return;
        }

        var node = (Node)Activator.CreateInstance(type)!;
        node.NodeName = name;
        graph.Add(node);
        _byName.Add(name, node);
    }

    /// <summary>False for plain settings, which are read like the fields of any entry.</summary>
    private bool TakePort(Node node, string port, ContentNode value)
    {
        if (ContentMember.Find(node.GetType(), port) is not { } member)
        {
            return false;
        }

        var isList = member.Type.IsArray;
        var type = isList ? member.Type.GetElementType()! : member.Type;
        Func<ContentNode, object?>? read =
            type == typeof(RunnerOutput) ? item => ReadOutput(node, member, item)
            : typeof(IInput).IsAssignableFrom(type) ? item => ReadInput(node, member, type, item)
            : typeof(Node).IsAssignableFrom(type) ? item => ReadNeighbour(node, member, type, item)
            : null;
        if (read is null)
        {
            return false;
        }

        // A neighbour that was not found is set as null, and the port still counts as taken, its
        // mistake being reported already.
        member.Set(node, isList ? ReadList(type, value, read) : read(value));
        return true;
    }

    /// <summary>
    /// One value without a list counts as a list of one. A neighbour that cannot be read leaves
    /// null in its place, so the others keep their positions.
    /// </summary>
    private static Array ReadList(Type type, ContentNode value, Func<ContentNode, object?> read)
    {
        var items = value.Kind == ContentKind.List ? value.Items : [value];
        var list = Array.CreateInstance(type, items.Count);
        for (var index = 0; index < items.Count; index++)
        {
            list.SetValue(read(items[index]), index);
        }

        return list;
    }

    /// <summary>
    /// Keeps the written order and drops targets that cannot be found. In an array of outputs an
    /// item may be a list itself: [a, [b, c]] makes two outputs, the second of which runs both b
    /// and c.
    /// </summary>
    private RunnerOutput ReadOutput(Node node, ContentMember member, ContentNode value)
    {
        var links = new List<RunnerLink>();
        foreach (var target in value.Kind == ContentKind.List ? value.Items : [value])
        {
            if (!target.IsNothing && FindInput(member.Name, target) is { } link)
            {
                links.Add(link);
                // The loop check follows only Runs, so a circle is accepted when a port marked
                // Later closes it.
                graph.Add(new NodeLink(node, member.Name, link.Node, member.Has<LaterAttribute>() ? NodeLinkKind.RunsLater : NodeLinkKind.Runs));
            }
        }

        return new RunnerOutput([.. links]);
    }

    /// <summary>
    /// The input may be left out only where the node has exactly one: welcome then means that one,
    /// while met.Set picks Set, in any letter case.
    /// </summary>
    private RunnerLink? FindInput(string port, ContentNode written)
    {
        var (name, input) = Split(written);
        if (FindNode(port, written, name) is not { } target)
        {
            return null;
        }

        var inputs = NodeClass.Of(target).Inputs;
        if (input.Length == 0 && inputs.Count == 1)
        {
            return new RunnerLink(target, inputs.Values.First().CreateDelegate<Action>(target));
        }

        if (inputs.TryGetValue(input, out var method))
        {
            return new RunnerLink(target, method.CreateDelegate<Action>(target));
        }

        reader.Problem(written, port, inputs.Count == 0
            ? $"{target.GetType().Name} {name} cannot be run"
            : $"say which input of {target.GetType().Name} {name} to run: {string.Join(", ", inputs.Keys)}");
        return null;
    }

    /// <summary>
    /// Input is a struct, so changes go into the box and reach the node only when TakePort sets
    /// what is returned. A map whose only field is "from" makes a link; anything else is read as
    /// the input's own value.
    /// </summary>
    private IInput ReadInput(Node node, ContentMember member, Type type, ContentNode value)
    {
        // A boxed copy of what the class gave the field, so that its default stays.
        var input = (IInput)(member.Type == type ? member.Get(node)! : Activator.CreateInstance(type)!);
        if (value is { Kind: ContentKind.Map, Fields.Count: 1 } && value["from"] is { } source)
        {
            Connect(node, member.Name, input, source);
        }
        else if (reader.TryRead(input.ValueType, value, member.Name, out var own))
        {
            input.SetOwn(own);
        }

        return input;
    }

    private void Connect(Node node, string port, IInput input, ContentNode written)
    {
        var (name, output) = Split(written);
        if (FindNode(port, written, name) is not { } source)
        {
            return;
        }

        var outputs = NodeClass.Of(source).Outputs;
        var getter = output.Length == 0 && outputs.Count == 1 ? outputs.Values.First() : outputs.GetValueOrDefault(output);
        if (getter is null)
        {
            reader.Problem(written, port, outputs.Count == 0
                ? $"{source.GetType().Name} {name} has no values to read"
                : $"say which value of {source.GetType().Name} {name} to read: {string.Join(", ", outputs.Keys)}");
        }
        else if (!CanRead(input.ValueType, getter.ReturnType))
        {
            // Refused when neither type can hold the other, apart from int for an enum. An object
            // output may feed a string input, which reads null when the value is no string; an int
            // output may not.
            reader.Problem(written, port, $"needs {input.ValueType.Name}, but {written.Text} is {getter.ReturnType.Name}");
        }
        else if (source == node || graph.Reachable(source, link => link.Kind == NodeLinkKind.Reads).Contains(node))
        {
            // Values are fetched anew at each read, so a circle could call itself without end. If
            // a already reads b, then b asking for a is refused, since b is reachable from a.
            reader.Problem(written, port, $"would read itself through {written.Text}");
        }
        else
        {
            input.Connect(source, getter);
            graph.Add(new NodeLink(node, port, source, NodeLinkKind.Reads));
        }
    }

    private Node? ReadNeighbour(Node node, ContentMember member, Type type, ContentNode value)
    {
        if (value.IsNothing || FindNode(member.Name, value, value.Text) is not { } neighbour)
        {
            return null;
        }

        if (!type.IsInstanceOfType(neighbour))
        {
            reader.Problem(value, member.Name, $"needs a {type.Name}, but {value.Text} is a {neighbour.GetType().Name}");
            return null;
        }

        graph.Add(new NodeLink(node, member.Name, neighbour, member.Has<LaterAttribute>() ? NodeLinkKind.RunsLater : NodeLinkKind.Runs));
        return neighbour;
    }

    private Node? FindNode(string port, ContentNode written, string name)
    {
        if (_byName.TryGetValue(name, out var node))
        {
            return node;
        }

        reader.Problem(written, port, $"there is no node \"{name}\" in this graph");
        return null;
    }

    /// <summary>A whole number can stand for the choice that has it.</summary>
    private static bool CanRead(Type needed, Type given) =>
        given.IsAssignableTo(needed) || needed.IsAssignableTo(given) || (needed.IsEnum && given == typeof(int));

    /// <summary>
    /// Cuts at the first dot: met.Set gives met and Set, while met alone gives an empty port, which
    /// lets the callers take a sole one.
    /// </summary>
    private static (string Node, string Port) Split(ContentNode written)
    {
        var dot = written.Text.IndexOf('.', StringComparison.Ordinal);
        return dot < 0 ? (written.Text, "") : (written.Text[..dot], written.Text[(dot + 1)..]);
    }

    /// <summary>
    /// Passes over arrays, which are no IInput themselves. A link or an own value makes an input
    /// set, but an empty text does not.
    /// </summary>
    private void CheckRequiredInputs(Node node, ContentNode entry)
    {
        foreach (var member in ContentMember.Of(node.GetType()))
        {
            if (member.IsRequired && member.Get(node) is IInput { IsSet: false })
            {
                reader.Problem(entry, member.Name, "is required");
            }
        }
    }
}
