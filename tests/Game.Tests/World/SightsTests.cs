/*
 * Visits landmarks on horseback where riding is allowed, takes pictures of them and checks that
 * they can be seen. Look does the shared work: it places and turns the rider, then takes one
 * picture per hour. IsSeen reads the camera as Look left it, so it has to come afterwards. PlaceOf
 * and OnGround read the current terrain, so the area must be loaded before they are called.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a rider sees of the places. With a real window these are their pictures, by day and by night.</summary>
public class SightsTests
{
    /// <summary>
    /// Metres is the flat distance from the landmark within which the rider stops to look at it.
    /// </summary>
    private static readonly (string Area, (string Landmark, float Metres)[] Sights)[] Places =
    [
        ("Wetfoot Meadow", [("Mill", 22), ("Great willow", 34), ("Old Windfall", 16)]),
        ("Wornstone", [("The Worn Stone", 9), ("Fettle's Door", 13), ("The Office", 17)]),
        ("Lastgate", [("Joss's bench", 8), ("The stable", 17), ("The fifth gate", 7)]),
        ("Mutterwood", [("The Chairman", 22), ("Fen's hut", 14), ("Owl Gate", 11)]),
        ("Low Tidings", [("Ferry hut", 15), ("The Prudence", 23), ("The Muzzle", 30)]),
        ("The Withers", [("Weather hut", 15), ("The cairn", 11), ("Mouth of The Ear", 16)]),
        ("Upper Hum", [("Humble Wool", 12), ("Warm spring", 10), ("Bell post", 12)]),
        ("The Ear", [("The round light", 9), ("Wall of drawings", 4), ("Echo pool", 4)]),
    ];

    [Fact]
    public void Whoever_rides_up_to_a_landmark_sees_it()
    {
        using var run = Begin();
        Detail.Fix(1);
        foreach (var (area, sights) in Places)
        {
            Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area));
            run.WaitForArea(area).Step(30);
            // Kept as a value, because Look moves the rider and each way to a landmark starts from
            // the arrival.
            var arrival = Rider.Transform.Position;
            Look(run, arrival, arrival + Rider.Transform.Forward, $"{area} 0 arrival");
            foreach (var (number, (landmark, metres)) in sights.Index())
            {
                var goal = PlaceOf(landmark);
                Look(run, OnTheWay(arrival, goal, metres), goal, $"{area} {number + 1} {landmark}");
                Assert.True(IsSeen(goal + new Vector3(0, 2, 0)), $"{landmark} is not seen.");
            }
        }
    }

    [Fact]
    public void From_the_stile_water_willow_and_mill_are_seen_at_once()
    {
        using var run = Begin();
        Detail.Fix(1);
        var stile = PlaceOf("Maud's stile") + new Vector3(-2.5f, 0, 0);
        // The sum of two directions points between them: (1, 0, 0) and (0, 0, 1) give (1, 0, 1).
        var between = VectorUtils.FlatDirection(stile, PlaceOf("Mill")) + VectorUtils.FlatDirection(stile, PlaceOf("Great willow"));
        Look(run, stile, stile + between, "Wetfoot Meadow from the stile");
        Assert.All(["Mill", "Great willow", "Plank bridge"], landmark => Assert.True(IsSeen(PlaceOf(landmark) + new Vector3(0, 3, 0))));
    }

    internal static Vector3 PlaceOf(string landmark) => OnGround(Terrain.Current!.Landscape!.Places[landmark].At);

    /// <summary>
    /// The Y of a flat place is the Z of the world, and the height comes from the terrain.
    /// </summary>
    internal static Vector3 OnGround(Vector2 place) => new(place.X, Terrain.Current!.HeightAt(place.X, place.Y), place.Y);

    /// <summary>
    /// Without hours, it takes one picture at 8 and one at 20. Hours below 16 are labelled day. The
    /// clock stays overridden at the last hour afterwards.
    /// </summary>
    internal static void Look(GameRun run, Vector3 from, Vector3 at, string picture, params int[] hours)
    {
        MountIfAllowed(run);
        Assert.True(Rider.Controller.TeleportTo(from));
        (Rider.Horse.MountedHorse?.Transform ?? Rider.Transform).Rotation = Turn.Look((at - from).Flattened());
        run.Step(3);
        // After the jump, the camera drops its earlier state before pictures are taken.
        GameLevel.Instance!.SceneObject.Get<CameraManager>()!.PlayerVirtualCamera!.ForgetPrevious();
        var clock = Core.Get<GameTimeManager>()!;
        foreach (var hour in hours.Length > 0 ? hours : [8, 20])
        {
            (clock.OverrideRelativeTime, clock.RelativeTimeOverride) = (true, new TimeManager.Time(hour, 0));
            run.Step(40).Picture($"{picture} {(hour < 16 ? "day" : "night")}");
        }
    }

    /// <summary>
    /// Finds the first point on the path that is nearer to the goal than metresLeft. The path ends
    /// at the nearest walkable place, but the distance is measured to the goal itself.
    /// </summary>
    private static Vector3 OnTheWay(Vector3 from, Vector3 goal, float metresLeft)
    {
        var corners = new List<Vector3>();
        Assert.True(Navigation.TryFindNearest(goal, 20, out var nearest));
        Navigation.FindPath(from, nearest, corners, radius: 1);
        // Samples every leg at 100 points, so a leg of 50 has one every 0.5. First throws if none
        // comes near enough or the path has no leg.
        return corners.Zip(corners.Skip(1))
            .SelectMany(leg => Enumerable.Range(0, 100).Select(step => Vector3.Lerp(leg.First, leg.Second, step / 100f)))
            .Select(point => OnGround(new Vector2(point.X, point.Z)))
            .First(point => (point - goal).Flattened().Length() < metresLeft);
    }

    /// <summary>Within the picture, and behind no hill.</summary>
    private static bool IsSeen(Vector3 point)
    {
        var (eye, seen) = (Camera.Main!.Transform.Position, Camera.Main.WorldToViewport(point));
        // A viewport point is in the picture between 0 and 1 on both axes, and in front of the
        // camera if Z is positive. Only the terrain can hide it here; trees and houses are not
        // considered.
        return seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }
            && Enumerable.Range(0, 100).Select(step => Vector3.Lerp(eye, point, step / 100f)).All(on => on.Y > Terrain.Current!.HeightAt(on.X, on.Z));
    }
}
