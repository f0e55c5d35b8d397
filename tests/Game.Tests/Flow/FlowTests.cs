/*
 * Runs small graphs written as YAML and checks the order in which their nodes act, how errors and
 * waits end a chain, and which graphs are refused. Start joins the nodes of a test with a fixed
 * set of assets, puts the result on an object named runner and returns the run; nothing is said
 * until the run is stepped or an event is raised. Say nodes write into the static Trail, and Take
 * reads and empties it, so each assertion sees only what came since the one before. Raise, Heard,
 * Fail and Early supply events, errors and values for the graphs.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

/// <summary>Graphs as authors write them, and the order in which their nodes run.</summary>
public sealed class FlowTests
{
    /// <summary>
    /// Static because the graphs create their own nodes, so a test holds no Say to ask. This works
    /// only while one test runs at a time, as xUnit does within a class.
    /// </summary>
    private static readonly List<string> Trail = [];

    static FlowTests()
    {
        // Lets the names after is: be found, both those of the game's nodes and those of the nodes
        // nested below. It has to happen before any text is parsed, and a static constructor runs
        // before the first test.
        ContentTypes.AddFrom(typeof(FlowGraph).Assembly);
        ContentTypes.AddFrom(typeof(FlowTests).Assembly);
    }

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
            loop: {is: WhileNode, Condition: {from: early.Value}, IfTrue: a, IfFalse: b}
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
        {
            "the most urgent has the screen first, and who waited for a turn goes on after it",
            """
            start: {is: StarterNode, Run: [late, early]}
            late: {is: SequenceStartNode, Priority: low, OnStart: a}
            a: {is: Say, Next: endLate}
            endLate: {is: SequenceStopNode, OnContinue: b}
            b: {is: Say}
            early: {is: SequenceStartNode, Priority: high, OnStart: c}
            c: {is: Say, Next: endEarly}
            endEarly: {is: SequenceStopNode, OnContinue: d}
            d: {is: Say}
            """,
            ",c a b d"
        },
        {
            "stored variables begin with their defaults and are changed before the graph goes on",
            """
            start: {is: StarterNode, Run: all}
            all: {is: RunnerSequenceNode, Output: [add.Add, turn.Toggle, clear.Set, clear.Reset]}
            add: {is: StorageParameterSetIntNode, Parameter: visits, Value: -3, OnChanged: number}
            number: {is: Say, Text: {from: visits.Value}}
            visits: {is: StorageParameterIntNode, Parameter: visits}
            turn: {is: StorageParameterSetBoolNode, Parameter: met, OnChanged: flag}
            flag: {is: Say, Text: {from: met.Value}}
            met: {is: StorageParameterBoolNode, Parameter: met}
            clear: {is: StorageParameterSetBitmaskNode, Parameter: gates, Index: 30, OnChanged: bit, OnReset: bit}
            bit: {is: Say, Text: {from: gates.Value}}
            gates: {is: StorageParameterBitmaskNode, Parameter: gates, Index: 30}
            """,
            "-1 True False True"
        },
        {
            "a timer goes on for its shortest duration first, and not after it was stopped",
            """
            start: {is: StarterNode, Run: [timer, wait]}
            timer: {is: TimerNode, Parameter: watch, OnTimer: [long, short, never]}
            long: {is: TimerDurationNode, Duration: 0.04, OnTimer: a}
            short: {is: TimerDurationNode, Duration: 0.01, OnTimer: b}
            never: {is: TimerDurationNode, Duration: 0.1, OnTimer: a}
            a: {is: Say}
            b: {is: Say}
            wait: {is: WaitForFramesNode, Frames: 4, OnComplete: stop.Stop}
            stop: {is: TimerControll, Parameter: watch}
            """,
            ",b,,a,,,,,,"
        },
        {
            "numbers are compared, calculated with and switched on",
            """
            start: {is: StarterNode, Run: all}
            all: {is: RunnerSequenceNode, Output: [switch, divide, day, text]}
            switch: {is: IntSwitchNode, ControlValue: {from: sum.Add}, CaseValue: [1, {from: sum.Add}, 5], Case: [b, a, b], Other: b}
            sum: {is: IntOperationsNode, A: 7, B: -2}
            divide: {is: Say, Text: {from: sum.Divide}}
            day: {is: Say, Text: {from: same.Equal}}
            same: {is: EnumComparisonsNode, A: {from: early.Day}, B: friday}
            early: {is: Early}
            text: {is: Say, Text: {from: less.LessEqual}}
            less: {is: FloatComparisonsNode, A: 0.5, B: 0.25}
            a: {is: Say}
            b: {is: Say}
            """,
            "a -3 True False"
        },
    };

    /// <summary>
    /// Runs each graph of Orders one step per entry of its trail. In the first, a runs b and d
    /// before c gets its turn, and the second starter comes after the whole first chain: a b d c e.
    /// In the loop with a wait, the first two rounds use the two entries of OnTime and the third
    /// goes to OtherTimes: a,a,b. In the graph with the gate two chains are let go, but the one
    /// that begins to wait after Continue stays, so there are two a and not three.
    /// </summary>
    [Theory]
    [MemberData(nameof(Orders))]
    public void Nodes_run_in_order(string rule, string nodes, string trail)
    {
        // The trail of the stored variables is worked out from the defaults in Start: visits is 2,
        // and 2 + -3 = -1; met begins as false and is toggled to True. The default of gates is -1,
        // in which all bits are set, so Set without a value turns bit 30 to False and Reset brings
        // True back. Among the numbers, 7 + -2 = 5 fits the second and third case and the first
        // fit wins, 7 / -2 is cut to -3, and 0.5 is not at most 0.25.
        using var run = Start(nodes);
        // The timer lists its long duration first, yet b comes in the second step and a in the
        // fourth. The stop follows after four frames, ahead of the 0.1 seconds of the last
        // duration, and the empty entries at the end prove that it stays silent. Of the two turns,
        // the lower priority number is the more urgent, so c with 10 comes before a with 50,
        // although late asked first.
        var steps = trail.Split(',');
        for (var step = 0; step < steps.Length; step++)
        {
            // Everything that a graph does without waiting falls into a single step. The inner
            // graph reaches its exit twice, through two waits, but its caller goes on once, which
            // gives 5,a b.
            run.Step();
            Assert.Equal((rule, step, steps[step]), (rule, step, Take()));
        }
    }

    [Fact]
    public void An_error_prints_the_way_and_ends_its_chain_alone()
    {
        // The raised event runs heard and fork inside the chain of a, and reading the condition
        // through not reaches fail, which throws. Only the chain of heard ends there: raise
        // returns as usual and a goes on to b, hence a b.
        using var run = Start("""
            start: {is: StarterNode, Run: a}
            a: {is: Say, Next: [raise, b]}
            raise: {is: Raise}
            heard: {is: Heard, OnHeard: fork}
            fork: {is: BranchNode, Condition: {from: not}, IfTrue: b}
            not: {is: NotNode, In: {from: fail}}
            fail: {is: Fail}
            b: {is: Say}
            """).ExpectErrors(1);
        run.Step();

        Assert.Equal("a b", Take());
        // Innermost node first. The space after the full stop in the first line is part of the
        // expected text, so an editor that strips spaces at line ends breaks this test.
        Assert.Equal(
            """
            NodeException: It was asked. 

            Owner: runner
            FlowStack:
            [006] main : fail
            [005] main : not
            [004] main : fork
            [003] main : heard
            [003] main : heard
            [001] main : a
            [000] main : start
            Needles:
            FlowDataNeedle`1 : runner
            """,
            run.Errors[0].Text.Trim());
        // The thread's state is shared by all graphs. If the error left a needle or a node behind,
        // later chains would seem to run inside this one.
        Assert.Null(FlowThread.ExecutingNeedle);
        Assert.Empty(FlowThread.Callstack);
    }

    [Fact]
    public void Event_nodes_answer_to_what_their_author_asked_for()
    {
        using var run = Start("""
            start: {is: StarterNode}
            items: {is: EventItemChanged2Node, Filter: fruits, OnAdded: amount}
            fruits: {is: ItemFilterNode, Tag: food}
            amount: {is: Say, Text: {from: items.Amount}}
            older: {is: EventItemChangedNode, Item: apple, AmountComparison: GreaterEqual, AmountRequired: 3, OnItemAdded: a}
            volume: {is: EventTriggerNode, Guid: 6f9619ff-8b86-d011-b42d-00c04fc964ff, OnTriggerEnter: invoke}
            invoke: {is: EventInvokeGenericEvent, GenericEvent: feast}
            feasting: {is: EventGenericEventNode, GenericEvent: feast, OnGenericEvent: b}
            stored: {is: EventStorageParameterChangedNode, Parameter: visits, OnChanged: c}
            a: {is: Say}
            b: {is: Say}
            c: {is: Say}
            """).Step();
        void Raise(string item, int amount) => EventManager<Player.ItemChangedEvent>.Invoke(
            new(Player.ItemChangedEvent.ChangedType.Added, Assets.Get<AssetDBEntryAsset>(item), amount, FirstTimeSeen: false));

        // The filter asks for food, and apple has the tag fruit, whose parent is food, so both
        // apples are told with their amount. The stone is a mineral and is passed over. The older
        // node wants at least 3, so it answers only to the last: 2, then 3 a.
        Raise("apple", 2);
        Raise("stone", 3);
        Raise("apple", 3);
        Assert.Equal("2 3 a", Take());

        // This object has no persistent id and must go unheard. The one made from the template
        // bears the id that the node asks for, and from there the way leads through the feast
        // event to b, said once.
        var volume = SceneObject.Create("volume");
        EventManager<World.TriggerEvent>.Invoke(new(World.TriggerEvent.EventState.TriggerEnter, volume, volume));
        volume = Assets.Get<Template>("volume").Instantiate();
        EventManager<World.TriggerEvent>.Invoke(new(World.TriggerEvent.EventState.TriggerEnter, volume, volume));
        Assert.Equal("b", Take());

        Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterInt>("visits"), 1);
        // A change of another parameter, which the node for visits has to ignore, so a single c is
        // expected.
        Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>("met"), true);
        Assert.Equal("c", Take());
    }

    [Fact]
    public void A_graph_acts_on_the_objects_that_its_place_hands_to_it()
    {
        using var run = GameRun.OfEmptyScene();
        DependencyManager.Instance.Bind(SceneObject.Create("finder").Add<FindMeManager>());
        // Loading yard below changes the scene, and the object with the FindMeManager has to
        // outlive that.
        SceneLoader.Active.Roots.First().KeepForWholeRun();
        Assets.Use(AssetIndex.Parse(("yard.yaml", """
            yard:
              is: SceneLayout
              objects:
                opener: {FlowGraphBehaviour: {graph: open, overrides: {SceneObjects: {way: yard/gate}}}}
                yard: {children: {gate: {children: {latch: {}}}}}
            way: {is: FlowOverrideId}
            lantern: {is: FindMeAsset}
            open:
              is: FlowGraph
              start: {is: StarterNode, Run: [lift.Deactivate, light.WaitFor]}
              lift: {is: SceneObjectNode, Target: {from: latch.SceneObject}}
              latch: {is: SceneObjectOverrideNode, OverrideId: way, Subpath: latch}
              light: {is: SceneObjectFindMeNode, Identifier: lantern, OnWaitComplete: douse.Deactivate}
              douse: {is: SceneObjectNode, Target: {from: light.SceneObject}}
            """)));
        SceneLoader.Load("yard");
        // The override leads way to yard/gate, and the subpath adds latch to it. The other branch
        // is now waiting for a lantern that does not exist yet.
        run.Step(3);
        Assert.False(Utilities.FindSceneObjectByPath("yard/gate/latch")!.ActiveSelf);

        var lantern = SceneObject.Create("lantern");
        lantern.Add<FindMeBehaviour>().Identifier = Assets.Get<FindMeAsset>("lantern");
        run.Step(3);
        Assert.False(lantern.ActiveSelf);
    }

    [Fact]
    public void A_quest_that_is_reset_forgets_what_its_graphs_changed()
    {
        using var run = GameRun.OfEmptyScene();
        var (count, quest) = (new FlowOverrideId(), new Quest2Asset());
        quest.GraphOverrides.Ints[count] = 1;
        quest.GraphOverrides.Ints.SetOverride(count, 2);
        // Two changes in a row, because the reset has to return to the authored 1 and not just to
        // the 2 before the last change.
        quest.GraphOverrides.Ints.SetOverride(count, 3);
        quest.ResetTasks();
        Assert.Equal(1, quest.GraphOverrides.Ints.GetOverride(count));
    }

    [Fact]
    public void A_condition_outside_of_any_graph_answers_at_once_or_counts_as_no()
    {
        using var run = Start("start: {is: StarterNode}").ExpectErrors(1);
        var owner = SceneObject.Create("asker");
        Assert.True(FlowGraphManualRunner.Ask(Assets.Get<FlowConditionalGraph>("question"), owner, new FlowOverrides()));
        // This graph has a wait before its exit, while the caller needs an answer at once. The
        // question is given up with an error and counts as false.
        Assert.False(FlowGraphManualRunner.Ask(Assets.Get<FlowConditionalGraph>("hesitation"), owner, new FlowOverrides()));
        Assert.Contains("A condition cannot wait.", run.Errors[0].Text, StringComparison.Ordinal);
        Assert.Empty(FlowThread.Callstack);
    }

    [Theory]
    [InlineData("object destroyed")]
    [InlineData("runner destroyed")]
    [InlineData("off and on")]
    [InlineData("node fails")]
    public void A_turn_ends_with_the_chain_that_holds_it(string how)
    {
        // The 60 seconds are far longer than the steps of this test, so the turn can pass on only
        // through what the case does. For the failing node the wait is cut to 0.2 seconds and fail
        // put before end. The replaced text must match the line above it exactly, or that case
        // would silently run the unchanged graph.
        using var run = Start("""
            start: {is: StarterNode, Run: ask}
            ask: {is: SequenceStartNode, Priority: high, OnStart: a}
            a: {is: Say, Next: wait}
            wait: {is: WaitForSecondsNode, Seconds: 60, OnComplete: end}
            end: {is: SequenceStopNode}
            """.Replace("Seconds: 60, OnComplete: end}", how == "node fails" ? "Seconds: 0.2, OnComplete: [fail, end]}\nfail: {is: Fail}" : "Seconds: 60, OnComplete: end}"));
        SceneObject.Create("second").Add<FlowGraphBehaviour>().Graph = Assets.Get<FlowGraph>("main");
        var cutscenes = Core.Get<CutsceneManager>()!;
        // The cutscene holds both graphs back, so that they are already waiting when it ends. Then
        // just one a is said, as the second graph has to wait for the first one's turn to end.
        cutscenes.EnterCutscene();
        run.Step(5);
        Assert.Equal("", Take());

        cutscenes.LeaveCutscene();
        run.Step(5);
        Assert.Equal("a", Take());

        var runner = SceneLoader.Active.Roots.First(root => root.Name == "runner");
        switch (how)
        {
            case "object destroyed":
                runner.Destroy();
                break;
            case "runner destroyed":
                runner.Get<FlowGraphBehaviour>()!.Destroy();
                break;
            case "off and on":
                runner.ActiveSelf = false;
                runner.ActiveSelf = true;
                break;
            default:
                run.ExpectErrors(1);
                break;
        }

        // The a now comes from the second graph, which got the turn although end was never
        // reached. In the case off and on it must still be a single a.
        run.Step(14);
        Assert.Equal("a", Take());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_graph_that_is_switched_off_waits_for_its_turn_no_longer(bool isOnAgain)
    {
        using var run = Start("""
            start: {is: StarterNode, Run: ask}
            ask: {is: SequenceStartNode, Priority: high, OnStart: a}
            a: {is: Say, Next: wait}
            wait: {is: WaitForFramesNode, OnComplete: end}
            end: {is: SequenceStopNode, OnContinue: b}
            b: {is: Say}
            """);
        SceneObject.Create("second").Add<FlowGraphBehaviour>().Graph = Assets.Get<FlowGraph>("main");
        Core.Get<CutsceneManager>()!.EnterCutscene();
        run.Step(5);
        var runner = SceneLoader.Active.Roots.First(root => root.Name == "runner");
        // Both graphs are waiting for a turn here. Switching this one off withdraws its request,
        // and switching it on again does not start it anew, so in both cases only the second graph
        // says a b.
        runner.ActiveSelf = false;
        runner.ActiveSelf = isOnAgain;

        Core.Get<CutsceneManager>()!.LeaveCutscene();
        run.Step(10);
        Assert.Equal("a b", Take());
    }

    [Theory]
    [InlineData("sleepy: {is: FlowGraph, say: {is: Say}}", "sleepy: has no node where anything begins")]
    [InlineData("quest: {is: FlowGraphQuest2, start: {is: StarterNode}}", "quest: needs a FlowGraphQuest2Node")]
    [InlineData("gate: {is: FlowGraphTrigger, a: {is: FlowGraphTriggerNode}, b: {is: FlowGraphTriggerNode}}", "gate: can have only one FlowGraphTriggerNode")]
    [InlineData("lost: {is: FlowGraph, start: {is: StarterNode}, say: {is: Say}}", "lost.say: is never run: nothing leads there")]
    [InlineData(
        "greedy: {is: FlowGraph, start: {is: StarterNode, Run: ask}, ask: {is: SequenceStartNode, Priority: high, OnStart: say}, say: {is: Say}}",
        "greedy.ask: takes a turn that no SequenceStopNode behind it gives back")]
    [InlineData(
        "dizzy: {is: FlowGraph, start: {is: StarterNode, Run: say}, say: {is: Say, Next: fork}, fork: {is: BranchNode, IfFalse: say}}",
        "dizzy.say: runs in a circle without a wait: fork, say")]
    public void The_check_finds_graphs_that_cannot_work(string graph, string problem)
    {
        var index = AssetIndex.Parse(("graphs.yaml", "high: {is: SequenceOrderAsset}\n" + graph));
        Assert.Contains("graphs.yaml:2: " + problem, index.Problems.Concat(index.CheckRules()).Select(found => found.ToString()));
    }

    [Theory]
    [InlineData("raise: {is: Raise}\nagain: {is: Heard, OnHeard: [raise, raise]}")]
    [InlineData("raise: {is: WaitForFramesNode, Frames: 0, OnComplete: [raise, raise]}")]
    [InlineData("raise: {is: RunFlowGraphNode, FlowGraph: main}\nagain: {is: SubGraphEnterNode, OnEnter: [raise, raise]}")]
    public void A_runaway_is_given_up_before_the_process_dies(string nodes)
    {
        // Start demands that the rules find nothing, so these circles through an event, a wait of
        // no frames and a graph that calls itself show up only while running. Each round goes on
        // twice, so cutting off just the deepest branch would leave work that doubles with every
        // level.
        using var run = Start($"start: {{is: StarterNode, Run: [raise, a]}}\na: {{is: Say}}\n{nodes}").ExpectErrors(1);

        // As little room as the smallest of the systems we run on gives.
        var thread = new Thread(() => run.Step(), 1024 * 1024);
        // A stack overflow cannot be caught in .NET and would end the whole test process, so the
        // circle has to be noticed while there is still room. The step after the join shows that
        // the run can go on.
        thread.Start();
        thread.Join();
        run.Step();
        Assert.Contains("runs in a circle without a wait", run.Errors[0].Text, StringComparison.Ordinal);
    }

    [Fact]
    public void A_runner_hears_events_while_it_is_enabled_and_tells_its_graph_of_its_own_life()
    {
        using var run = Start("""
            life: {is: EventBehaviourNode, OnEnabled: on, OnDisabled: off, OnDestroyed: gone}
            on: {is: Say}
            off: {is: Say}
            gone: {is: Say, Next: wait}
            wait: {is: WaitForFramesNode, OnComplete: on}
            heard: {is: Heard, OnHeard: [call, number]}
            number: {is: Say, Text: {from: heard.Number}}
            call: {is: RunFlowGraphNode, FlowGraph: listening}
            """);
        var runner = SceneObject.Create("second").Add<FlowGraphAddComponentBehaviour>();
        runner.Init(Assets.Get<FlowGraph>("main"));
        run.Step();

        // One number from each of the two runners. No on is in the trail, so the first enabling is
        // not told to the graph. The inner graph is started by this very event and does not hear
        // it any more.
        EventManager<Rung>.Invoke(new Rung(1));
        Assert.Equal("1 1", Take());

        // Two runs of the inner graph wait by now; it still hears each event once for each runner.
        runner.Enabled = false;
        EventManager<Rung>.Invoke(new Rung(2));
        Assert.Equal("off 2 inner", Take());

        runner.Enabled = true;
        // Destroying tells off and then gone. The wait behind gone must not finish, so the three
        // steps add no further on.
        runner.SceneObject.Destroy();
        run.Step(3);
        Assert.Equal("on off gone", Take());
    }

    private static GameRun Start(string nodes)
    {
        // A test that failed before its last Take would otherwise leave its words to the next one.
        Trail.Clear();
        var run = GameRun.OfEmptyScene();
        // With two dollar signs single braces are plain YAML and only double ones insert a value.
        // The first line of the nodes is indented by the text itself, the others by the two spaces
        // added after each line break.
        var index = AssetIndex.Parse(("graphs.yaml", $$"""
            high: {is: SequenceOrderAsset, priority: 10}
            low: {is: SequenceOrderAsset, priority: 50}
            visits: {is: StorageParameterInt, guid: 00000000-0000-0000-0000-000000000001, storage: Scene, defaultValue: 2}
            met: {is: StorageParameterBool, guid: 00000000-0000-0000-0000-000000000002, storage: Scene}
            gates: {is: StorageParameterBitmask, guid: 00000000-0000-0000-0000-000000000003, storage: Scene, defaultValue: -1}
            watch: {is: StorageParameterTimer, guid: 00000000-0000-0000-0000-000000000004, storage: Scene}
            food: {is: Tag}
            fruit: {is: Tag, parent: food}
            mineral: {is: Tag}
            apple: {is: AssetDBEntryAsset, guid: 00000000-0000-0000-0000-000000000005, tags: [fruit], category: fruit, localizedName: APP_DEFAULT, localizedDescription: APP_DEFAULT}
            stone: {extends: apple, guid: 00000000-0000-0000-0000-000000000006, tags: [mineral], category: mineral}
            feast: {is: GenericEvent}
            volume: {is: Template, PersistentId: {id: 6f9619ff-8b86-d011-b42d-00c04fc964ff} }
            id1: {is: FlowOverrideId}
            id2: {is: FlowOverrideId}
            inner:
              is: FlowGraph
              enter: {is: SubGraphEnterNode, OnEnter: say}
              say: {is: Say, Text: {from: given}, Next: [wait, wait]}
              given: {is: IntOverrideNode, OverrideId: id1}
              wait: {is: WaitForFramesNode, OnComplete: exit.True}
              exit: {is: SubGraphExitNode}
            listening:
              is: FlowGraph
              enter: {is: SubGraphEnterNode}
              heard: {is: Heard, OnHeard: inner}
              inner: {is: Say}
            hesitation:
              is: FlowConditionalGraph
              enter: {is: ConditionalGraphEnterNode, OnEnter: wait}
              wait: {is: WaitForFramesNode, OnComplete: exit.True}
              exit: {is: ConditionalGraphExitNode}
            question:
              is: FlowConditionalGraph
              enter: {is: ConditionalGraphEnterNode, OnEnter: exit.True}
              exit: {is: ConditionalGraphExitNode}
            main:
              is: FlowGraph
              {{nodes.ReplaceLineEndings("\n  ")}}
            """));
        Assets.Use(index);
        // The graph of a test has to pass the rules as well, so a node that nothing leads to fails
        // here and not later as a puzzling trail.
        Assert.Empty(index.CheckRules());
        // The level comes before the runner, since the nodes need the managers it registers, such
        // as those for turns and stored parameters.
        SceneObject.Create("level").Add<Level>();
        SceneObject.Create("runner").Add<FlowGraphBehaviour>().Graph = Assets.Get<FlowGraph>("main");
        return run;
    }

    private static string Take()
    {
        var taken = string.Join(' ', Trail);
        Trail.Clear();
        return taken;
    }

    private sealed class Level : ComponentDependencyInstaller
    {
        protected override void OnWake()
        {
            Create();

            // Its clock will do, switched off: there is no player whose days it could count.
            var clock = SceneObject.Create("clock");
            // Switched off before the component is added, so that the clock never gets to run.
            // Registrations belong between Create and Build.
            clock.ActiveSelf = false;
            RegisterDependency(clock.Add<TimeManager>());
            RegisterDependency(SceneObject.Add<InputManager>());
            RegisterDependency(SceneObject.Add<CutsceneManager>());
            RegisterDependency(SceneObject.Add<UIManager>());
            RegisterDependency(SceneObject.Add<SequenceManager>());
            RegisterDependency(SceneObject.Add<StorageParametersManager>());
            Build();
        }
    }

    public readonly record struct Rung(int Number);

    public sealed class Say : FlowRunnerNode
    {
        public Input<object> Text;
        public RunnerOutput Next;

        [RunnerInput]
        public void Run()
        {
            // Writes its word before it runs what follows, which makes the trail the order of
            // entry. Without a Text it says its own name in the graph. The invariant culture keeps
            // numbers the same on every machine.
            Trail.Add(Text.Read() is { } read ? Convert.ToString(read, CultureInfo.InvariantCulture)! : NodeName);
            ExecutePort(Next);
        }
    }

    public sealed class Raise : FlowRunnerNode
    {
        public int Number;

        /// <summary>
        /// The listeners run within this call, so their words come before those of the nodes that
        /// follow Raise.
        /// </summary>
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
        /// <summary>
        /// Throws as soon as it is read, which proves in one test that a value was not asked for
        /// and causes the error in others.
        /// </summary>
        [Output]
        public bool Value => throw NodeError("It was asked.");
    }

    public sealed class Early : FlowBaseNode
    {
        public int Steps;

        /// <summary>
        /// True up to and including step number Steps. With 2, a while loop goes round in the first
        /// two steps and leaves in the third.
        /// </summary>
        [Output]
        public bool Value => Clock.Step <= Steps;

        [Output]
        public DayOfWeek Day => DayOfWeek.Friday;
    }
}
