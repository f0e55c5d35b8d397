namespace Bramblemane.Engine.Tests;

public class PhysicsQueryTests
{
    private const int Far = 1 << 5;

    [Fact]
    public void Rays_meet_the_surface_of_every_form()
    {
        using var run = GameRun.OfEmptyScene();
        var box = Place<BoxCollider>("box", new Vector3(0, 0, 10));
        box.Size = new Vector3(2, 2, 4);
        box.Transform.Rotation = Turn.Yaw(90);
        Place<SphereCollider>("sphere", new Vector3(20, 0, 10)).Radius = 3;
        var capsule = Place<CapsuleCollider>("capsule", new Vector3(40, 0, 10));
        capsule.Transform.LocalScale = new Vector3(2, 3, 2);
        var ground = Place<GroundCollider>("ground", new Vector3(5, 5, 5));
        ground.Ground = HeightField.Sample(new Vector2(-50, -50), 4, 30, 30, (x, _) => (x * 0.5f) - 40);

        (string Name, Vector3 From, Vector3 Direction, Vector3 Point, Vector3 Normal)[] cases =
        [
            ("box", new(0, 0.5f, 0), new(0, 0, 5), new(0, 0.5f, 9), -Vector3.UnitZ),
            ("box", new(9, 0, 10), new(-1, 0, 0), new(2, 0, 10), Vector3.UnitX),
            ("sphere", new(20, 0, 0), new(0, 0, 1), new(20, 0, 7), -Vector3.UnitZ),
            ("capsule", new(40, 1.9f, 0), new(0, 0, 1), new(40, 1.9f, 9), -Vector3.UnitZ),
            ("capsule", new(40, 9, 10), new(0, -1, 0), new(40, 3, 10), Vector3.UnitY),
            ("ground", new(10, 0, 30), new(0, -1, 0), new(10, -35, 30), Vector3.Normalize(new(-0.5f, 1, 0))),
            ("ground", new(10, -45, 30), new(0, 1, 0), new(10, -35, 30), Vector3.Normalize(new(-0.5f, 1, 0))),
        ];
        foreach (var (name, from, direction, point, normal) in cases)
        {
            Assert.True(Physics.Cast(new Ray(from, direction), out var hit), name);
            Assert.Equal(name, hit.SceneObject.Name);
            Assert.True(Vector3.Distance(point, hit.Point) < 0.01f, $"{name}: {hit.Point} is not {point}");
            Assert.True(Vector3.Distance(normal, hit.Normal) < 0.01f, $"{name}: {hit.Normal} is not {normal}");
        }

        Assert.False(Physics.Cast(new Ray(Vector3.Zero, Vector3.UnitZ), out _, distance: 8.9f));
        Assert.False(Physics.Cast(new Ray(new(20, 0, 10), Vector3.UnitZ), out _), "a ray that begins inside");
    }

    [Fact]
    public void Masks_and_triggers_decide_who_answers()
    {
        using var run = GameRun.OfEmptyScene();
        Place<SphereCollider>("near", new Vector3(0, 0, 5)).IsTrigger = true;
        Place<SphereCollider>("middle", new Vector3(0, 0, 10));
        Place<BoxCollider>("far", new Vector3(0, 0, 15)).SceneObject.Layer = 5;
        Place<SphereCollider>("off", new Vector3(0, 0, 7)).Enabled = false;
        var ray = new Ray(Vector3.Zero, Vector3.UnitZ);

        Assert.Equal("middle", First(null, false));
        Assert.Equal("near", First(null, true));
        Assert.Equal("far", First(Far, true));

        Span<RayHit> hits = new RayHit[2];
        Assert.Equal(2, Physics.CastAll(ray, hits, triggersToo: true));
        Assert.Equal("near middle", $"{hits[0].SceneObject.Name} {hits[1].SceneObject.Name}");

        string First(int? mask, bool triggersToo) =>
            Physics.Cast(ray, out var hit, mask: mask, triggersToo: triggersToo) ? hit.SceneObject.Name : "";
    }

    [Fact]
    public void Searches_answer_the_nearest_first_and_see_every_change_at_once()
    {
        using var run = GameRun.OfEmptyScene();
        var moving = Place<CapsuleCollider>("capsule", new Vector3(4, 0, 0));
        Place<BoxCollider>("box", new Vector3(3, 0, 0)).Transform.Rotation = Turn.Yaw(45);
        Place<SphereCollider>("sphere", new Vector3(2, 0, 0));
        Place<GroundCollider>("ground", default).Ground = HeightField.Sample(new Vector2(-50, -50), 50, 3, 3, (_, _) => 0);

        Assert.Equal("sphere box capsule", Within(new Vector3(5, 1, 1)));
        Assert.Equal("sphere box", Within(new Vector3(3, 1, 1)));

        moving.Transform.Position = new Vector3(0, 0, 1);
        Assert.Equal("capsule sphere box", Within(new Vector3(3, 1, 1)));
        Assert.Equal("sphere box", Within(new Vector3(3, 1, 0.4f)));

        Span<Collider> one = new Collider[1];
        Assert.Equal(1, Physics.OverlapSphere(Vector3.Zero, 5, one));
        Assert.Same(moving, one[0]);

        static string Within(Vector3 halfSize)
        {
            var found = new Collider[32];
            var count = Physics.OverlapBox(Vector3.Zero, halfSize, Quaternion.Identity, found);
            return string.Join(" ", found.Take(count).Select(collider => collider.SceneObject.Name));
        }
    }

    private static T Place<T>(string name, Vector3 position)
        where T : Collider, new()
    {
        var placed = SceneObject.Create(name);
        placed.Transform.Position = position;
        return placed.Add<T>();
    }
}
