/*
 * Tests the widgets built from the game's templates by feeding them the input a player would give.
 * Start loads the content and sets up the canvas events, MakeCanvas and Make place a widget, and
 * the helpers below post mouse, key and text events to Input. Posted events take effect when the
 * run steps, so each helper steps after posting. Positions are points on the canvas with y growing
 * upwards, and the tests rely on where Make has put the widget.
 */
using System.Numerics;

namespace Bramblemane.Engine.Tests;

/// <summary>The game's own widgets, played by mouse and keys.</summary>
public class WidgetTests
{
    [Fact]
    public void A_group_reports_the_toggle_that_goes_off_before_the_one_that_goes_on()
    {
        using var run = Start();
        var canvas = MakeCanvas();
        var group = canvas.SceneObject.Add<ToggleGroup>();
        var heard = new List<string>();
        var toggles = new[] { "walk", "trot" }.Select((name, index) =>
        {
            var toggle = Make("Tab", canvas, new Vector2(100 + (index * 200), 100)).Get<Toggle>()!;
            toggle.Group = group;
            toggle.Changed.Add(isOn => heard.Add($"{name} {(isOn ? "on" : "off")}"));
            // ToArray makes the tabs once. Without it, each look at the lazy query would build new
            // ones and register more listeners.
            return toggle;
        }).ToArray();

        // The second tap on the lit toggle, setting it on again and the tap on the locked toggle
        // must all stay silent, which leaves three reports.
        run.Tap(new Vector2(100, 100)).Tap(new Vector2(300, 100)).Tap(new Vector2(300, 100));
        toggles[1].IsOn = true;
        toggles[0].Interactable = false;
        run.Tap(new Vector2(100, 100));
        Assert.Equal(["walk on", "walk off", "trot on"], heard);

        // Locking keeps out the tap, not the code: the first toggle can still be set. With
        // AllowsNone the group then lets its last lit toggle go off.
        toggles[0].IsOn = true;
        group.AllowsNone = true;
        toggles[0].IsOn = false;
        Assert.Equal(["trot off", "walk on", "walk off"], heard.Skip(3));
    }

