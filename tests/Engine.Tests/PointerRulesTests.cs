using System.Globalization;
using System.Numerics;

namespace Bramblemane.Engine.Tests;

/// <summary>What a press, a drag and a click are, told as what the player does and who hears what of it.</summary>
public class PointerRulesTests
{
    private static readonly List<string> Heard = [];

    // On the left a list that can be dragged, with a row at (50, 50) to (150, 100);
    // then a button at (500, 50) and a bin at (700, 50) of the same size.
    [Theory]
    [InlineData("down 520,60; up", "button down, button up, button click 1")]
    [InlineData("down 520,60; move 650,60; up", "button down, button up")]
    [InlineData("down 520,60; move 650,60; move 520,60; up", "button down, button up, button click 1")]
    [InlineData("down 520,60; up; down 520,60; up", "button down, button up, button click 1, button down, button up, button click 2")]
    [InlineData("down 520,60; up; wait 20; down 520,60; up", "button down, button up, button click 1, button down, button up, button click 1")]
    [InlineData("down 60,60; move 63,60; up", "row down, list ready, row up, row click 1")]
    [InlineData("down 60,60; move 65,60; move 80,60; up", "row down, list ready, list begin, row up, list drag, list drag, list end")]
    [InlineData("down 60,60; move 720,60; up", "row down, list ready, list begin, row up, list drag, bin drop, list end")]
    [InlineData("down 300,300; up", "list ready")]
    [InlineData("move 60,60; wheel", "list scroll")]
    [InlineData("finger 1 down 520,60; finger 2 down 60,60; finger 1 up; finger 2 up; finger 2 down 60,60; finger 2 up",
        "button down, button up, button click 1, row down, list ready, row up, row click 1")]
    [InlineData("finger 1 down 520,60 & finger 2 down 60,60; finger 2 up; finger 1 up", "button down, button up, button click 1")]
    [InlineData("down 60,60; move 90,60; blur; focus; up", "row down, list ready, list begin, row up, list drag, list end")]
    [InlineData("down 60,60; blur & up; focus; move 90,60", "row down, list ready, row up")]
    [InlineData("down 520,60; off; up", "button down, button up")]
    [InlineData("finger 1 down 520,60; off; on; finger 1 up; finger 2 down 60,60; finger 2 up",
        "button down, button up, row down, list ready, row up, row click 1")]
    public void Each_gesture_reaches_who_it_is_for(string gestures, string expected)
    {
        using var run = GameRun.OfEmptyScene();
        Heard.Clear();
        var events = SceneObject.Create("events");
        events.Add<EventSystem>();
        events.Add<ZBStandaloneInputModule>();
        var canvas = RectTransform.Create("canvas");
        canvas.Fill();
        canvas.SceneObject.Add<Canvas>();
        var list = Place<ListEar>("list", canvas, new Rect(0, 0, 400, 400));
        Place<ButtonEar>("row", list, new Rect(50, 50, 100, 50));
        var button = Place<ButtonEar>("button", canvas, new Rect(500, 50, 100, 50));
        Place<Image>("label", button, new Rect(0, 0, 100, 50));
        Place<BinEar>("bin", canvas, new Rect(700, 50, 100, 50));
        run.Step();

        foreach (var step in gestures.Split("; "))
        {
            foreach (var gesture in step.Split(" & "))
            {
                Do(gesture, events, run);
            }

            run.Step();
        }

        Assert.Equal(expected, string.Join(", ", Heard));
    }

    private static void Do(string gesture, SceneObject events, GameRun run)
    {
        switch (gesture.Split(' '))
        {
            case ["down", var place]:
                Input.Post(new InputEvent.MouseMoved(PointOf(place)));
                Input.Post(new InputEvent.MouseChanged(MouseButton.Left, true));
                break;
            case ["move", var place]:
                Input.Post(new InputEvent.MouseMoved(PointOf(place)));
                break;
            case ["up"]:
                Input.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
                break;
            case ["wheel"]:
                Input.Post(new InputEvent.WheelTurned(1));
                break;
            case ["finger", var finger, "down", var place]:
                Input.Post(new InputEvent.TouchChanged(new Touch(int.Parse(finger, CultureInfo.InvariantCulture), TouchPhase.Began, PointOf(place))));
                break;
            case ["finger", var finger, "up"]:
                var touch = Input.Touches.First(touch => touch.FingerId == int.Parse(finger, CultureInfo.InvariantCulture));
                Input.Post(new InputEvent.TouchChanged(touch with { Phase = TouchPhase.Ended }));
                break;
            case ["wait", var steps]:
                run.Step(int.Parse(steps, CultureInfo.InvariantCulture));
                break;
            case ["blur" or "focus"]:
                Input.Post(new InputEvent.FocusChanged(gesture == "focus"));
                break;
            case ["on" or "off"]:
                events.ActiveSelf = gesture == "on";
                break;
            default:
                throw new ArgumentException(gesture);
        }
    }

    private static Vector2 PointOf(string place)
    {
        var numbers = place.Split(',');
        return new Vector2(float.Parse(numbers[0], CultureInfo.InvariantCulture), float.Parse(numbers[1], CultureInfo.InvariantCulture));
    }

    private static RectTransform Place<T>(string name, RectTransform parent, Rect area)
        where T : Component, new()
    {
        var placed = RectTransform.Create(name, parent);
        placed.Place(Vector2.Zero, Vector2.Zero, area.Min, area.Max);
        placed.SceneObject.Add<Image>();
        if (typeof(T) != typeof(Image))
        {
            placed.SceneObject.Add<T>();
        }

        return placed;
    }

    private abstract class Ear : Component
    {
        protected void Hear(string what) => Heard.Add($"{SceneObject.Name} {what}");
    }

    private sealed class ButtonEar : Ear, IPointerDown, IPointerUp, IPointerClick
    {
        public void OnPointerDown(PointerEvent pointer) => Hear("down");

        public void OnPointerUp(PointerEvent pointer) => Hear("up");

        public void OnPointerClick(PointerEvent pointer) => Hear($"click {pointer.ClickCount}");
    }

    private sealed class ListEar : Ear, IInitializeDrag, IBeginDrag, IDrag, IEndDrag, IScroll
    {
        public void OnInitializeDrag(PointerEvent pointer) => Hear("ready");

        public void OnBeginDrag(PointerEvent pointer) => Hear("begin");

        public void OnDrag(PointerEvent pointer) => Hear("drag");

        public void OnEndDrag(PointerEvent pointer) => Hear("end");

        public void OnScroll(PointerEvent pointer) => Hear("scroll");
    }

    private sealed class BinEar : Ear, IDrop
    {
        public void OnDrop(PointerEvent pointer) => Hear("drop");
    }
}
