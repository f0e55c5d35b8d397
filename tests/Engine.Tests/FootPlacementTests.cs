/*
 * Checks that FootPlacement puts the feet of a four-legged skeleton on uneven ground. The test
 * builds boxes as ground, plays the same rest pose for 40 steps so that the placement can settle,
 * and then compares the height of each foot with the ground below it.
 */
namespace Bramblemane.Engine.Tests;

public class FootPlacementTests
{
    [Theory]
    [InlineData(0, "a step up under the left foot alone", 0.2f, 0)]
    [InlineData(1, "a ramp under an animal that leans", 0.2f, 0.2f)]
    public void Feet_stand_on_the_ground_that_is_there(float lean, string ground, float left, float right)
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("layers.yaml", "layers: {is: LayerTable, names: {Walkable: 8}}")));
        // The boxes are one unit high, so a centre half a unit below the wanted height puts the
        // upper side exactly there. The two small ones lie under the front feet at z 1; the hind
        // feet stay on the floor at 0.
        var floor = Floor(new Vector3(0, -0.5f, 0), new Vector3(20, 1, 20));
        var step = Floor(new Vector3(-1, left - 0.5f, 1), new Vector3(2, 1, 1));
        var other = Floor(new Vector3(1, right - 0.5f, 1), new Vector3(2, 1, 1));
        var body = SceneObject.Create("body");
        var pose = body.Add<SkeletonPose>();
        pose.Use(TwoPairsOfLegs());
        var placement = body.Add<FootPlacement>();
        placement.Lean = lean;
        placement.Legs = [.. new[] { "A", "B", "C", "D" }.Select(leg => new[] { $"Hip{leg}", $"Knee{leg}", $"Foot{leg}" })];
        for (var done = 0; done < 40; done++)
        {
            // The rest pose is restored before each step, as an animation would do it. Otherwise
            // the corrections of one step would be the starting point of the next and add up.
            TwoPairsOfLegs().Rest.CopyTo(pose.Bones);
            pose.Changed();
            pose.SeenInStep = Clock.Step;
            run.Step();
        }

        var heights = new[] { "A", "B", "C", "D" }.Select(leg => pose.InModel(pose.Skeleton!.IndexOf($"Foot{leg}")).Position.Y).ToArray();
        foreach (var (expected, actual) in new[] { left, right, 0, 0 }.Zip(heights))
        {
            Assert.True(MathF.Abs(expected - actual) < 0.02f, $"{ground}: {string.Join(", ", heights)}");
        }
    }

    private static SceneObject Floor(Vector3 center, Vector3 size)
    {
        var floor = SceneObject.Create("floor");
        floor.Layer = 8;
        floor.Transform.Position = center;
        floor.Add<BoxCollider>().Size = size;
        return floor;
    }

    /// <summary>Slightly bent legs of one metre, the first pair one metre before the body.</summary>
    private static Skeleton TwoPairsOfLegs()
    {
        var (names, parents, rest) = (new List<string> { "Root" }, new List<int> { -1 }, new List<BonePose> { At(0, 0.98f, 0) });
        foreach (var (leg, x, z) in new[] { ("A", -0.5f, 1f), ("B", 0.5f, 1f), ("C", -0.5f, -1f), ("D", 0.5f, -1f) })
        {
            names.AddRange([$"Hip{leg}", $"Knee{leg}", $"Foot{leg}"]);
            // The names must be added first, because the indices count back from the new end.
            // After the first leg there are 4 names: the knee gets parent 1, its hip, and the foot
            // parent 2, its knee.
            parents.AddRange([0, names.Count - 3, names.Count - 2]);
            // Two drops of 0.49 from a root at 0.98 bring the foot to height 0, and the knee
            // stands 0.1 forward so that it has a direction to bend in.
            rest.AddRange([At(x, 0, z), At(0, -0.49f, 0.1f), At(0, -0.49f, -0.1f)]);
        }

        return new Skeleton([.. names], [.. parents], [.. rest]);
    }

    private static BonePose At(float x, float y, float z) => BonePose.Identity with { Position = new Vector3(x, y, z) };
}
