/*
 * Fills a generated area with triggers and movers, asks it rays and overlaps, and then times whole
 * steps while the movers wander. PerCall times the questions in batches; the steps are timed one
 * by one through Wander. The loose bodies are added last, so that they weigh neither on the
 * questions nor on the step without them. The random numbers have a fixed seed and are drawn in
 * the order of the code, so an added draw changes the places after it.
 */
namespace Bramblemane.Bench;

/// <summary>Questions to an area of 600 props and 220 triggers and movers, and a trigger step with 70 things on the move.</summary>
internal sealed class PhysicsBenchmark : Benchmark
{
    private const int Batch = 1000;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        var world = new Countryside(200, 600);
        var random = new Random(2);
        for (var made = 0; made < 150; made++)
        {
            AddTrigger(world.PointOnGround(random), made);
        }

        var movers = Enumerable.Range(0, 70).Select(_ => AddMover(world.PointOnGround(random))).ToArray();
        run.Step();

        // Five metres above the ground, so that the ray of 10 m reaches down to it and beyond.
        var points = Enumerable.Range(0, Batch).Select(_ => world.PointOnGround(random) + new Vector3(0, 5, 0)).ToArray();
        // The sideways parts lie between -0.5 and 0.5 and the fall is always 0.1, so the rays run
        // flat: (0.4, -0.1, 0) sinks 1 m in 4 and meets level ground about 20 m away.
        var directions = Enumerable.Range(0, Batch)
            .Select(_ => new Vector3(random.NextSingle() - 0.5f, -0.1f, random.NextSingle() - 0.5f)).ToArray();
        // Made once and filled again by each question, so that no array is allocated in the timed
        // calls.
        var hits = new RayHit[32];
        var found = new Collider[32];

        yield return PerCall("ray, 10 m down", 0.68, index => Physics.Cast(new Ray(points[index], -Vector3.UnitY), out _, 10));
        yield return PerCall(
            "ray, 100 m slanted, with triggers", 1.2,
            index => Physics.Cast(new Ray(points[index], directions[index]), out _, 100, triggersToo: true));
        yield return PerCall(
            "all hits of that ray, sorted", 1.28,
            index => Physics.CastAll(new Ray(points[index], directions[index]), hits, 100, triggersToo: true));
        yield return PerCall(
            "sphere of 5 m, nearest first", 0.76, index => Physics.OverlapSphere(points[index], 5, found, triggersToo: true));
        var turn = Turn.Yaw(30);
        yield return PerCall(
            "turned box, nearest first", 1.86,
            index => Physics.OverlapBox(points[index], new Vector3(3, 2, 3), turn, found, triggersToo: true));
        yield return new Figure("step with 70 movers among 150 triggers", 150, 1000 * Median(600, () => Wander(world, movers, run)), "µs");

        var fruit = Enumerable.Range(0, 40).Select(_ => AddFruit(world.PointOnGround(random))).ToArray();
        yield return new Figure("the same step with 40 loose bodies", 0.6, Median(300, call =>
        {
            // Thrown again and again, so that they never come to rest.
            fruit[call % fruit.Length].Velocity = new Vector3(2, 4, 1);
            Wander(world, movers, run);
        }));
    }

    /// <summary>
    /// One question is too short to time well, so a thousand make a batch and the median is taken
    /// over the batches. A batch of 0.68 ms comes to 0.68 x 1000 / 1000 = 0.68 µs a question.
    /// </summary>
    private static Figure PerCall(string name, double limit, Action<int> ask)
    {
        var batch = Median(100, () =>
        {
            for (var index = 0; index < Batch; index++)
            {
                ask(index);
            }
        });
        return new Figure(name, limit, batch * 1000 / Batch, "µs");
    }

    /// <summary>
    /// Moves each mover 0.1 m along x, sets it 1 m above the ground there and then runs one step.
    /// Past 200 it starts again at 0, so 199.95 becomes 0 and not 200.05; z stays as it was. That
    /// keeps the movers within the area however many steps are timed.
    /// </summary>
    private static void Wander(Countryside world, SceneObject[] movers, GameRun run)
    {
        foreach (var mover in movers)
        {
            var place = mover.Transform.Position + new Vector3(0.1f, 0, 0);
            place.X = place.X > 200 ? 0 : place.X;
            mover.Transform.Position = place with { Y = world.Ground.HeightAt(place.X, place.Z) + 1 };
        }

        run.Step();
    }

    private static void AddTrigger(Vector3 position, int number)
    {
        var place = SceneObject.Create("trigger");
        place.Transform.SetPose(position, Turn.Yaw(number * 57));
        // The remainder deals out the shapes evenly: of 150 triggers, 50 are boxes, 50 capsules
        // and 50 spheres.
        switch (number % 3)
        {
            case 0:
                var box = place.Add<BoxCollider>();
                box.Size = new Vector3(8, 4, 6);
                box.IsTrigger = true;
                break;
            case 1:
                var capsule = place.Add<CapsuleCollider>();
                (capsule.Radius, capsule.Height) = (4, 12);
                capsule.IsTrigger = true;
                break;
            default:
                var sphere = place.Add<SphereCollider>();
                sphere.Radius = 4;
                sphere.IsTrigger = true;
                break;
        }
    }

    private static LooseBody AddFruit(Vector3 position)
    {
        var fruit = SceneObject.Create("fruit");
        // Starts 4 m up, so that it falls at first.
        fruit.Transform.Position = position + new Vector3(0, 4, 0);
        fruit.Add<SphereCollider>().Radius = 0.2f;
        return fruit.Add<LooseBody>();
    }

    private static SceneObject AddMover(Vector3 position)
    {
        var mover = SceneObject.Create("mover");
        mover.Transform.Position = position + Vector3.UnitY;
        var body = mover.Add<CapsuleCollider>();
        (body.Radius, body.Height, body.Moves) = (0.4f, 2, true);
        return mover;
    }
}
