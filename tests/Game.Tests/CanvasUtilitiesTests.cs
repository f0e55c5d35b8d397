/*
 * Checks the helpers and components that place, scale and hit-test interface rectangles, on an
 * empty scene without the game's content. Each test opens a run, builds a canvas with MakeCanvas
 * and puts images or bare rectangles on it. Components do their work in the steps of the run, so a
 * test adds them, calls Step and only then compares positions and sizes.
 */
namespace Bramblemane.Game.Tests;

public class CanvasUtilitiesTests
{
    [Fact]
    public void Taps_are_blocked_by_the_interface_alone()
    {
        using var run = GameRun.OfEmptyScene();
        var canvas = MakeCanvas();
        var button = MakeImage(canvas, new Rect(100, 100, 100, 50));
        // The point lies inside the button, but without an event system nothing is there to report
        // a hit.
        Assert.False(UIRaycastUtils.IsBlockedByUI(new Vector3(120, 120, 0)));

        var events = SceneObject.Create("events");
        events.Add<EventSystem>();
        events.Add<EventSystemScaler>();
        events.Add<ZBStandaloneInputModule>();
        run.Step();
        Assert.Equal(5, EventSystem.Current!.DragThreshold);
        Assert.True(UIRaycastUtils.IsBlockedByUI(new Vector3(120, 120, 0)));
        Assert.False(UIRaycastUtils.IsBlockedByUI(new Vector3(500, 500, 0)));

        // The new image covers the button exactly and takes the hit, but its layer does not count
        // as interface. The button below still contains the point, as the last line shows, and yet
        // the tap goes through.
        MakeImage(canvas, new Rect(100, 100, 100, 50)).SceneObject.Layer = 0;
        Assert.False(UIRaycastUtils.IsBlockedByUI(new Vector3(120, 120, 0)));
        Assert.True(button.Contains(new Vector2(120, 120)));
    }

    [Fact]
    public void A_rectangle_may_touch_the_right_edge_of_what_holds_it_but_not_the_upper_one()
    {
        using var run = GameRun.OfEmptyScene();
        var canvas = MakeCanvas();
        var view = MakeImage(canvas, new Rect(100, 100, 200, 200));
        // Placed relative to the view, so it spans 200 to 300 on both axes and ends exactly at the
        // view's right and upper edges.
        var card = MakeImage(view, new Rect(100, 100, 100, 100));

        Assert.True(UIUtils.FullyOverlapsX(view, card, 0));
        Assert.False(UIUtils.FullyOverlapsY(view, card, 0));
        Assert.True(UIUtils.FullyOverlaps(view, card, 1));
        // Now the card sticks out by 8 units, which a tolerance of 7 does not cover and one of 10
        // does.
        card.AnchoredPosition += new Vector2(8, 8);
        Assert.False(UIUtils.FullyOverlaps(view, card, 7));
        Assert.True(UIUtils.FullyOverlaps(view, card, 10));
    }

    // The safe area begins 44.47 units from the left, as 80 pixels are on a screen of 2400.
    [Theory]
    [InlineData(ScreenOrientation.LandscapeLeft, 0.01667, 1, 0.98333)]
    [InlineData(ScreenOrientation.LandscapeRight, -0.00833, 0.975, 0.98333)]
    [InlineData(ScreenOrientation.Portrait, 0, 1, 1)]
    public void Menus_and_displays_keep_clear_of_a_cut_out(ScreenOrientation orientation, float from, float to, float scale)
    {
        using var run = GameRun.OfEmptyScene();
        var canvas = MakeCanvas();
        var untouched = MakeImage(canvas, new Rect(0, 0, 10, 10)).SceneObject.Add<UISafeAreaHUD>();
        run.Step();
        // A display with no padding chosen has nothing to do and removes itself in its first step.
        // The one below gets PaddingLeft before the step and so remains.
        Assert.True(untouched.IsDestroyed);

        var cutOut = Display.Width * 80f / 2400;
        Display.SafeArea = new Rect(cutOut, 0, Display.Width - cutOut, Display.Height);
        var menu = RectTransform.Create("menu", canvas);
        menu.Fill();
        menu.SceneObject.Add<UISafeAreaMenu>();
        var sign = MakeImage(canvas, new Rect(0, 0, 10, 10));
        var hud = sign.SceneObject.Add<UISafeAreaHUD>();
        hud.PaddingLeft = true;
        var start = sign.LocalPosition.X;
        Display.Orientation = orientation;
        run.Step();

        // The cut-out is 80/2400 = 0.03333 of the width. Half of it, 0.01667, is what the menu
        // loses in scale, and in both landscape cases the anchors lie 0.98333 apart; only the
        // shift differs.
        Assert.Equal(from, menu.AnchorMin.X, 0.0001f);
        Assert.Equal(to, menu.AnchorMax.X, 0.0001f);
        Assert.Equal(scale, menu.LocalScale.X, 0.0001f);
        // Only with the cut-out on the left does the display move: by 30 units and half the
        // cut-out, about 52.24 in all.
        var expected = orientation == ScreenOrientation.LandscapeLeft ? 30 + (cutOut / 2) : 0;
        Assert.Equal(start + expected, hud.CalculateSafeArea().X, 0.01f);
    }

    [Fact]
    public void An_element_takes_its_height_from_the_width_it_was_given()
    {
        using var run = GameRun.OfEmptyScene();
        var column = RectTransform.Create("column", MakeCanvas());
        column.Size = new Vector2(300, 600);
        column.SceneObject.Add<VerticalLayout>();
        var picture = RectTransform.Create("picture", column);
        var element = picture.SceneObject.Add<LayoutElementAspectRatio>();
        (element.AspectRatio, element.FlexibleWidth) = (0.5f, 1);
        run.Step();
        // The layout gives the picture the column's full width of 300, and 300 * 0.5 makes the
        // height.
        Assert.Equal(new Vector2(300, 150), picture.Size);

        var scaled = RectTransform.Create("scaled", column);
        scaled.SceneObject.Add<AnchoredSizeScaler>().ReferenceParentRectSize = new Vector2(0, 300);
        run.Step();
        // The column is 600 high, twice the reference of 300. The reference width of 0 takes no
        // part, and the depth scale becomes 0, with which Contains must still work.
        Assert.Equal(new Vector3(2, 2, 0), scaled.LocalScale);
        Assert.True(scaled.Contains(new Vector2(scaled.Position.X, scaled.Position.Y)));
    }

    private static RectTransform MakeCanvas()
    {
        var canvas = RectTransform.Create("canvas");
        canvas.Fill();
        canvas.SceneObject.Add<Canvas>();
        return canvas;
    }

    private static RectTransform MakeImage(RectTransform parent, Rect area)
    {
        var image = RectTransform.Create("image", parent);
        // Both anchors are at zero, so the area counts from the parent's lower left corner and
        // does not stretch with it.
        image.Place(Vector2.Zero, Vector2.Zero, area.Min, area.Max);
        image.SceneObject.Add<Image>();
        return image;
    }
}
