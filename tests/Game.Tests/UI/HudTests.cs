/*
 * Checks the HUD on two levels. The first tests build a small HUD from the YAML below, walk it
 * through its states and read which elements show and where they stand; Start sets up assets,
 * level and managers for them in the order they need. The last test takes the real HUD in the
 * wilderness, covers the world in various ways and compares the buttons before, during and after.
 * Elements and NameOf serve both, listing the elements and naming each one.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Which elements of a HUD are in view, state by state.</summary>
public sealed class HudTests
{
    /// <summary>
    /// The visible position is at X 0 and the hidden one at 200, so an element's place tells
    /// whether it has been moved in or out. The whistle is listed in no state's components: it
    /// shows whenever its condition holds, except in OnlyMap, which always hides it. BefriendHorse
    /// has no entry at all.
    /// </summary>
    private const string Content = """
        Element:
          is: Template
          size: [80, 80]
          children:
            visible: {size: [0, 0], HideShowPosition: {}}
            hidden: {size: [0, 0], x: 200, HideShowPosition: {}}
            element: {HideShowAnimator: {hiddenPosition: hidden, visiblePosition: visible}, children: {visual: {active: no}}}
        TestHud:
          is: Template
          Canvas:
          LevelMapHUD:
            states:
              - {state: Main, components: [map/element]}
              - {state: Empty}
              - {state: LevelMap, components: [bag/element]}
              - {state: OnlyMap, components: [map/element], condComponentsToAlwaysHide: [whistle/element]}
          children:
            map: {uses: Element, children: {element: {HUDComponent: {visualComponent: visual}}}}
            bag: {uses: Element, children: {element: {HUDComponent: {visualComponent: visual, notification: visual/bubble}, children: {visual: {children: {bubble: {uses: Bubble}}}}}}}
            whistle: {uses: Element, children: {element: {WhistleElement: {visualComponent: visual}}}}
        Bubble: {is: Template, size: [90, 40], UIAnimator: {}, Animator: {graph: bubble}, HUDNotification: {text: text}, children: {text: {Label: {}}}}
        bubble: {is: AnimatorGraph, layers: {all: {states: {Shown: {clip: shown, go: {Gone: end}}, Gone: {behaviours: [{is: UIExitAnimationBehaviour}]}}}}}
        shown: {is: PropertyClip, length: 1, tracks: {scale: {0: 1, 1: 1}}}
        world: {is: HUDHandle, template: TestHud}
        HUD_Notification: {is: SequenceOrderAsset}
        """;

    /// <summary>
    /// The content names types of the game and the WhistleElement of this class. Both assemblies
    /// must be known before Start parses it.
    /// </summary>
    static HudTests()
    {
        ContentTypes.AddFrom(typeof(HUD).Assembly);
        ContentTypes.AddFrom(typeof(HudTests).Assembly);
    }

    /// <summary>
    /// The steps are words separated by spaces. Returning swaps the current and the previous state,
    /// so after Main and LevelMap one return gives Main and two give LevelMap again. With "!"
    /// LevelMap also takes the place of the previous state, and a return stays there.
    /// BefriendHorse, which has no entry, leaves the elements of Main in view, and setting a state
    /// after a hide brings the HUD back.
    /// </summary>
    [Theory]
    [InlineData("Main", "map whistle")]
    [InlineData("Main Empty", "whistle")]
    [InlineData("Main OnlyMap", "map")]
    [InlineData("Main BefriendHorse", "map whistle")]
    [InlineData("Main LevelMap return", "map whistle")]
    [InlineData("Main LevelMap return return", "bag whistle")]
    [InlineData("Main LevelMap! return", "bag whistle")]
    [InlineData("Main gone", "map")]
    [InlineData("Main gone Empty back", "whistle")]
    [InlineData("OnlyMap gone back", "map")]
    [InlineData("Main hide", "")]
    [InlineData("Main hide show", "map whistle")]
    [InlineData("Main hide LevelMap", "bag whistle")]
    public void Each_state_shows_its_own(string steps, string inView)
    {
        using var run = Start(out var hud);
        foreach (var step in steps.Split(' '))
        {
            switch (step)
            {
                case "return":
                    hud.ReturnToPreviousState();
                    break;
                case "gone" or "back":
                    var whistle = hud.SceneObject.GetInChildren<WhistleElement>()!;
                    whistle.IsNear = step == "back";
                    // The whistle subscribes to no events, so a changed condition has no effect
                    // until it is asked to check.
                    whistle.VerifyConditions();
                    break;
                case "hide":
                    hud.Hide(instantTransition: true);
                    break;
                case "show":
                    hud.Show();
                    break;
                default:
                    hud.SetState(Enum.Parse<HUD.State>(step.TrimEnd('!')), overridePrevoiusState: step.EndsWith('!'));
                    break;
            }

            // Ten steps pass between two words and forty more at the end, so that everything has
            // come to rest before the places are compared.
            run.Step(10);
        }

        run.Step(40);
        // Names come in the order of the hierarchy, map, bag, whistle, and the expected text has
        // to keep to it.
        Assert.Equal(inView, string.Join(' ', Elements(hud).Where(element => element.VisualComponent!.ActiveSelf).Select(NameOf)));
        foreach (var element in Elements(hud))
        {
            Assert.Equal(element.Visible ? 0 : 200, element.Transform.LocalPosition.X, 0.01f);
        }
    }

    [Fact]
    public void A_bubble_gives_way_to_the_next_one()
    {
        using var run = Start(out var hud);
        var told = new List<string>();
        var bag = Elements(hud).Single(element => NameOf(element) == "bag");
        // In Main the bag is out of view, so the message is refused and the caller learns it from
        // the result.
        Assert.False(bag.ShowNotification("Nobody sees this"));

        hud.SetState(HUD.State.LevelMap);
        run.Step(40);
        Assert.True(bag.ShowNotification("Two carrots", () => told.Add("first")));
        // The new message pushes the old one out, whose callback runs at once. The third argument
        // is called only for a press.
        Assert.True(bag.ShowNotification("An apple", () => told.Add("second"), () => told.Add("pressed")));
        run.Step(5);
        Assert.Equal(["first"], told);
        Assert.Equal("An apple", bag.Notification!.Text!.Text);

        bag.Notification.OnClicked();
        // The click is reported first. The callback for the end follows when the bubble has left,
        // for which eighty steps are allowed.
        run.Step(80);
        Assert.Equal(["first", "pressed", "second"], told);
        Assert.False(bag.Notification.SceneObject.ActiveSelf);
    }

    [Fact]
    public void Whatever_covers_the_world_takes_its_buttons_away_and_gives_them_back_flashing_as_before()
    {
        using var run = Wilderness.Enter().Step(60);
        // Asks every type of button to flash, so that there is flashing to be lost and restored.
        Array.ForEach(Enum.GetValues<HUD.FlashingButtonEvent.ButtonType>(), type => EventManager<HUD.FlashingButtonEvent>.Invoke(new(type)));
        var before = InView();
        // Makes sure that the list holds something flashing and something else besides; two empty
        // lists would agree later without proving anything.
        Assert.Contains("menu*", before);
        Assert.Contains("emotes", before);
        // Each cover has an action that brings it up and one that takes it away. For the state,
        // Main is set twice, the second time replacing the previous state too, so that Empty isn't
        // kept as the state to return to.
        var (cutscenes, window) = (Errands.Level<CutsceneManager>(), Assets.Get<WindowHandle>("TextAndOkButtonWindow"));
        (string Cover, Action Open, Action Close)[] covers =
        [
            ("state", () => Atlas.Hud.SetState(HUD.State.Empty), () => Array.ForEach([false, true], force => Atlas.Hud.SetState(HUD.State.Main, force))),
            ("window", () => Meadow.Screens.OpenWindow(window), () => run.Press(Key.Escape)),
            ("talk", () => Errands.Level<DialogueManager>().Say(Assets.Get<ActorProfile>("Maud"), ["Hello."], () => { }), () => run.ReadOn()),
            ("cut-scene", () => cutscenes.EnterCutscene(), () => cutscenes.LeaveCutscene()),
            ("area", () => Atlas.Maps.OpenMap(highlightWorldMap: false), () => run.CloseMap()),
            ("travel", () => Atlas.Travel.ShowOverWorldMap(() => { }), () => run.CloseMap()),
        ];
        foreach (var (cover, open, close) in covers)
        {
            open();
            run.Step(60);

            // Much can change meanwhile that lets buttons ask anew whether they are of use.
            EventManager<Player.ChangedMountEvent>.Invoke(default);
            EventManager<Player.ChangedMovementEvent>.Invoke(default);
            EventManager<Player.PlayerInAnimalSphereEvent>.Invoke(default);
            Array.ForEach([.. Assets.AllOf<StorageParameterBool>()], changed => EventManager<StorageParameters.ChangedEvent>.Invoke(new(changed)));
            run.Step(40);
            // The cover's name is part of both sides, so a failure tells which one was at fault.
            Assert.Equal((cover, ""), (cover, InView()));

            close();
            run.Step(60);

            // The buttons of both maps flash for new places, which the country's map has shown now.
            before = cover == "travel" ? before.Replace("map*", "map", StringComparison.Ordinal).Replace("travel*", "travel", StringComparison.Ordinal) : before;
            Assert.Equal((cover, before), (cover, InView()));
        }

        // Writes the elements in view as one line, with a star behind each flashing one, such as
        // "menu* emotes". Comparing whole lines checks presence, order and flashing together.
        static string InView() => string.Join(' ', Elements(Atlas.Hud).Where(element => element.VisualComponent.IsActive)
            .Select(element => NameOf(element) + (element.Get<UIStandardButton>() is { Flashing: true } ? "*" : "")));
    }

    /// <summary>
    /// In the content above every component sits on an object called "element", so only its
    /// parent's name tells them apart.
    /// </summary>
    private static string NameOf(HUDComponent element) => element.Transform.Parent!.SceneObject.Name;

    private static IEnumerable<HUDComponent> Elements(HUD hud) => hud.SceneObject.GetAllInChildren<HUDComponent>();

    /// <summary>
    /// The order matters: the assets must be in use before the handle is looked up, and the level
    /// must have registered its UI manager before that is fetched. The rule check stops a mistake
    /// in the YAML here, before it shows up as a puzzling failure in a test.
    /// </summary>
    private static GameRun Start(out HUD hud)
    {
        var run = GameRun.OfEmptyScene();
        var index = AssetIndex.Parse(("hud.yaml", Content));
        Assets.Use(index);
        Assert.Empty(index.CheckRules());
        SceneObject.Create("level").Add<Level>();
        var manager = Core.Get<UIManager>()!;
        manager.OpenHUD(Assets.Get<HUDHandle>("world"), HUD.State.Main);
        hud = manager.GetHUD(Assets.Get<HUDHandle>("world"))!;
        return run;
    }

    /// <summary>
    /// Provides just the two managers that the small HUD needs. They are registered between Create
    /// and Build.
    /// </summary>
    private sealed class Level : ComponentDependencyInstaller
    {
        protected override void OnWake()
        {
            Create();
            RegisterDependency(SceneObject.Add<UIManager>());
            RegisterDependency(SceneObject.Add<SequenceManager>());
            Build();
        }
    }

    /// <summary>
    /// An element whose condition the test sets by hand. It is fulfilled from the start, so the
    /// whistle shows unless a test says otherwise.
    /// </summary>
    private sealed class WhistleElement : HUDConditionalComponent
    {
        public bool IsNear { get; set; } = true;

        public override bool ConditionsFulfilled => IsNear;

        protected override void SubscribeToEvents()
        {
        }

        protected override void UnsubscribeToEvents()
        {
        }
    }
}
