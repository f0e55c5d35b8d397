/*
 * Times the navigation mesh of one generated area in stages that build on each other: the first
 * build, rebuilds, path and nearest-point questions, carving by an obstacle, and finally crowds of
 * agents. The stages share the area, the random numbers and the pairs of points, so their order
 * matters. Walkable supplies the places for the pairs, the agents and their random destinations.
 */
using System.Diagnostics;

namespace Bramblemane.Bench;

/// <summary>Building, asking, carving and walking in an area 200 m wide with 600 props.</summary>
internal sealed class NavigationBenchmark : Benchmark
{
    private const float Horse = 0.7f;

    /// <summary>
    /// The fixed seed repeats the same draws. All places come from this one sequence, so another
    /// draw early on shifts those after it.
    /// </summary>
    private readonly Random _random = new(7);

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        var world = new Countryside(200, 600);
        var start = Stopwatch.GetTimestamp();
        // The question itself sets off the build that is timed, so nothing may ask for the mesh
        // before the clock starts.
        Navigation.TryFindNearest(Vector3.Zero, 1, out _);
        yield return new Figure("mesh of an area, first time", 800, Stopwatch.GetElapsedTime(start).TotalMilliseconds);

        // A floor high above the area. Moving it by a metre makes the mesh out of date, and the
        // question after it pays for the new one.
        var moved = SceneObject.Create("moved").Add<BoxCollider>();
        moved.IsFloor = true;
        moved.Transform.Position = new Vector3(100, 40, 100);
        yield return new Figure("mesh of an area, again", 250, Median(5, () =>
        {
            moved.Transform.Position += Vector3.UnitX;
            Navigation.TryFindNearest(Vector3.Zero, 1, out _);
        }));

        var pairs = new (Vector3 From, Vector3 To)[2000];
        for (var index = 0; index < pairs.Length; index++)
        {
            // Both ends are drawn anew until they lie 50 to 70 m apart in a straight line; the
            // path between them may be longer.
            do
            {
                pairs[index] = (Walkable(world), Walkable(world));
            }
            while (Vector3.Distance(pairs[index].From, pairs[index].To) is < 50 or > 70);
        }

        var corners = new List<Vector3>();
        yield return new Figure(
            "path over 60 m", 0.08, Median(2000, index => Navigation.FindPath(pairs[index].From, pairs[index].To, corners, radius: Horse)));
        yield return new Figure(
            "nearest point within 4 m",
            2,
            1000 * Median(2000, index => Navigation.TryFindNearest(pairs[index].From + Vector3.UnitX, 4, out _)),
            "µs");

        var piece = SceneObject.Create("piece").Add<NavigationObstacle>();
        piece.Size = new Vector3(2, 2, 1);
        yield return new Figure("carve, dragging one piece", 0.8, Median(400, index =>
        {
            // Ten calls drag the piece along at one place before it jumps to the next: call 37
            // puts it at pair 3, moved by 7 x (0.3, 0, 0.2) = (2.1, 0, 1.4).
            piece.Transform.Position = pairs[index / 10].From + (new Vector3(0.3f, 0, 0.2f) * (index % 10));
            Navigation.TryFindNearest(Vector3.Zero, 1, out _);
        }));
        // Taken away so that the agents do not walk around it.
        piece.SceneObject.Destroy();

        var agents = Enumerable.Range(0, 60).Select(number => AddAgent(world, number)).ToArray();
        run.Step();
        yield return new Figure("step with 60 agents on random walks", 0.08, Median(1200, () =>
        {
            foreach (var agent in agents)
            {
                if (!agent.HasPath)
                {
                    agent.SetDestination(Walkable(world));
                }
            }

            run.Step();
        }));
        yield return new Figure("step with 59 agents around a moving one", 0.4, Median(1200, () =>
        {
            var leader = agents[0];
            if (!leader.HasPath)
            {
                leader.SetDestination(Walkable(world));
            }

            for (var index = 1; index < agents.Length; index++)
            {
                // The followers stand on a spiral around the leader, from 2.1 m for the first to
                // 7.9 m for the last, and get a new destination in every step. Where no mesh lies
                // within 4 m, they head for the leader himself.
                var around = new Vector3(MathF.Cos(index), 0, MathF.Sin(index)) * (2 + (index * 0.1f));
                var place = leader.Transform.Position + around;
                agents[index].SetDestination(Navigation.TryFindNearest(place, 4, out var nearest) ? nearest : leader.Transform.Position);
            }

            run.Step();
        }));
    }

    /// <summary>
    /// Tries points until one is higher than -2 and has mesh for a horse within 2 m, and returns
    /// the point on the mesh, not the one drawn. It does not end if the area has no such point.
    /// </summary>
    private Vector3 Walkable(Countryside world)
    {
        while (true)
        {
            var point = world.PointOnGround(_random);
            if (point.Y > -2 && Navigation.TryFindNearest(point, 2, out var nearest, radius: Horse))
            {
                return nearest;
            }
        }
    }

    private NavigationAgent AddAgent(Countryside world, int number)
    {
        var walker = SceneObject.Create("walker");
        walker.Transform.Position = Walkable(world);
        var agent = walker.Add<NavigationAgent>();
        // Two radii, five speeds from 2 to 6 and three priorities, so that unlike agents meet.
        agent.Radius = number % 2 == 0 ? 0.3f : 0.6f;
        agent.Speed = 2 + (number % 5);
        agent.AvoidancePriority = 50 + (number % 3);
        return agent;
    }
}
