using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>Icons of two hundred items that nobody has seen yet, asked for at once. Needs a display.</summary>
public sealed class IconBenchmark : Benchmark
{
    private const int Items = 200;
    private const int Rounds = 15;

    /// <summary>What drawing icons may take of a step; the last one begins within it and ends when it ends.</summary>
    private const double Share = 6;

    private static ObjectScreenshotterManager Icons => Core.Get<ObjectScreenshotterManager>()!;

    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        using var host = Open();

        // In the first round the compiler settles and models are read.
        var rounds = Enumerable.Range(1, Rounds).Select(DrawAll).ToArray()[1..];
        yield return new Figure("icons that were asked for and not drawn", 0, (Rounds * Items) - Icons.PicturesTaken, "");
        yield return new Figure($"{Items} new icons: longest step, less its last icon", Share, Middle(rounds.Select(round => round.Longest)));
        yield return new Figure("one icon", 12, Middle(rounds.Select(round => round.Icon)));

        var list = MakeList();
        yield return new Figure("icons drawn until the part of a list in view has all", InView(list).Count(), DrawUntilComplete(list), "");

        // Thrown to its end, the list does not wait for what flew by.
        list.NormalizedPosition = Vector2.Zero;
        yield return new Figure("the same after a jump to the end of the list", InView(list).Count(), DrawUntilComplete(list), "");
    }

    /// <summary>Every round asks for another size, so that no icon is there yet.</summary>
    private static (double Longest, double Icon) DrawAll(int round)
    {
        var size = ObjectScreenshotterManager.DefaultTextureWidth - round;
        var (longest, lastIcon, last) = (0d, 0d, Stopwatch.GetTimestamp());
        var icons = new List<double>();
        var start = last;
        foreach (var item in FindItems())
        {
            Icons.GetAsyncSpriteWithSize(item, size, size, _ =>
            {
                lastIcon = Stopwatch.GetElapsedTime(last).TotalMilliseconds;
                last = Stopwatch.GetTimestamp();
                icons.Add(lastIcon);
            });
        }

        while (true)
        {
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds - lastIcon);
            if (Icons.QueueLength == 0)
            {
                return (longest, Middle(icons));
            }

            start = last = Stopwatch.GetTimestamp();
            StepLoop.Step();
        }
    }

    private static double Middle(IEnumerable<double> times) => times.Order().ElementAt(times.Count() / 2);

    private static ScrollView MakeList()
    {
        var canvas = RectTransform.Create("canvas");
        canvas.Fill();
        canvas.SceneObject.Add<Canvas>();
        var list = Assets.Get<Template>("ScrollList").Instantiate(canvas).Get<ScrollView>()!;
        list.Content!.SceneObject.Get<VerticalLayout>()!.Destroy();
        StepLoop.Step();
        list.Content.SceneObject.Add<GridLayout>().CellSize = new Vector2(124, 138);
        foreach (var item in FindItems())
        {
            Assets.Get<Template>("ItemCell").Instantiate(list.Content).Get<UIItemController>()!.Setup(item);
        }

        LayoutSystem.Force();
        return list;
    }

    private static int DrawUntilComplete(ScrollView list)
    {
        var before = Icons.PicturesTaken;
        do
        {
            StepLoop.Step();
        }
        while (InView(list).Any(cell => !cell.IsImageLoaded));

        return Icons.PicturesTaken - before;
    }

    private static IEnumerable<UIItemController> InView(ScrollView list) => list.Content!.SceneObject
        .GetAllInChildren<UIItemController>()
        .Where(cell => list.View.WorldRect.Overlaps(((RectTransform)cell.Transform).WorldRect));

    /// <summary>Each with a picture of its own: a recipe shares that of what it makes.</summary>
    private static IEnumerable<AssetDBEntryAsset> FindItems() => Assets.AllOf<AssetDBEntryAsset>()
        .Where(item => item.PictureDescription is not null)
        .DistinctBy(item => item.PictureDescription!.Subject)
        .Take(Items);

    private static GameHost Open()
    {
        var host = GameHost.Start(new BramblemaneGame(), new RunOptions
        {
            ProfileFolder = Directory.CreateTempSubdirectory("bramblemane-bench-").FullName,
            SceneName = "gallery windows of an area",
        })!;
        StepLoop.Step();
        return host;
    }
}
