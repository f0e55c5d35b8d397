namespace Bramblemane.Game.Tests;

/// <summary>Graphs as authors write them, and the order in which their nodes run.</summary>
public sealed class FlowTests
{
    private static readonly List<string> Trail = [];

    static FlowTests() => ContentTypes.AddFrom(typeof(FlowTests).Assembly);

    /// <summary>Each comma in the trail is the end of a step; the graph of the test is called "main".</summary>
    public static TheoryData<string, string, string> Orders => new()
    {
        {
            "depth first, in written order",
            """
            start: {is: StarterNode, Run: [a, c]}
            a: {is: Say, Next: [b, d]}
            b: {is: Say}
            c: {is: Say}
            d: {is: Say}
            second: {is: StarterNode, Run: e}
            e: {is: Say}
            """,
            "a b d c e"
        },
        {
            "a wait ends its own chain only",
            """
            start: {is: StarterNode, Run: all.Input}
            all: {is: RunnerSequenceNode, Output: [wait, a]}
            wait: {is: WaitForFramesNode, Frames: 2, OnComplete: b}
            a: {is: Say}
            b: {is: Say}
            """,
            "a,,b"
        },
        {
            "an event runs its listeners at once, inside the chain that raised it",
            """
            start: {is: StarterNode, Run: a}
            a: {is: Say, Next: [raise, b]}
            raise: {is: Raise, Number: 7}
            heard: {is: Heard, OnHeard: c}
            c: {is: Say, Text: {from: heard.Number}}
            b: {is: Say}
            """,
            "a 7 b"
        },
        {
            "a condition chooses, and questions behind a false one are not asked",
            """
            start: {is: StarterNode, Run: fork}
            fork: {is: BranchNode, Condition: {from: both}, IfTrue: a, IfFalse: b}
            both: {is: AndNode, A: false, B: {from: never}}
            never: {is: Fail}
            a: {is: Say}
            b: {is: Say}
            """,
            "b"
        },
        {
            "a loop with a wait goes round once a step",
            """
            start: {is: StarterNode, Run: count}
            count: {is: NrTimesNode, OnTime: [a, a], OtherTimes: b}
            a: {is: Say, Next: wait}
            wait: {is: WaitForFramesNode, OnComplete: count}
            b: {is: Say}
            """,
            "a,a,b"
        },
        {
            "while a condition holds, once a step",
            """
            start: {is: StarterNode, Run: loop}
            loop: {is: WhileNode, Condition: {from: early}, IfTrue: a, IfFalse: b}
            early: {is: Early, Steps: 2}
            a: {is: Say}
            b: {is: Say}
            """,
            "a,a,b"
        },
        {
            "each element has a needle of its own, also after a wait",
            """
            start: {is: StarterNode, Run: each}
            each: {is: ForEachNode, Values: [id1, id2], OnIteration: wait, OnComplete: a}
            wait: {is: WaitForFramesNode, OnComplete: name}
            name: {is: Say, Text: {from: each.Value}}
            a: {is: Say}
            """,
            "a,FlowOverrideId id1 FlowOverrideId id2"
        },
        {
            "those who wait are let go together",
            """
            start: {is: StarterNode, Run: [gate.Wait, gate.Wait, wait]}
            gate: {is: WaitForContinueNode, OnContinue: a}
            wait: {is: WaitForFramesNode, OnComplete: [gate.Continue, gate.Wait, b]}
            a: {is: Say}
            b: {is: Say}
            """,
            ",b,a a"
        },
        {
            "another graph runs, waits and exits once",
            """
            start: {is: StarterNode, Run: call}
            call: {is: RunFlowGraphNode, FlowGraph: inner, Overrides: {Ints: {id1: 5}}, OnTrue: a, OnComplete: b}
            a: {is: Say}
            b: {is: Say}
            """,
            "5,a b"
        },
        {
            "a conditional graph answers at once",
            """
            start: {is: StarterNode, Run: ask}
            ask: {is: ConditionalFlowGraphNode, FlowGraph: question, OnTrue: a, OnFalse: b}
            a: {is: Say}
            b: {is: Say}
            """,
            "a"
        },
    };

    [Theory]
    [MemberData(nameof(Orders))]
    public void Nodes_run_in_order(string rule, string nodes, string trail)
    {
        using var run = Start(nodes);
        var steps = trail.Split(',');
        for (var step = 0; step < steps.Length; step++)
        {
            run.Step();
            Assert.Equal((rule, step, steps[step]), (rule, step, Take()));
        }
    }

    private static GameRun Start(string nodes)
    {
        Trail.Clear();
        var run = GameRun.OfEmptyScene();
        var index = AssetIndex.Parse(("graphs.yaml", $$"""
            id1: {is: FlowOverrideId}
            id2: {is: FlowOverrideId}
            inner:
              is: FlowGraph
              enter: {is: SubGraphEnterNode, OnEnter: say}
              say: {is: Say, Text: {from: given}, Next: [wait, wait]}
              given: {is: IntOverrideNode, OverrideId: id1}
              wait: {is: WaitForFramesNode, OnComplete: exit.True}
              exit: {is: SubGraphExitNode}
            question:
              is: FlowConditionalGraph
              enter: {is: ConditionalGraphEnterNode, OnEnter: exit.True}
              exit: {is: ConditionalGraphExitNode}
            main:
              is: FlowGraph
              {{nodes.ReplaceLineEndings("\n  ")}}
            """));
        Assets.Use(index);
        Assert.Empty(index.CheckRules());
        SceneObject.Create("runner").Add<FlowGraphBehaviour>().Graph = Assets.Get<FlowGraph>("main");
        return run;
    }

    private static string Take()
    {
        var taken = string.Join(' ', Trail);
        Trail.Clear();
        return taken;
    }

    public readonly record struct Rung(int Number);

    public sealed class Say : FlowRunnerNode
    {
        public Input<object> Text;
        public RunnerOutput Next;

        [RunnerInput]
        public void Run()
        {
            Trail.Add(Text.Read()?.ToString() ?? NodeName);
            ExecutePort(Next);
        }
    }

    public sealed class Raise : FlowRunnerNode
    {
        public int Number;

        [RunnerInput]
        public void Run() => EventManager<Rung>.Invoke(new Rung(Number));
    }

    public sealed class Heard : FlowBaseEventManagerNode<Rung>
    {
        public RunnerOutput OnHeard;

        [Output]
        public int Number => GetEventData().Number;

        protected override void HandleEvent(Rung ev) => ExecutePort(OnHeard);
    }

    public sealed class Fail : FlowBaseNode
    {
        [Output]
        public bool Value => throw NodeError("It was asked.");
    }

    public sealed class Early : FlowBaseNode
    {
        public int Steps;

        [Output]
        public bool Value => Clock.Step <= Steps;
    }
}
