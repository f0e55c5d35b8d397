/*
 * Checks how graphs of nodes are read from content: how ports are linked by name, and which
 * message each wrong link brings. Read wraps the nodes into a Strike entry and collects the
 * problems from parsing and from the rules. The nested node types are made so that each of them
 * allows certain mistakes, so a change to their ports changes the expected messages.
 */
namespace Bramblemane.Engine.Tests;

public class GraphReadingTests
{
    static GraphReadingTests() => ContentTypes.AddFrom(typeof(GraphReadingTests).Assembly);

    [Fact]
    public void Nodes_name_each_other_in_any_order_and_values_are_read_anew()
    {
        var graph = Read("""
            bell: {is: Bell, Rings: {from: count.Value}, Ways: [[hush.Pause, hush.Stop], none], OnRung: hush.Stop, Friend: hush}
            hush: {is: Hush}
            count: {is: Count, start: 4}
            """, out var problems);

        Assert.Empty(problems);
        Assert.Equal(["bell", "hush", "count"], graph.Nodes.Select(node => node.NodeName));
        var bell = graph.FindNode<Bell>()!;
        // Nothing is cached between reads. Count starts at 4 and raises itself each time, which
        // gives 5 and then 6, while Pause has no link and keeps its default of 1.
        Assert.Equal((5, 6, 1), (bell.Rings.Read(), bell.Rings.Read(), bell.Pause.Read()));
        // The first way leads to two inputs at once, the second is "none" and has no links.
        Assert.Equal([2, 0], bell.Ways.Select(way => way.Links.Length));
        bell.OnRung.Links[0].Execute();
        Assert.Equal(1, Assert.IsType<Hush>(bell.Friend).Stops);
        Assert.True(graph.LeadsTo<Hush>(bell));
    }

    [Theory]
    [InlineData("a: {is: Gong}", "graphs.yaml:2: strike.a: there is no kind of node called \"Gong\"")]
    [InlineData("a: {is: Bell, OnRung: b}", "graphs.yaml:2: strike.a.OnRung: there is no node \"b\" in this graph")]
    [InlineData("a: {is: Bell, OnRang: a}", "graphs.yaml:2: strike.a.OnRang: Bell has no such field")]
    [InlineData("a: {is: Bell, OnRung: b}\nb: {is: Count}", "graphs.yaml:2: strike.a.OnRung: Count b cannot be run")]
    [InlineData("a: {is: Bell, OnRung: b}\nb: {is: Hush}", "graphs.yaml:2: strike.a.OnRung: say which input of Hush b to run: Stop, Pause")]
    [InlineData("a: {is: Bell, Rings: {from: b.Words}}\nb: {is: Count}", "graphs.yaml:2: strike.a.Rings: needs Int32, but b.Words is String")]
    [InlineData("a: {is: Count, Add: {from: a.Value}}", "graphs.yaml:2: strike.a.Add: would read itself through a.Value")]
    [InlineData("a: {is: Bell, Friend: a}", "graphs.yaml:2: strike.a.Friend: needs a Hush, but a is a Bell")]
    [InlineData("a: {is: Needy}", "graphs.yaml:2: strike.a.Text: is required")]
    [InlineData("a: {is: Bell, OnRung: b}\nb: {is: Bell, OnRung: a}", "graphs.yaml:2: strike.a: runs in a circle without a wait: b, a")]
    [InlineData("a: {is: Bell, Later: b}\nb: {is: Bell, OnRung: a}", null)]
    public void The_check_names_the_port(string nodes, string? problem)
    {
        Read(nodes, out var problems);
        // No expected problem means that the list must be empty, as for the circle that passes
        // through a port marked Later.
        Assert.Equal(problem is null ? [] : [problem], problems.Select(found => found.ToString()));
    }

    private static Strike Read(string nodes, out IReadOnlyList<ContentProblem> problems)
    {
        var index = AssetIndex.Parse(("graphs.yaml", $"strike:\n  {nodes.ReplaceLineEndings("\n  ")}\n  is: Strike"));
        problems = [.. index.Problems, .. index.CheckRules()];
        return (Strike)index.All[0];
    }

    public sealed class Strike : NodeGraph;

    public sealed class Bell : Node
    {
        public Input<int> Rings;
        public Input<int> Pause = 1;
        public RunnerOutput[] Ways = [];
        public RunnerOutput OnRung;

        [Later]
        public RunnerOutput Later;

        public Hush? Friend;

        /// <summary>
        /// The only input of Bell, so a link may name the node alone.
        /// </summary>
        [RunnerInput]
        public void Ring()
        {
        }
    }

    /// <summary>
    /// Has two inputs, so a link must say which one it means; the message lists them in the order
    /// in which they stand here.
    /// </summary>
    public sealed class Hush : Node
    {
        public int Stops { get; private set; }

        [RunnerInput]
        public void Stop() => Stops++;

        [RunnerInput]
        public void Pause()
        {
        }
    }

    /// <summary>
    /// Has outputs but nothing to run, so a link from a RunnerOutput to it is a mistake.
    /// </summary>
    public sealed class Count : Node
    {
        public int Start;
        public Input<int> Add;

        /// <summary>
        /// Reading has a side effect on purpose: it makes visible how often the value is fetched.
        /// </summary>
        [Output]
        public int Value => ++Start + Add.Read();

        [Output]
        public string Words => "";
    }

    public sealed class Needy : Node
    {
        [Required]
        public Input<string> Text;
    }
}