    [Fact]
    public void A_list_is_thrown_springs_back_and_does_not_click_what_it_moves()
    {
        using var run = Start();
        var list = Make("ScrollList", MakeCanvas(), new Vector2(600, 300)).Get<ScrollView>()!;
        var clicks = 0;
        for (var row = 0; row < 40; row++)
        {
            var button = Assets.Get<Template>("GreenButton").Instantiate(list.Content);
            button.Get<Button>()!.Clicked.Add(_ => clicks++);
        }

        // The rows need steps to be laid out before the position can be read; 1 is the upper end.
        run.Step(2);
        Assert.Equal(1, list.NormalizedPosition.Y);

        // Pulled down at the upper end it follows only in part, and comes back.
        var start = list.Content!.AnchoredPosition.Y;
        // The pointer goes down by 100 and the button stays pressed. The list has to yield by 20
        // to 80, and springs back only after the release posted next.
        Press(run, new Vector2(560, 300), new Vector2(560, 200));
        Assert.InRange(start - list.Content.AnchoredPosition.Y, 20, 80);
        Input.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
        run.Step(60);
        Assert.Equal(start, list.Content.AnchoredPosition.Y, 0.01f);

        // A quick drag of 150 in a tenth of a second leaves the list with speed, so it must run on
        // by more than 50 after the release. Though the drags begin over the rows, no button may
        // count a click.
        run.Drag(new Vector2(560, 250), new Vector2(560, 400), 0.1f);
        var thrown = list.Content.AnchoredPosition.Y;
        Assert.True(list.Velocity.Y > 100);
        run.Step(30);
        Assert.True(list.Content.AnchoredPosition.Y > thrown + 50);
        Assert.Equal(0, clicks);

        // Takes the remaining speed away, so that the list rests at its lower end when it is
        // tapped and the tap counts as a click.
        list.StopMoving();
        list.NormalizedPosition = Vector2.Zero;
        run.Step().Tap(new Vector2(560, 250));
        Assert.Equal(1, clicks);
        Assert.Equal(0, list.NormalizedPosition.Y, 0.001f);

        // The handle of the bar lies at the lower end now; drawn up, it brings the list back.
        var handle = list.VerticalBar!.Handle!.WorldRect.Center;
        run.Drag(handle, handle + new Vector2(0, 400));
        Assert.Equal(1, list.NormalizedPosition.Y, 0.001f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sliders_and_rows_begin_where_one_begins_to_read(bool isFromRight)
    {
        using var run = Start();
        Reading.IsFromRight = isFromRight;
        // Points the way one reads, so the same drags serve both directions: 90 to the right, or
        // 90 to the left when reading from the right.
        var on = new Vector2(isFromRight ? -90 : 90, 0);
        var slider = Make("Slider", MakeCanvas(), new Vector2(300, 100)).Get<Slider>()!;
        slider.Value = 0.5f;
        run.Step().Drag(slider.Handle!.WorldRect.Center, slider.Handle.WorldRect.Center + (on / 3));
        Assert.InRange(slider.Value, 0.51f, 0.99f);

        var row = Make("CreamButton", MakeCanvas(), new Vector2(600, 400)).Add<ScrollView>();
        (row.Content, row.Horizontal, row.Vertical, row.Inertia) = (RectTransform.Create("row", row.Transform), true, false, false);
        row.Content.PlaceAlong(0, 0, 1000);
        run.Step();
        Assert.Equal(0, row.NormalizedPosition.X, 0.001f);
        // Dragging against the reading direction brings later content into view. The share is 90
        // divided by the part of the 1000 that doesn't fit in the view.
        run.Drag(new Vector2(600, 400), new Vector2(600, 400) - on);
        Assert.InRange(row.NormalizedPosition.X, 0.05f, 0.15f);
        Input.Post(new InputEvent.MouseMoved(new Vector2(600, 400)));
        // The sign of the sideways wheel turns with the reading direction, so that both cases
        // scroll further towards the end.
        Input.Post(new InputEvent.WheelTurned(0, Sideways: isFromRight ? 1 : -1));
        run.Step();
        Assert.InRange(row.NormalizedPosition.X, 0.15f, 0.4f);
        row.NormalizedPosition = Vector2.One;
        // At the far end the content begins before the view does, so the distance is negative: a
        // view 200 wide would give 200 - 1000 = -800.
        Assert.Equal(row.View.Size.X - 1000, row.View.DistanceFromStart(row.Content), 0.01f);
    }

    [Fact]
    public void A_field_is_written_in_selected_cut_and_pasted()
    {
        using var run = Start();
        var field = Make("TextField", MakeCanvas(), new Vector2(300, 300)).Get<TextField>()!;
        var finished = new List<string>();
        field.Finished.Add(finished.Add);
        run.Tap(new Vector2(300, 300));
        Assert.Same(field, TextField.Current);

        // A long text moves along with the caret; what is written over it is seen from its beginning.
        Type(run, new string('m', 60));
        Assert.True(field.Label!.Rectangle.SeenPosition.X < 0);
        Hold(run, Key.LeftControl, () => run.Press(Key.A));
        Type(run, "M");
        Assert.Equal(0, field.Label.Rectangle.SeenPosition.X);
        run.Press(Key.Backspace);

        field.MostCharacters = 12;
        Type(run, "Mari<b>gold");
        Assert.Equal("Mari<b>gold", field.Text);
        // All 11 characters are shown, so what looks like a tag is treated as plain text and not
        // as markup.
        Assert.Equal("Mari<b>gold".Length, field.Label!.CharacterCount);
        run.Press(Key.Home).Press(Key.Delete);
        Hold(run, Key.LeftShift, () => run.Press(Key.Right).Press(Key.Right).Press(Key.Right));
        // Cutting "ari" leaves "<b>gold" with 7 characters. The first paste makes 10; of the
        // second only "ar" still fits under the limit of 12.
        Hold(run, Key.LeftControl, () => run.Press(Key.X).Press(Key.V).Press(Key.V));
        Assert.Equal("ariar<b>gold", field.Text);
        Hold(run, Key.LeftControl, () => run.Press(Key.A));
        Type(run, "é\u0301x");
        // Two presses empty the field: one takes the x, the other the letter together with its
        // combining accent.
        run.Press(Key.Backspace).Press(Key.Backspace);
        Assert.Equal("", field.Text);
        Type(run, "Bay");

        // A held key repeats after a while.
        Input.Post(new InputEvent.KeyChanged(Key.Backspace, true));
        // Ten steps show the press alone, which takes the y. The next 30 are long enough for
        // repeats to take the other two letters.
        run.Step(10);
        Assert.Equal("Ba", field.Text);
        run.Step(30);
        Assert.Equal("", field.Text);
        Input.Post(new InputEvent.KeyChanged(Key.Backspace, false));

        // On a slow picture a whole word arrives at once, with its correction.
        Input.Post(new InputEvent.TextTyped("Bau"));
        Input.Post(new InputEvent.KeyChanged(Key.Backspace, true));
        Input.Post(new InputEvent.TextTyped("y"));
        Input.Post(new InputEvent.KeyChanged(Key.Backspace, false));
        // All four events are waiting when the step begins and must be handled in the order
        // posted: "Bau", "Ba", "Bay". Handling text and keys apart would give another word.
        run.Step(3);
        Assert.Equal("Bay", field.Text);
        run.Press(Key.Home);
        // A tap with shift held selects from the caret at the start up to the tapped place. Typing
        // then replaces the whole word; if it were kept, Finished would report more than one
        // "Bay".
        Hold(run, Key.LeftShift, () => run.Tap(new Vector2(300, 300)));
        Type(run, "Bay");
        run.Press(Key.Enter);
        Assert.Equal(["Bay"], finished);
        Assert.Null(TextField.Current);
        Assert.False(field.Frame!.ActiveSelf);
    }

    /// <summary>Capitals stand for letters that run from the right; the line shows where the caret stands after the keys.</summary>
    [Theory]
    [InlineData("bay cob", "Left Left", "bay c|ob")]
    [InlineData("BAY COB", "Left Right Right", "BAY C|OB")]
    [InlineData("BAY\n\nCOB", "Right Right Right Right Right Right", "BA|Y\n\nCOB")]
    [InlineData("bay\ncob", "Home", "bay\n|cob")]
    [InlineData("BAY\nCOB", "Home Right End", "BAY|\nCOB")]
    public void Arrow_keys_go_the_way_that_is_seen(string text, string keys, string expected)
    {
        using var run = Start();
        var field = Make("TextField", MakeCanvas(), new Vector2(300, 300)).Get<TextField>()!;
        field.HasLines = true;
        run.Tap(new Vector2(300, 300));
        Type(run, Turn(text));
        foreach (var key in keys.Split(' '))
        {
            // Keys follow the picture, not the order of the text. After "BAY COB" the caret stands
            // at the left edge, so Left does nothing and two Rights go back over B and O, to "BAY
            // C|OB".
            run.Press(Enum.Parse<Key>(key));
        }

        // The typed bar lands at the caret and so makes its place visible in the text.
        Type(run, "|");
        Assert.Equal(Turn(expected), field.Text);

        // Shifts each capital by its distance from A into the Hebrew letters, B becoming the
        // second of them, which run from the right. Other characters stay as they are.
        static string Turn(string text) => string.Concat(text.Select(letter => char.IsAsciiLetterUpper(letter) ? (char)(letter - 'A' + 'א') : letter));
    }

    [Fact]
    public void A_drop_down_opens_over_everything_and_closes_with_the_choice_or_a_press_beside_it()
    {
        using var run = Start();
        var canvas = MakeCanvas();
        var dropDown = Make("DropDown", canvas, new Vector2(300, 500)).Get<DropDown>()!;
        dropDown.Options = ["Walk", "Trot", "Gallop"];
        dropDown.Refresh();
        var under = Make("GreenButton", canvas, new Vector2(300, 400));
        // A tap that goes through the open list would reach this button and fail the test.
        under.Get<Button>()!.Clicked.Add(_ => Assert.Fail("The list must cover what lies below it."));

        run.Tap(new Vector2(300, 500));
        Assert.True(dropDown.IsOpen);
        var row = dropDown.List!.GetAllInChildren<Button>().Last();
        run.Tap(((RectTransform)row.Transform).WorldRect.Center);
        Assert.Equal((2, "Gallop", false), (dropDown.Value, dropDown.Caption!.Text, dropDown.IsOpen));

        // Opens the list again and presses far from it: it closes, and the choice made before is
        // kept.
        run.Tap(new Vector2(300, 500)).Tap(new Vector2(900, 100));
        Assert.False(dropDown.IsOpen);
        Assert.Equal(2, dropDown.Value);
    }

    private static GameRun Start()
    {
        var run = GameRun.OfEmptyScene();
        ContentTypes.AddFrom(typeof(Bramblemane.Game.BramblemaneGame).Assembly);
        Assets.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        // The template can be fetched only after the content is loaded, and the step lets what it
        // makes begin before the test goes on.
        Assets.Get<Template>("CanvasEvents").Instantiate();
        return run.Step();
    }

    private static RectTransform MakeCanvas()
    {
        var canvas = RectTransform.Create("canvas");
        canvas.Fill();
        canvas.SceneObject.Add<Canvas>();
        return canvas;
    }

    private static SceneObject Make(string template, RectTransform canvas, Vector2 middle)
    {
        var made = Assets.Get<Template>(template).Instantiate(canvas);
        made.Transform.Position = new Vector3(middle, 0);
        return made;
    }

    /// <summary>
    /// Presses and drags but leaves the button down; the caller has to post the release. The two
    /// points must differ, since normalizing a zero vector gives no direction.
    /// </summary>
    private static void Press(GameRun run, Vector2 from, Vector2 to)
    {
        Input.Post(new InputEvent.MouseMoved(from));
        Input.Post(new InputEvent.MouseChanged(MouseButton.Left, true));
        run.Step();
        // Goes just as far as the drag threshold first, so that the drag is recognised before the
        // pointer jumps to its goal.
        Input.Post(new InputEvent.MouseMoved(from + Vector2.Normalize(to - from) * EventSystem.Current!.DragThreshold));
        run.Step();
        Input.Post(new InputEvent.MouseMoved(to));
        run.Step(2);
    }

    private static void Type(GameRun run, string text)
    {
        Input.Post(new InputEvent.TextTyped(text));
        run.Step();
    }

    /// <summary>
    /// Keeps the key down while the given action runs its own steps. The step after each change
    /// makes sure that the action sees the key held and that later input doesn't.
    /// </summary>
    private static void Hold(GameRun run, Key key, Action meanwhile)
    {
        Input.Post(new InputEvent.KeyChanged(key, true));
        run.Step();
        meanwhile();
        Input.Post(new InputEvent.KeyChanged(key, false));
        run.Step();
    }
}
