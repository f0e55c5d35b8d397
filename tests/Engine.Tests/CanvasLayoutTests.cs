/*
 * Checks where user interface parts end up on the screen when they are described in content text,
 * and which mistakes in such text the check reports. Build turns a snippet into a live template
 * instance, and AssertAt compares the rectangle of a part with the expected one, mirrored by
 * Turned when reading runs from the right. Assets, Reading, TextSource and ContentTypes are
 * static, so each test sets what it needs before it builds or looks anything up.
 */
using System.Numerics;

namespace Bramblemane.Engine.Tests;

public class CanvasLayoutTests
{
    // Every part hangs in a frame of 400 x 200 whose lower left corner lies at (100, 100) of the screen.
    [Theory]
    [InlineData("left: 10, top: 20, width: 50, height: 30", 110, 250, 50, 30)]
    [InlineData("right: 10, bottom: 20, size: [50, 30]", 440, 120, 50, 30)]
    [InlineData("size: [50, 30]", 275, 185, 50, 30)]
    [InlineData("size: [50, 30], x: 5, y: -5", 280, 180, 50, 30)]
    [InlineData("left: 10, right: 20, height: 30, top: 0", 110, 270, 370, 30)]
    [InlineData("left: 10, bottom: 20", 110, 120, 390, 180)]
    [InlineData("left: 0, top: 0, size: [50, 30], scale: 2, pivot: [0, 1]", 100, 240, 100, 60)]
    [InlineData("left: 0, top: 0, size: [50, 30], scale: [2, 2, 0], pivot: [0, 0]", 100, 270, 100, 60)]
    public void A_rectangle_lies_where_content_says(string written, float x, float y, float width, float height)
    {
        using var run = GameRun.OfEmptyScene();
        // The doubled braces leave single ones in the text, so the part is written as children:
        // {part: {left: 10, ...}}.
        var frame = Build($"left: 100, bottom: 100, size: [400, 200], children: {{part: {{{written}}}}}");
        var part = (RectTransform)frame.Find("part")!;

        // The frame spans x 100 to 500 and y 100 to 300, with y growing upwards. For left 10, top
        // 20 and size 50 x 30 that gives x = 100 + 10 and y = 300 - 20 - 30 = 250. Without any
        // side the part is centred: x = 100 + (400 - 50) / 2 = 275. Scale grows the part away from
        // its pivot: doubled about its upper left corner, a height of 30 at the top reaches down
        // to 300 - 60 = 240.
        AssertAt(new Rect(x, y, width, height), part);
        Assert.True(part.Contains(new Vector2(x + 1, y + 1)));
        Assert.False(part.Contains(new Vector2(x - 1, y + 1)));

        // A copy lies in the same place, and another size of the frame moves it as content says.
        var copy = (RectTransform)Template.Copy(part.SceneObject, frame).Transform;
        AssertAt(new Rect(x, y, width, height), copy);
        var (min, max) = (part.OffsetMin, part.OffsetMax);
        frame.Size = new Vector2(500, 300);
        // Offsets are kept relative to the frame, so resizing it must leave them alone and move
        // the part and its copy alike.
        Assert.Equal((min, max), (part.OffsetMin, part.OffsetMax));
        Assert.Equal(copy.Position, part.Position);

        // Those who read from the right see it turned around, but for what lies in a frame that keeps its sides.
        frame.Size = new Vector2(400, 200);
        frame.SceneObject.Add<Canvas>();
        Reading.IsFromRight = true;
        AssertAt(Turned(new Rect(x, y, width, height)), part);
        frame.FollowsReading = false;
        // The frame itself is still mirrored and now begins at Display.Width - 500, but its
        // content keeps its sides. A part that lay x - 100 from the left of the frame therefore
        // lies at Display.Width - 500 + x - 100.
        AssertAt(new Rect(x + Display.Width - 600, y, width, height), part);

        // What is read within such a frame still follows the reader.
        part.FollowsReading = true;
        Assert.True(part.BeginsRight);
        Reading.IsFromRight = false;
        Assert.False(part.BeginsRight);
    }

