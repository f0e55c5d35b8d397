/*
 * Times simulation steps without drawing, first with animated skeletons and then with tweens, and
 * counts the bytes that such steps allocate. Each half opens an empty scene of its own, and since
 * the two are joined lazily, the first scene is closed before the second opens. In both halves
 * Garbage comes after the timed steps, so that what is allocated only at the start does not count.
 */
namespace Bramblemane.Bench;

/// <summary>What it costs to keep a crowded meadow moving.</summary>
public sealed class MotionBenchmark : Benchmark
{
    private const int Animals = 60;
    private const int Bones = 29;

    public override IEnumerable<Figure> Measure() => StepAnimals().Concat(StepTweens());

    private static IEnumerable<Figure> StepAnimals()
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("animal.yaml", """
            animal:
              is: AnimatorGraph
              parameters: {Forward: float, OneShotActionIndex: int, LoopingActionIndex: int}
              layers:
                body: {states: {Move: {gaits: {by: Forward, steps: {0: stand, 0.5: {clip: walk, pace: 1}, 1: {clip: gallop, pace: 7}}}}}}
                loops: {choose: LoopingActionIndex, states: {1: graze}}
                once: {choose: OneShotActionIndex, once: true, states: {1: look}}
            """)));
        // The parents form a binary tree: bones 5 and 6 both hang on bone 2. For bone 0 the
        // division (0 - 1) / 2 gives 0, and the extra 1 makes it -1, the mark of a root. A parent
        // comes before its children.
        var skeleton = new Skeleton(
            [.. Enumerable.Range(0, Bones).Select(bone => $"bone{bone}")],
            [.. Enumerable.Range(0, Bones).Select(bone => (bone - 1) / 2 - (bone == 0 ? 1 : 0))],
            [.. Enumerable.Repeat(BonePose.Identity, Bones)]);
        Models.Add("animal", new ModelFile([], skeleton, [Clip("stand"), Clip("walk"), Clip("gallop"), Clip("graze"), Clip("look")]));
        var animals = new Animator[Animals];
        for (var index = 0; index < Animals; index++)
        {
            var animal = SceneObject.Create("animal");
            animal.Add<SkeletonPose>().Model = "animal";
            animals[index] = animal.Add<Animator>();
            animals[index].Graph = Assets.Get<AnimatorGraph>("animal");
            // Ten values from 0 to 1, so that many animals fall between two gaits: index 13 gives
            // 3 / 9, between the stand at 0 and the walk at 0.5. Every third animal also grazes.
            animals[index].SetFloat("Forward", index % 10 / 9f);
            animals[index].SetInt("LoopingActionIndex", index % 3 == 0 ? 1 : 0);
        }

        yield return new Figure($"a step with {Animals} animated animals, matrices included", 3, Median(600, () =>
        {
            StepLoop.Step();
            foreach (var animal in animals)
            {
                // The read belongs to the timed work, so what the property computes on request is
                // in the figure.
                _ = animal.Get<SkeletonPose>()!.Matrices;
            }
        }));
        yield return Garbage($"garbage of a step with {Animals} animated animals");
    }

    private static IEnumerable<Figure> StepTweens()
    {
        using var run = GameRun.OfEmptyScene();
        for (var index = 0; index < 1000; index++)
        {
            // Endless, so that all thousand still run when the garbage is counted.
            SceneObject.Create("leaf").Transform.TweenPosition(Vector3.One, 1).Repeated(Tween.Endless, LoopKind.Yoyo);
        }

        yield return new Figure("a step with 1,000 tweens", 1, Median(600, StepLoop.Step));
        yield return Garbage("garbage of a step with 1,000 tweens");
    }

    /// <summary>What has settled must not feed the garbage collector: its pauses are seen.</summary>
    private static Figure Garbage(string name)
    {
        const int Steps = 100;
        // Only what this thread allocates is counted. At 64 bytes a step, the hundred steps may
        // take 6,400 bytes together.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var step = 0; step < Steps; step++)
        {
            StepLoop.Step();
        }

        return new Figure(name, 64, (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Steps, "B");
    }

    private static ClipData Clip(string name)
    {
        // Room for 30 frames of 29 bones, 870 poses. Neighbouring poses differ.
        var frames = new BonePose[30 * Bones];
        for (var index = 0; index < frames.Length; index++)
        {
            frames[index] = BonePose.Identity with { Rotation = Turn.Yaw(index % 40), Position = new Vector3(0, 0.1f, index % 7 * 0.01f) };
        }

        return new ClipData(name, 30, true, new ClipFrames(Bones, frames), [new ClipEvent(0.5f, "HoofDown", "1")]);
    }
}
