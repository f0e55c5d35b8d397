/*
 * Checks that a Bezier path answers points, directions and nearest times along itself, and that
 * moving an anchor moves its neighbouring control points. A new spline is a straight line from x =
 * 1 to x = 4 and AddCurve carries it on to 7, so expected values can be worked out by hand.
 */
namespace Bramblemane.Engine.Tests;

public class SplineTests
{
    [Fact]
    public void A_path_answers_places_along_itself()
    {
        using var run = GameRun.OfEmptyScene();
        var spline = SceneObject.Create("path").Add<BezierSpline>();
        // The turn of 90 degrees lays local X along world -Z, so a point 2.5 along the path is at
        // (10, 0, -2.5).
        spline.Transform.SetPose(new Vector3(10, 0, 0), Turn.Yaw(90));
        spline.AddCurve();

        // Neighbouring curves share an anchor: two curves need 3 * 2 + 1 = 7 points.
        Assert.Equal((2, 7), (spline.CurveCount, spline.ControlPointCount));
        // Times outside 0 to 1 are held to the ends. Each curve takes half the time, so 0.25 is
        // the middle of the first: 2.5.
        foreach (var (t, along) in new[] { (-2f, 1f), (0, 1), (0.25f, 2.5f), (0.5f, 4), (0.75f, 5.5f), (1, 7), (7, 7) })
        {
            AssertNear(new Vector3(10, 0, -along), spline.GetPoint(t));
            AssertNear(-Vector3.UnitZ, spline.GetDirection(t));
        }

        AssertNear(new Vector3(14, 0, 0), spline.GetControlPointWorld(3));
        Assert.Equal(5.94f, spline.ApproximateLength, 0.05f);
        Assert.Equal(0.75f, spline.ClosestTimeOnSpline(new Vector3(13, 4, -5.5f)), 0.005f);
        // A range without width answers its one time, and a search with no steps answers the start
        // of its range.
        Assert.Equal((0.3f, 0), (spline.ClosestTimeOnSpline(default, 0.3f, 0.3f, 10), spline.ClosestTimeOnSpline(default, 0, 1, 0)));
    }

    [Fact]
    public void Anchors_take_their_control_points_along()
    {
        using var run = GameRun.OfEmptyScene().ExpectErrors(1);
        var spline = SceneObject.Create("path").Add<BezierSpline>();
        spline.AddCurve();
        spline.SetControlPointMode(3, BezierControlPointMode.Mirrored);
        // Anchor 3 is at (4, 0, 0) and this point is (1, 2, 0) from it, so mirroring puts point 2
        // at (3, -2, 0).
        spline.SetControlPoint(4, new Vector3(5, 2, 0));
        AssertNear(new Vector3(3, -2, 0), spline.GetControlPoint(2));
        spline.SetControlPoint(3, new Vector3(4, 1, 0));
        AssertNear(new Vector3(5, 3, 0), spline.GetControlPoint(4));

        spline.Loop = true;
        // Point 0 moves by (-1, 0, 9) from (1, 0, 0) and takes point 1 along from (2, 0, 0); in a
        // loop the last point is the same place.
        spline.SetControlPoint(0, new Vector3(0, 0, 9));
        Assert.Equal(spline.GetControlPoint(0), spline.GetControlPoint(6));
        AssertNear(new Vector3(1, 0, 9), spline.GetControlPoint(1));

        spline.RemoveCurve();
        // One curve is left by now, so this call is refused and accounts for the one expected
        // error.
        spline.RemoveCurve();
        Assert.Equal(4, spline.ControlPointCount);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{actual} is not {expected}");
}
