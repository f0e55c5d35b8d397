/*
 * Checks the things a player can talk to, pick up, shake or sit on, from the reach between two
 * boxes to whole visits in the gallery scene. Small rules run in an empty scene; the others use
 * the gallery, some with the extra content in Things, which BeginWithThings adds and Make
 * instantiates by name. The test classes at the end are named in that content and record what
 * reaches them: a window keeps its store, a bench counts its uses, and a graph node raises an
 * event.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class AgentTests : PlayerTests
{
    /// <summary>
    /// The entries refer to one another by name: the vendor opens shop, whose template is test
    /// counter, and sells from shelf. CounterWindow, Nod and BenchAgent are classes declared below,
    /// so renaming one of them means changing this text as well. BeginWithThings writes the content
    /// into the run's folder, and Make looks the templates up.
    /// </summary>
    private const string Things = """
        tabs of a test: {is: ItemCategoryAsset, categories: [{tag: Fruit, sprite: apple}]}
        shelf: {is: StoreAsset, guid: 00000000-0000-0000-0000-000000000003, categories: tabs of a test, localItems: [Carrot]}
        test counter: {is: Template, Canvas: {}, CounterWindow: {}}
        shop: {is: WindowHandle, template: test counter}
        test vendor: {is: Template, SpriteRenderer: {}, NPCAgentVendor: {storeWindow: shop, storeAsset: shelf, newItemPip: .}}
        test opener: {is: Template, NPCAgentWindowOpener: {window: shop}}
        hello: {is: GenericSignal}
        answers: {is: FlowGraph, heard: {is: EventSignalNode, Signal: hello, OnSignal: nod}, nod: {is: Nod}}
        test talker:
          is: Template
          layer: Interactable
          CapsuleCollider:
          FlowGraphBehaviour: {graph: answers}
          NPCAgentInteractable: {signal: hello, canSeePlayerCompanion: no}
        test bench: {is: Template, BenchAgent: {playerPositionDuringAnimation: front, interactionRange: .3}, children: {front: {at: [2, 0, 0]}}}
        """;

    /// <summary>
    /// Runs before the first test object is created, so the types of both assemblies are registered
    /// before Things is read. Without the second line the content could not name the classes of
    /// this test.
    /// </summary>
    static AgentTests()
    {
        ContentTypes.AddFrom(typeof(NPCAgent).Assembly);
        ContentTypes.AddFrom(typeof(AgentTests).Assembly);
    }

    private static Player Player => Rider;

    [Fact]
    public void Reach_counts_both_widths_and_height_only_beyond_the_other()
    {
        using var run = GameRun.OfEmptyScene();
        var (one, other) = (Box(new Vector3(0, 0, 0)), Box(new Vector3(1.15f, 0, 0)));
        Assert.Equal(1.15f, NPCAgentUtils.CalcMinDistanceBetween(one, other), 4);
        Assert.True(NPCAgentUtils.InRangeToTalkTo(one, other));

        // Sideways the boxes stay 1.15 apart, which was in reach at equal height. Raising one by
        // 0.45 changes nothing, while 0.55 puts it out of reach, so the limit lies between the
        // two.
        one.Transform.Position = new Vector3(0, 0.45f, 0);
        Assert.True(NPCAgentUtils.InRangeToTalkTo(one, other));
        one.Transform.Position = new Vector3(0, 0.55f, 0);
        Assert.False(NPCAgentUtils.InRangeToTalkTo(one, other));

        one.Add(new NavigationAgent { Radius = 0.3f, StoppingDistance = 0.2f });
        Assert.Equal(0.7f, NPCAgentUtils.CalcWidth(one), 4);
    }

    [Fact]
    public void A_find_is_given_once_even_to_those_who_ask_again_while_they_get_it()
    {
        using var run = GameRun.OfEmptyScene();
        var (lying, given) = (SceneObject.Create("apple"), 0);
        lying.ActiveSelf = false;
        var pickup = lying.Add<NPCAgentPickupItem>();
        pickup.Setup([], canClickToCollect: true, softCurrencyToGive: 0, objectsToDestroy: [lying]);
        // The handler activates the pickup again from inside its own event. A pickup that counted
        // itself as taken only after raising the event would call this handler without end; given
        // must stay at 1.
        pickup.OnPickedUp += () =>
        {
            given++;
            pickup.Activate();
        };
        pickup.Activate();
        pickup.Activate();
        Assert.Equal((1, false), (given, pickup.CanActivate));
        run.Step();
        Assert.False(lying.IsAlive());
    }

    [Fact]
    public void A_purse_walked_into_shows_its_coins_at_once_and_the_account_holds_as_many()
    {
        // All three runs share one profile folder, so each continues with the account the one
        // before it left behind. That is what lets the last run check that the coins were saved.
        var again = new RunOptions { SceneName = "gallery agents", ProfileFolder = NewFolder() };
        int before;

        // The gift for a new player is in the account from the second start on.
        Begin(again).Dispose();
        using (var run = Begin(again))
        {
            before = Owner.Currency.Soft;
            var purse = SceneLoader.FindAll<NPCAgentPickupItemParentOverride>().Single();
            run.Picture("agents").Step();
            Player.Controller.WalkToPosition(purse.Transform.Position);
            run.StepUntil(() => !purse.IsAlive(), what: "the purse being taken").Step(8).Picture("purse-taken");
            Assert.Equal(before + 15 + 2, Owner.Currency.Soft);
            // The coins were counted 8 steps after the purse went, while the item may come later.
            // The 600 further steps leave time for a second payment to show up, which the last run
            // would find in the account.
            run.StepUntil(() => Owner.Items.NumberOfItem(Item("Lost purse")) == 1).Step(600);
        }

        using (Begin(again))
        {
            Assert.Equal(before + 15 + 2, Owner.Currency.Soft);
        }
    }

    [Fact]
    public void A_shaken_tree_drops_its_fruit_once_and_it_can_be_picked_up()
    {
        using var run = Begin("gallery agents");
        var tree = SceneLoader.FindAll<NPCAgentBaitTree>().Single(tree => tree.SceneObject.GetInParents<SpawnerBase>() is null);
        var apples = tree.SceneObject.GetAllInChildren<LooseBody>().ToArray();
        var before = Owner.Items.NumberOfItem(Item("Windfall apple"));
        run.TapOn(tree.SceneObject).StepUntil(() => !apples[0].IsKinematic, what: "the tree being shaken").Step(20).Picture("tree-shaken");
        run.Step(150).Picture("fruit-fallen");
        // The tree is empty by now, so this second shake must bring nothing: the count at the end
        // allows four more apples and no others.
        tree.Activate();
        // Where is evaluated as the loop goes on, so an apple picked up in passing, on the way to
        // another, is skipped when its turn comes. It still counts in the total below.
        foreach (var apple in apples.Where(apple => apple.IsAlive()))
        {
            var place = apple.Transform.Position;
            Assert.True(apple.IsKinematic);
            Assert.InRange(place.Y - Terrain.Current!.HeightAt(place.X, place.Z), -0.2f, 0.3f);
            Assert.True(Player.NPCS.TalkToNPC(apple.SceneObject, canWalk: true));
            run.StepUntil(() => !apple.IsAlive(), what: "an apple being taken");
        }

        Assert.Equal(before + 4, Owner.Items.NumberOfItem(Item("Windfall apple")));
    }

    [Fact]
    public void Words_in_the_air_go_after_a_while_or_with_whoever_said_them()
    {
        using var run = Begin("gallery agents");
        var speaker = SceneLoader.FindAll<NPCAgentNonInteractiveText>().Single();
        int Shown() => SceneLoader.FindAll<Label>().Count(label => label.Text == speaker.TextToShow);
        run.TapOn(speaker.SceneObject).StepUntil(() => Shown() == 1).Step(60).Picture("floating-text");
        // The first text is at least 60 steps old here, so for a moment both are shown. After 70
        // more steps the first has run out while the second, only 70 old, remains. Switching the
        // speaker off then removes that one early.
        speaker.Activate();
        Assert.Equal(2, Shown());
        run.Step(70);
        Assert.Equal(1, Shown());
        speaker.SceneObject.ActiveSelf = false;
        run.Step();
        Assert.Equal(0, Shown());
    }

    [Fact]
    public void A_vendor_is_marked_from_having_something_new_until_the_store_is_closed()
    {
        using var run = BeginWithThings();
        var vendor = Make("test vendor").Get<NPCAgentVendor>()!;
        var marker = vendor.Get<SpriteRenderer>()!;
        run.Step();
        vendor.Activate();
        var window = SceneLoader.FindAll<CounterWindow>().Single();
        Assert.Equal((vendor.StoreAsset, true), (window.Store, marker.Enabled));
        window.Close();
        // The store has gained nothing since the window was closed, so an update alone must not
        // bring the mark back.
        EventManager<Vendors.StoreUpdated>.Invoke(new(vendor.StoreAsset));
        Assert.False(marker.Enabled);

        var flag = Assets.Get<StorageParameterBool>("Hooves has reached 2");
        vendor.StoreAsset.LocalConditionals = [new() { Condition = flag, Items = [Item("Mint")] }];
        Core.Get<StorageParametersManager>()!.SetValue(flag, true);
        Assert.True(marker.Enabled);
        // The mark is put out by hand to tell the two updates apart: one for another store must
        // leave it off, and one for the vendor's own store must light it again.
        marker.Enabled = false;
        EventManager<Vendors.StoreUpdated>.Invoke(new(new StoreAsset()));
        Assert.False(marker.Enabled);
        EventManager<Vendors.StoreUpdated>.Invoke(new(vendor.StoreAsset));
        Assert.True(marker.Enabled);
    }

    [Fact]
    public void The_player_follows_what_moves_to_its_own_spot_and_activates_those_agents_that_can()
    {
        using var run = BeginWithThings();
        var bench = Make("test bench", Player.Transform.Position + new Vector3(3, 0, 2));
        // Both agents sit on the same object, but the second is taken and so reports that it
        // cannot be activated. Talking to the object must pass it over and still use the first.
        var (willing, unwilling) = (bench.Get<BenchAgent>()!, (BenchAgent)bench.Add(new BenchAgent { IsTaken = true }));
        var activated = new List<NPCAgent>();
        using var told = new Listener<Player.PlayerActivatedNPCEvent>(agent => activated.Add(agent.Npc));

        Assert.False(Player.NPCS.TalkToNPC(bench, canWalk: false));
        Assert.True(Player.NPCS.TalkToNPC(bench, canWalk: true));
        run.Step(20);
        // The bench moves while the player is on the way. Arriving within 0.3, the
        // interactionRange in Things, of the new spot shows that the goal is followed and not
        // fixed when the walk begins.
        bench.Transform.Position += new Vector3(1, 0, 3);
        run.StepUntil(() => willing.Uses > 0, what: "arriving");
        Assert.InRange((Player.Transform.Position - willing.InteractionPosition).Flattened().Length(), 0, 0.3f);
        run.Step(30);
        Assert.Equal([willing], activated);
        Assert.Equal((1, 0), (willing.Uses, unwilling.Uses));
    }

    [Fact]
    public void A_talker_is_noticed_from_near_by_and_signals_its_graph_while_that_is_on()
    {
        using var run = BeginWithThings();
        var told = new List<string>();
        using var near = new Listener<Player.CloseToNPCToggleEvent>(toggled => told.Add(toggled.NPCInTrigger ? "near" : "far"));
        using var nodded = new Listener<Nod>(_ => told.Add("nod"));
        var start = Player.Transform.Position;
        var talker = Make("test talker", Beside(right: 6, ahead: 0));
        talker.Get<NPCAgentInteractable>()!.OnInteract += () => told.Add("talk");
        run.Step(5);

        Player.NPCS.TalkToNPC(talker, canWalk: true);
        run.StepUntil(() => told.Contains("talk")).Step();
        Assert.Equal(talker, Player.NPCS.FirstSearchNPC);
        talker.Get<FlowGraphBehaviour>()!.Enabled = false;
        Player.NPCS.TalkToNPC(talker, canWalk: false);
        Player.Controller.TeleportTo(start);
        run.Step(5);
        // The graph answers before OnInteract is raised, hence nod before talk. The second talk
        // has no nod because the graph was disabled, and far comes from the teleport back to the
        // start.
        Assert.Equal(["near", "nod", "talk", "talk", "far"], told);
        Assert.Null(Player.NPCS.FirstSearchNPC);

        Make("test opener").Get<NPCAgent>()!.Activate();
        Assert.Single(SceneLoader.FindAll<CounterWindow>());
    }

    private static SceneObject Make(string thing, Vector3 place = default) => Assets.Get<Template>(thing).Instantiate(place, Quaternion.Identity);

    private static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    private GameRun BeginWithThings() => Begin(new RunOptions
    {
        SceneName = "gallery agents",
        ContentFolder = PlayerRun.AddContent(new RunOptions().ContentFolder, NewFolder(), Things),
    });

    private static SceneObject Box(Vector3 place)
    {
        var box = SceneObject.Create("box");
        box.Transform.Position = place;
        box.Add<BoxCollider>();
        return box;
    }

    /// <summary>
    /// Makes a step of the graph audible to a test: when the runner reaches the node, it raises an
    /// event with itself as the payload, and a Listener of Nod receives it.
    /// </summary>
    public sealed class Nod : FlowRunnerNode
    {
        [RunnerInput]
        public void OnRun() => EventManager<Nod>.Invoke(this);
    }

    /// <summary>
    /// Keeps the store the vendor hands over so that a test can compare it. Store stays null until
    /// SetupStore is called, despite its non-nullable type.
    /// </summary>
    private sealed class CounterWindow : Window, IStoreWindow
    {
        public StoreAsset Store { get; private set; } = null!;

        public void SetupStore(StoreAsset store) => Store = store;

        public override void Initialize()
        {
        }
    }

    private sealed class BenchAgent : NPCPlaceableInteraction
    {
        public bool IsTaken { get; init; }

        public int Uses { get; private set; }

        public override bool CanActivate => !IsTaken;

        public override void Activate() => Uses++;
    }
}
