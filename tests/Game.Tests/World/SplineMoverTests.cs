/*
 * Checks how a mover travels along a straight spline in each movement type, and which callback it
 * raises when a way ends or is stopped. Lay builds path and mover, Move starts a way of period 2,
 * and its callbacks write into _heard, which the tests compare.
 */
namespace Bramblemane.Game.Tests;

public class SplineMoverTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so this starts empty every time.
    /// </summary>
    private readonly List<string> _heard = [];

    [Theory]
    [InlineData(SplineMovementType.Once, "25 75 100 100", "finished")]
    [InlineData(SplineMovementType.Reverse, "75 25 0 0", "finished")]
    [InlineData(SplineMovementType.Loop, "25 75 25 75", "")]
    [InlineData(SplineMovementType.PingPong, "25 75 75 25", "")]
    public void Ways_go_where_their_kind_says_and_only_some_end(SplineMovementType kind, string percent, string heard)
    {
        using var run = GameRun.OfEmptyScene();
        var mover = Lay();
        Move(mover, kind, "finished");
        var seen = new List<int>();
        // Looks after 0.5, 1.5, 2.5 and 3.5 seconds at 60 steps a second. With period 2 that is
        // 25, 75, 125 and 175 percent: a loop shows 125 as 25, to and fro shows it as 75.
        for (var quarter = 1; quarter < 8; quarter += 2)
        {
            run.Step(quarter == 1 ? 30 : 60);
            seen.Add((int)MathF.Round(mover.MoverObject!.Transform.Position.Z / 6 * 100));
        }

        Assert.Equal((percent, heard), (string.Join(' ', seen), string.Join(' ', _heard)));
        Assert.Equal(heard.Length == 0, mover.IsMoving);
        // Only the reverse way turns the mover round. To and fro, it still faces forward while
        // coming back.
        Assert.Equal(kind == SplineMovementType.Reverse ? -1 : 1, mover.MoverObject!.Transform.Forward.Z, 3);
    }

    [Fact]
    public void To_and_fro_it_turns_at_the_far_end() => Assert.Equal(1, SplineMovementType.PingPong.PlaceAfter(periods: 1));

    [Fact]
    public void Whoever_waits_for_a_way_hears_of_its_own_end_alone()
    {
        using var run = GameRun.OfEmptyScene();
        var mover = Lay();

        mover.Stop();
        Move(mover, SplineMovementType.Once, "first");
        run.Step(30);
        Assert.True(mover.IsMoving, "A stop in rest must not end what begins later.");
        mover.Stop();
        run.Step(1);
        Assert.Equal(["first stopped"], _heard);

        // The next way begins inside the callback of the last one, whose ending must not stop it.
        mover.Move(SplineMovementType.Once, 1, onFinished: () => Move(mover, SplineMovementType.Reverse, "way back"));
        run.Step(61);
        Assert.True(mover.IsMoving, "The next way began when the last one ended.");
        // Period 2 takes 120 steps, so 125 see it through.
        run.Step(125);
        Assert.Equal(["first stopped", "way back"], _heard);

        mover.Move(SplineMovementType.Loop, period: 1);
        // A period of 0 replaces the running loop and leaves the mover at rest.
        mover.Move(SplineMovementType.Loop, period: 0);
        Assert.False(mover.IsMoving);
    }

    private static SplineMover Lay()
    {
        var path = SceneObject.Create("path");
        var spline = path.Add<BezierSpline>();
        // Evenly spaced control points from Z 0 to 6 make the place proportional to the time, so Z
        // divided by 6 is the share covered.
        foreach (var point in (int[])[0, 3, 1, 2])
        {
            spline.SetControlPoint(point, new Vector3(0, 0, point * 2));
        }

        var mover = path.Add<SplineMover>();
        mover.MoverObject = SceneObject.Create("stroller");
        return mover;
    }

    private void Move(SplineMover mover, SplineMovementType kind, string name) =>
        mover.Move(kind, 2, () => _heard.Add(name + " stopped"), () => _heard.Add(name));
}