    // Groups of 300 x 100 from (0, 0); each expected part is its x, y, width and height.
    [Theory]
    [InlineData("HorizontalLayout: {spacing: 10, align: bottomleft}", "a: {size: [50, 20]}, b: {size: [60, 30]}", "0 0 50 20", "60 0 60 30")]
    [InlineData("HorizontalLayout: {align: center, padding: 20 0 0 0}", "a: {size: [50, 20]}, b: {size: [50, 20]}", "110 40 50 20", "160 40 50 20")]
    [InlineData("HorizontalLayout: {}", "a: {size: [50, 20]}, b: {height: 20}", "0 80 50 20", "50 80 250 20")]
    [InlineData("HorizontalLayout: {}", "a: {height: 20, LayoutElement: {flexibleWidth: 2}}, b: {height: 20}", "0 80 200 20", "200 80 100 20")]
    [InlineData("HorizontalLayout: {}", "a: {height: 20, LayoutElement: {preferredWidth: 300, minimumWidth: 100}}, b: {size: [100, 20]}", "0 80 200 20", "200 80 100 20")]
    [InlineData("VerticalLayout: {spacing: 5}", "a: {height: 20}, b: {size: [60, 30]}", "0 80 300 20", "0 45 60 30")]
    [InlineData("VerticalLayout: {}", "off: {height: 50, active: no}, a: {height: 20}, b: {top: 3, left: 3, size: [9, 9], LayoutElement: {isIgnored: yes}}", "0 80 300 20", "3 88 9 9")]
    [InlineData("GridLayout: {cellSize: [140, 40], spacing: [10, 5]}", "a: {}, b: {}, c: {}", "0 60 140 40", "150 60 140 40", "0 15 140 40")]
    [InlineData("VerticalLayout: {}", "a: {size: auto2, HorizontalLayout: {padding: 5}, children: {x: {size: [40, 30]}}}, b: {height: 10}", "0 60 50 40", "0 50 300 10")]
    public void Groups_share_out_their_room(string group, string children, params string[] expected)
    {
        using var run = GameRun.OfEmptyScene();
        // The short mark "size: auto2" in the test data is spelled out here as an automatic width
        // and height.
        var built = Build($"left: 0, bottom: 0, size: [300, 100], {group}, children: {{{children.Replace("size: auto2", "width: auto, height: auto")}}}");
        built.SceneObject.Add<Canvas>();
        foreach (var isFromRight in new[] { false, true })
        {
            Reading.IsFromRight = isFromRight;
            // The same objects go through both reading directions, so the second round also shows
            // that a group arranges its children anew. Places are read only after a step in the
            // new direction.
            run.Step();
            // Zip stops at the shorter list, so a case checks just as many children as it has
            // expected places. An inactive child such as "off" is left out and shows only through
            // the place of the others.
            foreach (var (name, place) in new[] { "a", "b", "c" }.Zip(expected))
            {
                var numbers = place.Split(' ').Select(float.Parse).ToArray();
                var rect = new Rect(numbers[0], numbers[1], numbers[2], numbers[3]);
                // Some cases by their numbers: widths of 300 and 100 in a room of 300 shrink the
                // flexible part to 200, as its neighbour is fixed. Flexible shares of 2 and 1 give
                // 200 and 100. A third grid cell would end at 440, beyond 300, and so begins a new
                // row at 60 - 5 - 40 = 15.
                AssertAt(isFromRight ? Turned(rect) : rect, (RectTransform)built.Find(name)!);
            }
        }
    }

    [Fact]
    public void The_check_finds_what_a_template_refers_to_in_vain()
    {
        using var run = GameRun.OfEmptyScene();
        // ShopWindow has to be registered before the text is parsed, since the entry "good" names
        // it as a component.
        ContentTypes.AddFrom(typeof(CanvasLayoutTests).Assembly);
        // CLOSE is the one key with a text; null for the others is what makes CLOSED a mistake.
        TextSource.Find = key => key == "CLOSE" ? "Close" : null;
        var index = AssetIndex.Parse(("windows.yaml", """
            every: {is: Template}
            good: {ShopWindow: , children: {close: {Button: ShopWindow.Close, Label: , key: CLOSE}}}
            operation: {Button: {onClick: ShopWindow.Shut}}
            class: {Button: {onClick: Shop.Close}}
            element: {Toggle: {mark: tick}}
            key: {Label: {key: CLOSED}}
            size: {width: wide}
            """));
        // Assets.Get further down looks in the index in use, not in the local variable.
        Assets.Use(index);

        Assert.Equal(
            [
                "windows.yaml:3: operation.onClick: ShopWindow has no public operation \"Shut\" that a widget could call",
                "windows.yaml:4: class.onClick: there is no component called \"Shop\"",
                "windows.yaml:5: element.mark: there is no SceneObject at \"tick\"",
                "windows.yaml:6: key.key: there is no text for \"CLOSED\"",
                "windows.yaml:7: size.width: \"wide\" is neither a length nor \"auto\"",
            ],
            index.CheckRules().Select(problem => problem.ToString()));

        // The entry without a mistake works although its neighbours are broken. Its button sits on
        // the child "close" and ShopWindow on the root, so the click has to find the component
        // further up.
        var window = Assets.Get<Template>("good").Instantiate();
        window.GetInChildren<Button>()!.Click();
        Assert.True(window.Get<ShopWindow>()!.IsClosed);
        Assert.Equal("Close", window.GetInChildren<Label>()!.Text);
    }

    private static RectTransform Build(string written)
    {
        Assets.Use(AssetIndex.Parse(("test.yaml", $"frame: {{is: Template, {written}}}")));
        // A slip in the test data fails here, before it could pass for a wrong layout.
        Assert.Empty(Assets.Index.CheckRules());
        return (RectTransform)Assets.Get<Template>("frame").Instantiate().Transform;
    }

    /// <summary>
    /// Mirrors about the middle of the screen: the right edge becomes the left one and the width
    /// stays. A rectangle from 100 to 150 comes to lie from Display.Width - 150 to Display.Width -
    /// 100.
    /// </summary>
    private static Rect Turned(Rect rect) => rect with { X = Display.Width - rect.XMax };

    private static void AssertAt(Rect expected, RectTransform part)
    {
        var actual = part.WorldRect;
        Assert.True(
            Vector2.Distance(expected.Min, actual.Min) < 0.01f && Vector2.Distance(expected.Max, actual.Max) < 0.01f,
            $"{part.SceneObject.Name} lies at {actual} instead of {expected}");
    }

    /// <summary>
    /// Named in the content text above. Close must stay public, and adding an operation called Shut
    /// would take away one of the expected mistakes.
    /// </summary>
    public sealed class ShopWindow : Component
    {
        public bool IsClosed { get; private set; }

        public void Close() => IsClosed = true;
    }
}
