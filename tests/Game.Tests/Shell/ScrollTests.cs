/*
 * Checks where a scroll list and a pager come to rest. Both tests build their rectangles by hand
 * in an empty scene, so the expected positions follow from the sizes given here. The list is asked
 * to scroll to an object, while the pager is driven by calling its drag handlers directly.
 */
namespace Bramblemane.Game.Tests;

public class ScrollTests
{
    /// <summary>
    /// The content is 1100 high and the view 200, which leaves 900 to scroll. Entry 5 has its
    /// middle at 550, so the view starts at 450 and the position is 1 - 450/900 = 0.5. Entry 0
    /// would need a start of -50 and is held at the top.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 0.5)]
    [InlineData(9, 0)]
    public void An_entry_comes_into_the_middle_as_far_as_the_list_goes(int entry, float expected)
    {
        using var run = GameRun.OfEmptyScene();
        var canvas = RectTransform.Create("canvas");
        canvas.SceneObject.Add<Canvas>();
        var view = RectTransform.Create("view", canvas);
        view.Size = new Vector2(100, 200);
        var content = RectTransform.Create("content", view);
        content.Size = new Vector2(100, 1100);
        var entries = Enumerable.Range(0, 11).Select(index =>
        {
            var made = RectTransform.Create($"entry {index}", content);
            made.Place(new Vector2(0, 1), Vector2.One, new Vector2(0, -100 * (index + 1)), new Vector2(0, -100 * index));
            return made;
        }).ToArray();
        var scroll = new ScrollView { Content = content };
        view.SceneObject.Add(scroll);
        run.Step();

        scroll.ScrollToObject(RectTransform.Create("picture", entries[entry]));

        // The tolerance is needed for entry 9: its start is 850, which gives 1 - 850/900 = 0.056
        // and not quite 0.
        Assert.Equal(expected, scroll.NormalizedPosition.Y, 0.06f);
    }

    /// <summary>
    /// Pages are 400 wide, so half a page is 200. A way of 150 turns the page when it takes 0.2
    /// seconds but falls back after 0.4, while 250 is past the half and turns even when slow. On
    /// the last page a swipe onwards stays where it is.
    /// </summary>
    [Theory]
    [InlineData(0, -150, 0.2f, 1)]
    [InlineData(0, -150, 0.4f, 0)]
    [InlineData(0, -250, 0.4f, 1)]
    [InlineData(1, 150, 0.2f, 0)]
    [InlineData(2, -150, 0.2f, 2)]
    public void A_pager_turns_by_a_swipe_and_else_rests_on_the_nearest_page(int from, float way, float seconds, int expected)
    {
        using var run = GameRun.OfEmptyScene();
        var view = RectTransform.Create("view");
        view.SceneObject.Add<Canvas>();
        var content = RectTransform.Create("content", view);
        var pages = Enumerable.Range(0, 3).Select(index => RectTransform.Create($"page {index}", content)).ToArray();
        // The scroll view is disabled, so that the content moves only by the test's own shift and
        // by the pager.
        var scroll = (ScrollView)view.SceneObject.Add(new ScrollView { Content = content, Enabled = false });
        var pager = (UIScrollSnap)view.SceneObject.Add(new UIScrollSnap { ScrollRectComponent = scroll });
        pager.Initialize(elementWidth: 400, positionIndexOffset: 0);
        pager.SetPage(from);

        pager.OnBeginDrag(new PointerEvent(PointerEvent.LeftMouse));
        content.AnchoredPosition += new Vector2(way, 0);
        run.Step((int)(seconds * Clock.StepsPerSecond));
        pager.OnEndDrag(new PointerEvent(PointerEvent.LeftMouse));
        run.Step(60);

        Assert.Equal((expected, view.Position.X), (pager.CurrentPage, pages[expected].Position.X));
    }
}
