/*
 * Checks geometry helpers against something independent of them: the view sizes against a real
 * camera, the turned bounds against numbers worked out by hand, and throws against where a
 * simulated body comes down. Both tests use an empty scene, so nothing else gets in the way.
 */
namespace Bramblemane.Game.Tests;

public class GeometryTests
{
    [Fact]
    public void What_is_worked_out_of_a_view_is_what_a_camera_sees()
    {
        using var run = GameRun.OfEmptyScene();
        var camera = SceneObject.Create("camera").Add<Camera>();
        var distance = FrustumHelper.CalculateDistance(12, camera.FieldOfView);
        var width = FrustumHelper.CalculateFrustumWidth(camera, 12);

        // The upper right corner of a view 12 high lies at half the width and 6 up, so distance
        // and width are proved together.
        Assert.Equal(0, Vector3.Distance(new Vector3(width / 2, 6, distance), camera.ViewportToWorld(new Vector3(1, 1, distance))), 0.001f);
        Assert.Equal(12, FrustumHelper.CalculateFrustumHeight(camera, width), 0.001f);
        Assert.Equal(camera.FieldOfView, FrustumHelper.CalculateFOV(12, distance), 0.001f);
        Assert.Equal(new Vector2(21, 12), CalculateSizeBasedOnFOV.Get(Vector3.Zero, Vector3.UnitY * distance, camera.FieldOfView));

        var turned = BoundsHelper.Rotate(Turn.Yaw(90), new Vector3(0, 0, 5), new Vector3(1, 2, 3), rotateBounds: true);
        // The quarter turn takes the centre from (0, 0, 5) to (5, 0, 0) and swaps the half sizes 1
        // and 3, which gives X from 2 to 8.
        Assert.Equal((new Vector3(2, -2, -1), new Vector3(8, 2, 1)), (Vector3.Round(turned.Min), Vector3.Round(turned.Max)));
    }

    [Theory]
    [InlineData(8, 0, 45, 8)]
    [InlineData(8, 0, 70, 8)]
    [InlineData(8, 0, 0, 0)]
    [InlineData(1, -5, 45, 0)]
    [InlineData(0, 3, 45, 0)]
    public void A_throw_comes_down_at_its_target_or_is_not_made(float away, float above, float angle, float expected)
    {
        using var run = GameRun.OfEmptyScene();
        var (apple, target) = (SceneObject.Create("apple"), SceneObject.Create("target").Transform);
        apple.Add<SphereCollider>();
        apple.Add<LooseBody>();
        target.Position = new Vector3(away, above, 0);

        ThrowUtil.Throw(apple, target, angle);
        // An apple that is not thrown just falls, so its X stays 0, as expected for a flat throw
        // or a target straight above.
        run.StepUntil(() => apple.Transform.Position.Y < 0);

        Assert.Equal(expected, apple.Transform.Position.X, 0.5f);
    }
}
