/*
 * Builds single interface parts from short content texts and drives them by hand, without loading
 * the game's own scenes. Each test calls Start first, which opens an empty scene and sets up the
 * managers and the event system, and then Make, which parses the text, makes it the current asset
 * index and instantiates a template on a new canvas. Make depends on that order, because it
 * fetches a manager that Level registers. After that the tests drag, tap, post input or raise
 * events, step the run so that animations and layout can catch up, and read the components back.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The parts that screens are put together from, used by hand.</summary>
public sealed class ScreenWidgetTests
{
    /// <summary>
    /// The last line is left open on purpose: a test adds further settings of the spin area or just
    /// the closing brace.
    /// </summary>
    private const string Drum = """
        Drum:
          is: Template
          size: [200, 250]
          Image:
          children: {view: {children: {row: {height: 50, Label: {}}}}}
          TextSpinArea: {content: view, template: view/row
        """;

    static ScreenWidgetTests()
    {
        // Runs once, before the first test, so that the component names in the texts are known by
        // the time Make parses them.
        ContentTypes.AddFrom(typeof(Window).Assembly);
        ContentTypes.AddFrom(typeof(ScreenWidgetTests).Assembly);
    }

    // Rows are 50 units high. A slow finger moves the drum as far as it goes, a quick one throws it.
    [Theory]
    [InlineData(true, 20, 1, "b")]
    [InlineData(true, 30, 1, "c")]
    [InlineData(true, -30, 1, "a")]
    [InlineData(true, -80, 2, "e")]
    [InlineData(false, -80, 2, "a")]
    [InlineData(true, 130, 2, "e")]
    [InlineData(false, 240, 3, "e")]
    public void A_drum_rests_on_the_nearest_row(bool isEndless, float way, float seconds, string chosen)
    {
        using var run = Start();
        var drum = Make(Drum + $", wrapSpinners: {isEndless}}}").Get<TextSpinArea>()!;
        var selected = 0;
        drum.Texts = ["a", "b", "c", "d", "e"];
        drum.ByIndex = 1;
        Assert.Equal("b", drum.Current);
        run.Step(2);
        // Subscribed only after the drum has settled on b, so the count holds nothing but what the
        // drag causes: one report, however many rows went by.
        drum.OnSelected += () => selected++;

        var middle = new Vector2(Display.Width, Display.Height) / 2;
        // Travel is counted in rows of 50 from b at index 1. A way of 20 is 0.4 of a row and falls
        // back to b; 30 is 0.6 and goes on to c. A way of -80 is 1.6, so two rows back: index -1,
        // which is e on an endless drum and stops at a on the other. A way of 240 would reach
        // index 6 and stops at e.
        run.Drag(middle, middle + new Vector2(0, way), seconds);
        run.Step(60);
        Assert.Equal((chosen, 1), (drum.Current, selected));
        // The chosen text must also be the one drawn in the middle, less than one unit off, and
        // just one row may lie there.
        Assert.Equal(chosen, drum.SceneObject.GetAllInChildren<Label>().Single(row => MathF.Abs(row.Transform.LocalPosition.Y) < 1).Text);
    }

    [Fact]
    public void The_wheel_turns_a_drum_by_a_row_a_notch_and_a_click_to_the_row_under_it()
    {
        using var run = Start();
        var drum = Make(Drum + "}").Get<TextSpinArea>()!;
        drum.Texts = ["a", "b", "c", "d", "e"];
        // The wheel acts on what lies under the pointer, so the pointer is put on the drum before
        // any notch is sent.
        Engine.Input.Post(new InputEvent.MouseMoved(new Vector2(Display.Width, Display.Height) / 2));
        run.Step(2);
        var chosen = new List<string>();
        drum.OnSelected += () => chosen.Add(drum.Current);
        // From a, -2 notches lead to c and +1 back to b. Eight times -0.125 makes one whole notch,
        // so the parts must add up across steps to reach c. The 60 steps after each group let the
        // drum rest and report once.
        foreach (var (notches, times) in ((float, int)[])[(-2, 1), (1, 1), (-0.125f, 8)])
        {
            for (var time = 0; time < times; time++)
            {
                Engine.Input.Post(new InputEvent.WheelTurned(notches));
                run.Step();
            }

            run.Step(60);
        }

        // Screen heights grow upwards, so this point is one row of 50 above the middle: with c
        // chosen, that is b.
        run.Tap(Engine.Input.MousePosition + new Vector2(0, 50)).Step(60);
        Assert.Equal(["c", "b", "c", "b"], chosen);
    }

    [Fact]
    public void A_thrown_drum_rolls_on_and_an_animated_choice_rolls_in()
    {
        using var run = Start();
        var drum = Make(Drum + "}").Get<TextSpinArea>()!;
        drum.Texts = [.. Enumerable.Range(0, 100).Select(number => $"{number}")];
        run.Step(2);
        var middle = new Vector2(Display.Width, Display.Height) / 2;
        run.Drag(middle, middle + new Vector2(0, 120), 0.1f).Step(60);
        // The finger alone covers 120 / 50 = 2.4 rows, so reaching at least index 4 shows that the
        // drum rolled on after it was let go.
        Assert.InRange(drum.ByIndex, 4, 9);

        drum.ByRandomIndex(animate: true);
        var wanted = drum.Current;
        run.Step();
        // The choice counts from the first moment, while its row is still on the way to the
        // middle; the two checks on the labels tell these moments apart.
        Assert.Equal(wanted, drum.Current);
        Assert.DoesNotContain(drum.SceneObject.GetAllInChildren<Label>(), row => MathF.Abs(row.Transform.LocalPosition.Y) < 1 && row.Text == wanted);
        run.Step(60);
        Assert.Contains(drum.SceneObject.GetAllInChildren<Label>(), row => MathF.Abs(row.Transform.LocalPosition.Y) < 1 && row.Text == wanted);
    }

    [Theory]
    [InlineData(1, 10, 0.99, 9)]
    [InlineData(1, 10, 1, 10)]
    [InlineData(0, 4, 0.5, 2)]
    [InlineData(1, 1, 0.7, 1)]
    public void A_slider_counts_in_whole_numbers(int least, int most, float share, int value)
    {
        using var run = Start();
        var track = Make("""
            Track: {is: Template, size: [400, 20], children: {handle: {left: 0, size: [30, 30], Image: {}, UISlider: {}}}}
            """);
        var slider = track.GetInChildren<UISlider>()!;
        (slider.MinValue, slider.MaxValue) = (least, most);
        slider.Value = least;
        var left = new Vector2((Display.Width / 2) - 200, Display.Height / 2);
        // The track is 400 wide and centred, so the drag starts at its left end and covers the
        // given share. Fractions are cut off: from 1 to 10, a share of 0.99 gives 1 + 0.99 × 9 =
        // 9.91 and so 9, and 10 is reached only at the very end.
        run.Step(2).Drag(left, left + new Vector2(400 * share, 0));
        Assert.Equal(value, slider.Value);
        // A value set from code is held to the range as well.
        slider.Value = 50;
        Assert.Equal(most, slider.Value);
    }

    [Fact]
    public void Input_comes_back_when_a_burst_ends_early()
    {
        using var run = Start();
        var burst = Make("""
            Coin: {is: Template, size: [20, 20], Image: {}}
            Burst: {is: Template, UIParticleAnimation: {toTransform: purse, particlesContainer: purse, particleTemplate: Coin, blockInputWhileAnimating: yes}, children: {purse: {}}}
            """, "Burst").Get<UIParticleAnimation>()!;
        var manager = Core.Get<UIManager>()!;
        // A burst of no particles must not block input, as there would be no landing to release
        // it.
        burst.Play(Vector3.Zero, 0);
        Assert.True(manager.IsScreenFree);

        // Two bursts overlap here, so input may come back only when both have ended, not with the
        // first.
        burst.Play();
        burst.Play();
        Assert.False(manager.IsScreenFree);
        // The input module goes and returns a little later than the manager's own state changes,
        // hence the steps before each look at it.
        run.Step(2);
        Assert.Null(EventSystem.Current!.CurrentModule);
        run.StepUntil(() => manager.IsScreenFree, 3, "the end of both bursts");
        run.Step(2);
        Assert.NotNull(EventSystem.Current!.CurrentModule);

        // The ways to end a burst before its time. Destroying comes last, because the burst can't
        // be played again after it.
        foreach (var end in new Action[] { () => burst.Enabled = false, burst.SceneObject.Destroy })
        {
            burst.Enabled = true;
            burst.Play();
            run.Step(5);
            end();
            run.Step(2);
            Assert.True(manager.IsScreenFree);
            Assert.NotNull(EventSystem.Current!.CurrentModule);
        }
    }

    [Theory]
    [InlineData("loop: false", "playEvent: OnClick", 2, 2)]
    [InlineData("loop: false", "playEvent: OnClick, triggerOnce: yes", 1, 1)]
    [InlineData("loop: true", "playEvent: OnClick", 1, 0)]
    [InlineData("loop: true", "playEvent: OnAwake, stopEvent: OnClick", 0, 0)]
    public void Short_sounds_overlap_and_an_endless_one_ends_with_its_element(string recording, string rule, int afterTwoTaps, int afterwards)
    {
        using var run = Start();
        // With two dollar signs, double braces insert a value and single ones belong to the
        // content; the spaces after the rule keep its closing braces apart from them.
        var bell = Make($$"""
            hum: {is: SoundRecording, {{recording}}, seconds: 2, layers: [{is: NoiseLayer, steady: true}]}
            humming: {is: SoundEvent, path: event:/Hum, plays: hum}
            Bell: {is: Template, Image: {}, SoundUIAudio: {eventHandle: humming, {{rule}} } }
            """);
        run.Step(2).Tap(new Vector2(50, 50)).Tap(new Vector2(50, 50));
        // Two clicks start two short sounds, or one where it may trigger only once. A looping
        // sound is not started twice, and one begun on waking is stopped by the click.
        Assert.Equal(afterTwoTaps, Sounds.PlayingCount);
        bell.Destroy();
        // Three steps are far less than the two seconds of the recording, so a short sound is
        // still playing after its element has gone, while a looping one must have stopped.
        run.Step(3);
        Assert.Equal(afterwards, Sounds.PlayingCount);
    }

    [Fact]
    public void A_frame_turns_over_when_it_is_chosen_and_only_while_it_may_be()
    {
        using var run = Start();
        var card = Make("Card: {is: Template, UISelectableItem: {selectedImage: frame}, children: {frame: {Image: {}}}}").Get<UISelectableItem>()!;
        var frame = card.Transform.Find("frame")!.SceneObject;
        // The card hasn't been enabled yet, so choosing it has no effect.
        card.Select(selected: true, animate: false);
        Assert.False(card.Selected);

        card.Enable(enabled: true);
        card.Select(selected: true, animate: true);
        run.Step(5);
        // The choice counts at once, but the frame appears only later in the turn; when it is over
        // the card faces forward again.
        Assert.Equal((true, false), (card.Selected, frame.ActiveSelf));
        run.Step(20);
        Assert.True(frame.ActiveSelf);
        Assert.Equal(1, card.Transform.Forward.Z, 0.001f);

        card.Enable(enabled: false);
        // Disabling takes back the choice and the frame immediately, without a turn, so no step
        // comes before this check.
        Assert.Equal((false, false), (card.Selected, frame.ActiveSelf));
    }

    [Fact]
    public void A_panel_shrinks_into_its_icon_and_grows_back_to_its_place()
    {
        using var run = Start();
        var toggle = Make("""
            Fold: {is: Template, UIToggleAnimation: {content: panel, icon: icon, shouldOpenAtStart: yes}, children: {icon: {x: 200, size: [9, 9]}, panel: {x: -50, size: [9, 9]}}}
            """).Get<UIToggleAnimation>()!;
        var panel = toggle.Transform.Find("panel")!;
        // Each pass waits for the movement, checks, then toggles for the next: open at -50, folded
        // to nothing at the icon's 200, and open at -50 again.
        foreach (var (isOpen, x) in new[] { (true, -50f), (false, 200f), (true, -50f) })
        {
            run.Step(70);
            Assert.Equal((isOpen, isOpen ? 1 : 0), (panel.SceneObject.IsActive, panel.LocalScale.X));
            Assert.Equal(x, panel.LocalPosition.X, 0.01f);
            toggle.ToggleVisibility();
        }
    }

    [Fact]
    public void Texts_are_sized_by_their_place_and_copied_once_while_the_notice_shows()
    {
        using var run = Start();
        var note = Make("""
            Note:
              is: Template
              size: [20, 150]
              Label: {text: first}
              TextFontScaleByRectSize: {referenceRectSize: [100, 100], referenceFontSize: 30}
              CopyToClipboard: {infoBox: notice}
              LayoutElement:
              UIUseChildLayoutElement:
              children:
                notice: {CanvasGroup: {}}
                shown: {LayoutElement: {preferredWidth: 200, preferredHeight: 80}}
                hidden: {active: no, LayoutElement: {preferredWidth: 300, preferredHeight: 90}}
            """);
        var (label, copy, room) = (note.Get<Label>()!, note.Get<CopyToClipboard>()!, note.Get<LayoutElement>()!);
        run.Step();
        // The size follows the height here: 30 × 150 / 100 = 45, whereas the width would give 30 ×
        // 20 / 100 = 6. The room wanted is that of the shown child, 200 by 80; the larger hidden
        // child doesn't count.
        Assert.Equal((45, 200, 80), (label.Size, room.PreferredWidth, room.PreferredHeight));

        copy.Copy();
        label.Text = "second";
        run.Step(60);
        // The notice of the first copy is still showing after 60 steps, so this call leaves the
        // clipboard alone. After 30 more it has gone and copying works again.
        copy.Copy();
        Assert.Equal("first", Clipboard.Text);
        run.Step(30);
        copy.Copy();
        Assert.Equal("second", Clipboard.Text);
    }

    [Fact]
    public void Cells_in_view_ask_for_their_icons_and_each_is_drawn_once()
    {
        using var run = Start();
        var list = Make("""
            apple shape: {is: Template}
            icon camera: {is: Template, Camera: {}}
            apple: {is: AssetDBEntryAsset, guid: 00000000-0000-0000-0000-000000000001, tags: [fruit], category: fruit, localizedName: APP_DEFAULT, localizedDescription: APP_DEFAULT, templateWorld: apple shape}
            fruit: {is: Tag}
            Cell: {is: Template, height: 100, Image: {}, UIItemController: {image: "."}}
            List: {is: Template, size: [100, 250], ScrollView: {content: rows}, children: {rows: {top: 0, height: auto, VerticalLayout: {}}}}
            """, "List").Get<ScrollView>()!;
        var apple = Assets.Get<AssetDBEntryAsset>("apple");
        var cells = Enumerable.Range(0, 5).Select(_ => Assets.Get<Template>("Cell").Instantiate(list.Content).Get<UIItemController>()!).ToArray();
        Array.ForEach(cells, cell => cell.Setup(apple));
        run.Step(3);
        // Cells are 100 high in a view of 250, so the third is half in view and counts, while the
        // fourth begins at 300 and doesn't.
        Assert.Equal([true, true, true, false, false], cells.Select(cell => cell.IsImageLoaded));

        // Zero is the lower end of the list; the cells that come into view load now, and those
        // that leave it keep their icons.
        list.NormalizedPosition = Vector2.Zero;
        run.Step(3);
        Assert.All(cells, cell => Assert.True(cell.IsImageLoaded));
        // Five cells show the same item, so they must share a single sprite.
        Assert.Single(cells.Select(cell => cell.Get<Image>()!.Sprite).Distinct());
    }

    [Fact]
    public void Marks_go_from_what_was_seen_when_the_list_closes()
    {
        using var run = Start();
        var list = Make("""
            List:
              is: Template
              size: [100, 250]
              ScrollView: {content: rows}
              children: {rows: {top: 0, height: auto, VerticalLayout: {}, children: {a: {height: 100}, b: {height: 100}, c: {height: 100}, d: {height: 100}}}}
            """).Get<ScrollView>()!;
        run.Step(2);
        var cleared = new List<string>();
        var clearer = new ViewPortIndicatorClearer();
        clearer.Setup(list, cleared.Add);
        foreach (var row in list.Content!.Children)
        {
            clearer.AddItemIdItemRectPair(row.SceneObject.Name, (RectTransform)row);
        }

        // Rows a, b and c are in view now, c only by half; d comes in when the list is scrolled
        // down. The events report b and d as seen by other means, and neither of them is handed
        // over at the end.
        clearer.TrySaveItemsInView();
        EventManager<Player.ItemSeenEvent>.Invoke(new("b"));
        EventManager<Vendors.ItemSeenEvent>.Invoke(new("d"));
        list.NormalizedPosition = Vector2.Zero;
        run.Step(2);
        // Nothing is handed over while the list is open; that happens on Destroy.
        Assert.Empty(cleared);
        clearer.Destroy();
        Assert.Equal(["a", "c"], cleared);
    }

    private static GameRun Start()
    {
        var run = GameRun.OfEmptyScene();
        // Level comes before Make can be called, as it registers the managers that Make and the
        // tests get from Core.
        SceneObject.Create("level").Add<Level>();
        var events = SceneObject.Create("events");
        events.Add<EventSystem>();
        events.Add<ZBStandaloneInputModule>();
        return run;
    }

    /// <summary>Puts the last template of the text, or the named one, on a canvas.</summary>
    private static SceneObject Make(string content, string name = "")
    {
        var index = AssetIndex.Parse(("widgets.yaml", content), ("cover.yaml", """
            Cover: {is: Template, DefaultWindow: {}}
            InputCover: {is: WindowHandle, template: Cover}
            """));
        // The index must be in use before anything is looked up. The rule check then makes a
        // mistake in a text fail here, and not as a puzzling result later.
        Assets.Use(index);
        Assert.Empty(index.CheckRules());
        // Only the text with the cells brings an icon camera, so this uses Find, and the other
        // tests go on without one.
        Core.Get<ObjectScreenshotterManager>()!.TemplateCamera = Assets.Find<Template>("icon camera")!;
        var canvas = RectTransform.Create("canvas");
        canvas.Fill();
        canvas.SceneObject.Add<Canvas>();
        // Without a name the first template of the index is taken, which is why texts that hold
        // several templates pass a name.
        return (name.Length > 0 ? Assets.Get<Template>(name) : Assets.AllOf<Template>().First()).Instantiate(canvas);
    }

    /// <summary>
    /// Stands in for the installer of a real level with just the managers these parts need;
    /// registrations belong between Create and Build.
    /// </summary>
    private sealed class Level : ComponentDependencyInstaller
    {
        protected override void OnWake()
        {
            Create();
            RegisterDependency(SceneObject.Add<InputManager>());
            RegisterDependency(SceneObject.Add<UIManager>());
            RegisterDependency(SceneObject.Add<ObjectScreenshotterManager>());
            Build();
        }
    }
}
