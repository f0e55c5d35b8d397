/*
 * Tests how a CameraBrain picks among virtual cameras, blends from one to the next and moves the
 * real camera. The first test tells cameras apart by their x position, so the brain's x shows how
 * far a blend has come. The second lets a camera follow a group and checks that both members stay
 * in the picture.
 */
namespace Bramblemane.Engine.Tests;

public class VirtualCameraTests
{
    [Fact]
    public void The_view_passes_to_the_newest_camera_of_the_highest_priority()
    {
        using var run = GameRun.OfEmptyScene();
        var brain = SceneObject.Create("camera").Add<Camera>().SceneObject.Add<CameraBrain>();
        var first = Stand(0, 10);
        var second = Stand(10, 10);
        // Newest of the three but lower in priority, so it must lose to the second, which wins
        // over the first by age alone.
        Stand(100, 5);
        run.Step();
        Assert.Same(second, brain.Live);
        Assert.Equal(10, brain.Transform.Position.X);

        second.SceneObject.ActiveSelf = false;
        Assert.True(brain.IsBlending);
        Assert.Equal(1, brain.BlendSeconds);
        // Half of the one-second blend from 10 to 0, so about 5.
        run.Step(30);
        Assert.Equal(5, brain.Transform.Position.X, 0.5f);
        run.Step(30);
        Assert.False(brain.IsBlending);
        Assert.Equal(0, brain.Transform.Position.X);

        second.SceneObject.ActiveSelf = true;
        run.Step();
        // The step before has begun a blend back to 10; forgetting the previous view cuts it
        // short, and the camera is there in the next step.
        second.ForgetPrevious();
        run.Step();
        Assert.False(brain.IsBlending);
        Assert.Equal(10, brain.Transform.Position.X);

        // A disabled brain no longer writes the transform, so a position set by hand stays.
        brain.Enabled = false;
        brain.Transform.Position = new Vector3(50, 0, 0);
        run.Step();
        Assert.Equal(50, brain.Transform.Position.X);
        Assert.True(first.IsAlive());
    }

    [Fact]
    public void A_followed_group_stays_in_view()
    {
        using var run = GameRun.OfEmptyScene();
        var camera = SceneObject.Create("camera").Add<Camera>();
        camera.SceneObject.Add<CameraBrain>();
        var rider = SceneObject.Create("rider").Transform;
        var horse = SceneObject.Create("horse").Transform;
        horse.Position = new Vector3(6, 0, 4);
        var group = SceneObject.Create("both").Add<TargetGroup>();
        group.Add(rider);
        var follower = SceneObject.Create("view").Add<VirtualCamera>();
        (follower.Follow, follower.LookAt) = (group.Transform, group.Transform);
        run.Step(10);
        var alone = Vector3.Distance(camera.Transform.Position, rider.Position);

        // A member of weight 0 doesn't pull the centre. With weight 1 it counts as much as the
        // rider at the origin, which gives (6, 0, 4) / 2 = (3, 0, 2).
        var added = group.Add(horse, weight: 0);
        run.Step();
        Assert.Equal(rider.Position, group.Transform.Position);
        added.Weight = 1;
        run.Step(300);

        Assert.Equal(new Vector3(3, 0, 2), group.Transform.Position);
        Assert.True(Vector3.Distance(camera.Transform.Position, group.Transform.Position) > alone + 2);
        foreach (var member in group.Members)
        {
            // The view spans 0 to 1 on both axes, so this asks for a margin of a tenth on each
            // side.
            var seen = camera.WorldToViewport(member.Target!.Position);
            Assert.InRange(seen.X, 0.1f, 0.9f);
            Assert.InRange(seen.Y, 0.1f, 0.9f);
        }
    }

    private static VirtualCamera Stand(float x, int priority)
    {
        var stand = SceneObject.Create($"view at {x}");
        stand.Transform.Position = new Vector3(x, 0, 0);
        var camera = stand.Add<VirtualCamera>();
        (camera.Priority, camera.BlendSeconds) = (priority, 1);
        return camera;
    }
}
