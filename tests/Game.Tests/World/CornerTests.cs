/*
 * Searches an area for narrow places, puts the rider into each one and fails if steering does not
 * get the rider out again. FindCorners scans the land on a grid and gives places with the
 * direction that leads into them; the test teleports there, pulls inwards and then hands over to
 * GetsAway. Walking goes through Pull, which also advances the run, and the rider is read from
 * Meadow, so a run has to be begun before anything else here is used.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Whoever rides into a corner, or in between somebody and a wall, rides out of it again.</summary>
public class CornerTests
{
    private const int Directions = 8;

    private static Player Rider => Meadow.Rider;

    /// <summary>
    /// Looked up anew at each use, because the horse does the walking when the rider is mounted and
    /// the rider does otherwise.
    /// </summary>
    private static NavigationAgent Legs => (Rider.Horse.MountedHorse?.SceneObject ?? Rider.SceneObject).Get<NavigationAgent>()!;

    [Theory]
    [MemberData(nameof(Meadow.OpenAreas), MemberType = typeof(Meadow))]
    public void Whoever_pulls_away_gets_out_of_every_corner(string area)
    {
        using var run = Meadow.MountIfAllowed(Meadow.Begin(area));
        var home = Rider.Transform.Position;
        var corners = FindCorners(home);
        Assert.NotEmpty(corners);
        // Gathered rather than asserted one by one, so that a failure lists the places where the
        // rider was caught and not just the first.
        var caught = new List<Vector3>();
        foreach (var (corner, into) in corners)
        {
            Rider.Controller.TeleportTo(corner);
            Pull(run, into, steps: 45);
            if (!GetsAway(run, home))
            {
                caught.Add(corner);
            }
        }

        Assert.Empty(caught);
    }

    /// <summary>Places where walls, drops or people close most ways, the narrowest first, and the direction that leads into them.</summary>
    private static List<(Vector3 Place, float Into)> FindCorners(Vector3 home)
    {
        const float Apart = 7;
        const int MostlyClosed = 6;
        const int MostCorners = 80;
        var people = SceneLoader.FindAll<ActorBehaviour>().Select(person => person.Transform.Position).ToArray();
        var (land, corners) = (Terrain.Current!.Area, new List<(Vector3 Place, float Into, int Closed)>());
        for (var x = land.Min.X; x < land.Max.X; x++)
        {
            for (var z = land.Min.Y; z < land.Max.Y; z++)
            {
                if (!Navigation.TryFindNearest(SightsTests.OnGround(new Vector2(x, z)), 0.3f, out var place, radius: Legs.Radius))
                {
                    continue;
                }

                // Eight probes, 45 degrees apart and 1.5 metres out, tell which sides are closed.
                var closed = Enumerable.Range(0, Directions).Select(side => Ahead(360f / Directions * side)).Where(side => IsClosed(place + (side * 1.5f))).ToArray();
                // A place found earlier keeps out later ones within 7 metres, even narrower ones.
                // The path search comes last, so it is run only for places that pass the other two
                // conditions.
                if (closed.Length >= MostlyClosed
                    && corners.TrueForAll(corner => Vector3.Distance(corner.Place, place) > Apart)
                    && Navigation.CanReach(home, place, radius: Legs.Radius))
                {
                    // The sum of the closed directions points into the middle of the closed side:
                    // if only 0 and 45 degrees are open, the other six add up to 202.5 degrees.
                    corners.Add((place, Turn.YawOf(closed.Aggregate(Vector3.Add)), closed.Length));
                }
            }
        }

        return [.. corners.OrderByDescending(corner => corner.Closed).Take(MostCorners).Select(corner => (corner.Place, corner.Into))];

        bool IsClosed(Vector3 place) => !Navigation.TryFindNearest(place, 0.3f, out _, radius: Legs.Radius)
            || people.Any(person => Vector3.Distance(person, place) < 1);
    }

    /// <summary>Pulls homewards, roughly, as a hand does; and if that leads nowhere, to where there is most room.</summary>
    private static bool GetsAway(GameRun run, Vector3 home)
    {
        const float Away = 2;
        const float Roughly = 22.5f;
        var (start, way) = (Rider.Transform.Position, new List<Vector3>());
        for (var pull = 0; pull < 20; pull++)
        {
            var here = Rider.Transform.Position;
            if (Vector3.Distance(start, here) > Away)
            {
                return true;
            }

            Navigation.FindPath(here, home, way, radius: Legs.Radius);
            var homewards = Turn.YawOf(way.Find(bend => Vector3.Distance(bend, here) > Away) - here);
            // Twelve pulls go homewards, rounded to 22.5 degrees (50 becomes 45); the remaining
            // ones go to whichever of sixteen directions has the most room within 4 metres.
            Pull(run, pull < 12 ? MathF.Round(homewards / Roughly) * Roughly : Enumerable.Range(0, 16).Select(side => side * Roughly).MaxBy(yaw => Legs.RoomTowards(Ahead(yaw), 4)), steps: 15);
        }

        return false;
    }

    private static void Pull(GameRun run, float yaw, int steps)
    {
        for (var step = 0; step < steps; step++)
        {
            Rider.Controller.WalkDirection(Ahead(yaw));
            run.Step();
        }
    }

    private static Vector3 Ahead(float yaw) => Vector3.Transform(Vector3.UnitZ, Turn.Yaw(yaw));
}
