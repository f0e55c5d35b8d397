/*
 * Measures two canvases in one scene, each first in motion and then at rest: labels whose texts
 * change, then a list of cards flung up and down. The figures build on one another in order, and
 * the labels stay in the scene while the list is measured. GarbageAtRest relies on nothing being
 * changed from outside any more, so the list is stopped before its turn.
 */
using System.Numerics;

namespace Bramblemane.Bench;

/// <summary>The canvas at its busiest: many labels that change, and a long list thrown about under the mouse.</summary>
public sealed class CanvasBenchmark : Benchmark
{
    private const int Labels = 150;
    private const int ChangedLabels = 10;
    private const int Cards = 500;
    private const int RestingSteps = 600;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        ContentTypes.AddFrom(typeof(Game.BramblemaneGame).Assembly);
        Assets.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        Assets.Get<Template>("CanvasEvents").Instantiate();
        Input.Post(new InputEvent.MouseMoved(new Vector2(667, 375)));

        var labels = MakeLabels();
        yield return new Figure($"{Labels} labels of which {ChangedLabels} change, a step", 1, Median(1000, call =>
        {
            for (var changed = 0; changed < ChangedLabels; changed++)
            {
                // Each call takes the next ten labels: call 0 changes 0 to 9, call 14 changes 140
                // to 149, and call 15 starts at 0 again with a new number of coins, 555.
                var label = labels[((call * ChangedLabels) + changed) % Labels];
                label.Text = $"{call * 37:N0} coins and {changed} apples";

                // Drawing would ask for it; without a window nobody else does.
                _ = label.Layout;
            }

            StepLoop.Step();
        }));
        yield return new Figure("garbage of the labels at rest, a step", 0, GarbageAtRest(), "bytes");

        var list = MakeCards();
        // The range starts inside out, so that the first position reported sets both ends. If none
        // were reported, the share below would be 1 - (0 - 1) = 2, far beyond its limit.
        var (lowest, highest) = (1f, 0f);
        list.Changed.Add(position => (lowest, highest) = (MathF.Min(lowest, position.Y), MathF.Max(highest, position.Y)));
        yield return new Figure($"list of {Cards} cards scrolled fast, a step", 1, Median(1000, call =>
        {
            // The speed is set again before each step and turns round after 100 calls, so the list
            // is thrown one way and then back.
            list.Velocity = new Vector2(0, call / 100 % 2 == 0 ? 25_000 : -25_000);
            StepLoop.Step();
        }));
        yield return new Figure("share of the list that stood still", 0.2, 1 - (highest - lowest), "");
        list.StopMoving();
        yield return new Figure("garbage of the list at rest, a step", 0, GarbageAtRest(), "bytes");
    }

    private static Label[] MakeLabels()
    {
        var canvas = MakeCanvas();
        return [.. Enumerable.Range(0, Labels).Select(index =>
        {
            var rectangle = RectTransform.Create("label", canvas);
            // Ten labels fill a row: index 23 is in column 3 of row 2 and reaches from (390, 80)
            // to (515, 116).
            rectangle.Place(Vector2.Zero, Vector2.Zero, new Vector2(index % 10 * 130, index / 10 * 40), new Vector2((index % 10 * 130) + 125, (index / 10 * 40) + 36));
            return rectangle.SceneObject.Add<Label>();
        })];
    }

    private static ScrollView MakeCards()
    {
        var list = Assets.Get<Template>("ScrollList").Instantiate(MakeCanvas());
        var content = list.Get<ScrollView>()!.Content!;
        content.SceneObject.Get<VerticalLayout>()!.Destroy();
        StepLoop.Step();
        // The grid comes a step after the vertical layout was destroyed, so that the two do not
        // arrange the same children.
        content.SceneObject.Add<GridLayout>().CellSize = new Vector2(138, 166);
        var card = Assets.Get<Template>("ItemCard");
        for (var index = 0; index < Cards; index++)
        {
            card.Instantiate(content);
        }

        StepLoop.Step();
        return list.Get<ScrollView>()!;
    }

    private static RectTransform MakeCanvas()
    {
        var canvas = RectTransform.Create("canvas");
        canvas.Fill();
        canvas.SceneObject.Add<Canvas>();
        return canvas;
    }

    private static double GarbageAtRest()
    {
        for (var step = 0; step < RestingSteps; step++)
        {
            StepLoop.Step();
        }

        // The steps before this are not counted and let the last changes settle. The count covers
        // this thread alone, and dividing by a double keeps fractions: 300 bytes in 600 steps are
        // 0.5, which already exceeds a limit of 0.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var step = 0; step < RestingSteps; step++)
        {
            StepLoop.Step();
        }

        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)RestingSteps;
    }
}
