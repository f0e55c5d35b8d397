/*
 * Checks that a camera maps between world and screen, decides which boxes are in view, and renders
 * blank pictures when there is no window. Each test starts an empty scene and lets Place set up
 * the one camera it needs.
 */
namespace Bramblemane.Engine.Tests;

public class CameraTests
{
    [Fact]
    public void Points_are_found_on_the_screen_and_back_in_the_world()
    {
        using var run = GameRun.OfEmptyScene();
        var camera = Place(new Vector3(3, 2, -5), yaw: 90);

        // The camera stands at x 3 and looks along +X, so x 13 is ten units straight ahead: the
        // middle of the screen, with the depth of 10 in Z.
        var ahead = camera.WorldToScreen(new Vector3(13, 2, -5));
        Assert.Equal(Display.Width / 2f, ahead.X, 0.01f);
        Assert.Equal(Display.Height / 2f, ahead.Y, 0.01f);
        Assert.Equal(10, ahead.Z, 0.001f);

        // Looking east, north lies to the left, and up is up.
        var leftAndAbove = camera.WorldToScreen(new Vector3(13, 3, -4));
        Assert.True(leftAndAbove.X < ahead.X && leftAndAbove.Y > ahead.Y);
        // x 0 lies three units behind the camera, which shows as a negative depth.
        Assert.True(camera.WorldToScreen(new Vector3(0, 2, -5)).Z < 0);

        // An off-centre point is used so that a mistake in any axis shows. The depth in seen.Z is
        // what lets ScreenToWorld find the point again, while the ray needs only X and Y and gets
        // the distance separately.
        var point = new Vector3(20, 4, 1);
        var seen = camera.WorldToScreen(point);
        Assert.True(Vector3.Distance(point, camera.ScreenToWorld(seen)) < 0.001f);
        var ray = camera.RayThrough(new Vector2(seen.X, seen.Y));
        Assert.True(Vector3.Distance(point, ray.At(Vector3.Distance(ray.Origin, point))) < 0.001f);
    }

    [Theory]
    [InlineData(0, 10, true)]
    [InlineData(0, -10, false)]
    [InlineData(30, 10, false)]
    [InlineData(12, 10, true)]
    [InlineData(0, 2000, false)]
    public void A_box_is_seen_when_a_part_of_it_is(float x, float z, bool isSeen)
    {
        using var run = GameRun.OfEmptyScene();
        var camera = Place(Vector3.Zero, yaw: 0);

        Assert.Equal(isSeen, camera.Frustum.Meets(Bounds.Around(new Vector3(x, 0, z), new Vector3(5))));
    }

    [Fact]
    public void Without_a_window_pictures_are_blank_and_of_the_right_size()
    {
        using var run = GameRun.OfEmptyScene();
        using var target = new RenderTexture(30, 20);

        Place(Vector3.Zero, yaw: 0).RenderTo(target);

        Assert.Equal(30 * 20 * 4, target.Pixels.Length);
        // Index 29, 19 is the last pixel of a 30 x 20 picture, so this also shows that the indexer
        // reaches the far corner.
        Assert.Equal(Rgba.Clear, target[29, 19]);
    }

    private static Camera Place(Vector3 position, float yaw)
    {
        var camera = SceneObject.Create("camera").Add<Camera>();
        camera.Transform.SetPose(position, Turn.Yaw(yaw));
        return camera;
    }
}
