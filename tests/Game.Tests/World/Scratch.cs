/*
 * Takes a picture for each non-empty line of the file named by the VIEWS environment variable:
 * area, X, Z, yaw and an optional hour, 8 by default.
 */
using static Bramblemane.Game.Tests.Meadow;
namespace Bramblemane.Game.Tests;
public class ScratchPlaces
{
    [Fact]
    public void Shoot()
    {
        var lines = File.ReadAllLines(Environment.GetEnvironmentVariable("VIEWS")!).Where(l => l.Length > 0).Select(l => l.Split(',')).ToArray();
        using var run = Begin(lines[0][0]);
        Detail.Fix(1);
        var area = lines[0][0];
        var n = 0;
        foreach (var l in lines)
        {
            // Scenes switch only when the area changes, so lines of one area are best kept
            // together.
            if (l[0] != area) { area = l[0]; Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area)); run.WaitForArea(area).Step(10); }
            var p = SightsTests.OnGround(new Vector2(float.Parse(l[1]), float.Parse(l[2])));
            Navigation.TryFindNearest(p, 30, out p, radius: 1);
            SightsTests.Look(run, p, p + Vector3.Transform(Vector3.UnitZ, Turn.Yaw(float.Parse(l[3]))), $"{n++:00} {area} {l[1]},{l[2]} to {l[3]}", l.Length > 4 ? int.Parse(l[4]) : 8);
        }
    }
}
