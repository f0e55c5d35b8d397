/*
 * Tells the simulation which pairs may collide and does the collision work for the ground itself.
 * Each GroundCollider is one entry in the world's tree, so a body near it reaches Filter as a
 * pair; TouchGround then tests the triangles under the body's box and registers contacts directly.
 * Other pairs are only checked against the ignored ones. LiftOntoGround is for after a simulation
 * step, when a body may already have sunk through the surface.
 */
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Bramblemane.Engine;

/// <summary>
/// Decides which bodies touch, and makes the contacts with the ground itself: only with the few triangles below a body,
/// each pushing along its own normal, so that nothing stumbles over their edges.
/// </summary>
internal sealed class BodyFilter(World world) : IBroadPhaseFilter
{
    private readonly Dictionary<GroundCollider, GroundProxy> _grounds = [];
    private readonly HashSet<(Collider, Collider)> _ignored = [];

    public void Put(GroundCollider ground)
    {
        // Makes Put a replacement as well: changed heights get a new proxy, and a ground without
        // heights is left with none.
        Remove(ground);
        if (ground.Ground is { } heights)
        {
            var body = world.CreateRigidBody();
            body.MotionType = MotionType.Static;
            body.Tag = ground;
            // Reserves two ids for each height value, so that every triangle can have its own; see
            // TouchGround for how they are handed out.
            var proxy = new GroundProxy(heights, body, World.RequestId(heights.Heights.Length * 2).Item1);
            _grounds.Add(ground, proxy);
            world.DynamicTree.AddProxy(proxy, active: false);
        }
    }

    public void Remove(GroundCollider ground)
    {
        if (_grounds.Remove(ground, out var proxy))
        {
            // The proxy is not a shape of its body, so removing the body would leave it in the
            // tree.
            world.DynamicTree.RemoveProxy(proxy);
            world.Remove(proxy.Body);
        }
    }

    public void Ignore(Collider first, Collider second)
    {
        // Stored both ways round, because the tree may present a pair in either order.
        _ignored.Add((first, second));
        _ignored.Add((second, first));
    }

    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if ((proxyA as GroundProxy ?? proxyB as GroundProxy) is { } ground)
        {
            // Ground contacts are made only for bodies that are awake and free to move.
            if ((proxyA == ground ? proxyB : proxyA) is RigidBodyShape shape && shape.RigidBody is { MotionType: MotionType.Dynamic, IsActive: true })
            {
                TouchGround(ground, shape);
            }

            // The contacts are registered by now, so the simulation must not treat the pair as two
            // ordinary shapes.
            return false;
        }

        // Only a pair with a known collider on both sides can be refused; whatever lacks one
        // passes.
        return _ignored.Count == 0 || proxyA is not RigidBodyShape first || proxyB is not RigidBodyShape second
            || ColliderOf(first) is not { } one || ColliderOf(second) is not { } other || !_ignored.Contains((one, other));
    }

    /// <summary>A throw can be so fast that a body is below the ground before any contact was found.</summary>
    public void LiftOntoGround(RigidBody body)
    {
        var position = body.Position;
        foreach (var ground in _grounds.Values)
        {
            var heights = ground.Heights;
            // Tests the body's position, not its lowest point, so a body that merely dips into the
            // surface is left to the contacts.
            if (heights.Contains(position.X, position.Z) && position.Y < heights.HeightAt(position.X, position.Z))
            {
                var lowest = body.Shapes.Count == 0 ? position.Y : body.Shapes.Min(shape => shape.WorldBoundingBox.Min.Y);
                // Puts the lowest point on the surface. With ground at 2, the body at 1 and its
                // lowest point at 0.5, the new height is 2 + 1 - 0.5 = 2.5.
                body.Position = new JVector(position.X, heights.HeightAt(position.X, position.Z) + position.Y - lowest, position.Z);
                body.Velocity = new JVector(body.Velocity.X, MathF.Max(0, body.Velocity.Y), body.Velocity.Z);
            }
        }
    }

    private static Collider? ColliderOf(RigidBodyShape shape) => shape.RigidBody.Tag switch
    {
        LooseBody loose => loose.Get<Collider>(),
        var tag => tag as Collider,
    };

    /// <summary>
    /// Origin has two dimensions; its Y is the world's Z.
    /// </summary>
    private static JVector PointAt(HeightField heights, int column, int row) => new(
        heights.Origin.X + (column * heights.CellSize), heights[column, row], heights.Origin.Y + (row * heights.CellSize));

    private void TouchGround(GroundProxy ground, RigidBodyShape shape)
    {
        var heights = ground.Heights;
        var box = shape.WorldBoundingBox;
        // Finds the cells under the box. With the origin at 0 and cells of 2, a box from X = 3 to
        // 5 covers columns 1 and 2. The last cell is Columns - 2, as each cell also reads the next
        // column, and rows work the same way. A box beyond the far edge gives a first index above
        // the last, so nothing is tested.
        var firstColumn = Math.Max(0, (int)((box.Min.X - heights.Origin.X) / heights.CellSize));
        var firstRow = Math.Max(0, (int)((box.Min.Z - heights.Origin.Y) / heights.CellSize));
        var lastColumn = Math.Min(heights.Columns - 2, (int)((box.Max.X - heights.Origin.X) / heights.CellSize));
        var lastRow = Math.Min(heights.Rows - 2, (int)((box.Max.Z - heights.Origin.Y) / heights.CellSize));
        for (var row = firstRow; row <= lastRow; row++)
        {
            for (var column = firstColumn; column <= lastColumn; column++)
            {
                var (near, far) = (PointAt(heights, column, row + 1), PointAt(heights, column + 1, row));
                // The same triangle gets the same id in each step, which lets the simulation
                // recognise a lasting contact. With 5 columns, row 2 and column 3 give FirstId +
                // 26 and FirstId + 27.
                var id = ground.FirstId + (ulong)(2 * ((row * heights.Columns) + column));
                Touch(ground.Body, new Triangle(PointAt(heights, column, row), near, far), id, shape);
                // The corners are ordered so that both normals point up; swapping two of them
                // would push bodies down.
                Touch(ground.Body, new Triangle(PointAt(heights, column + 1, row + 1), far, near), id + 1, shape);
            }
        }
    }

    private void Touch(RigidBody ground, Triangle triangle, ulong id, RigidBodyShape shape)
    {
        var body = shape.RigidBody;
        var box = shape.WorldBoundingBox;
        // The cheap height test spares the costly one for triangles that lie wholly below the box.
        // The corners are in world coordinates, so the body's own pose serves as its pose relative
        // to the triangle.
        if (box.Min.Y > triangle.Highest
            || !NarrowPhase.MprEpa(
                triangle, shape, body.Orientation, body.Position, out var onGround, out var onBody, out _, out var depth)
            || depth < 0)
        {
            return;
        }

        world.RegisterContact(id, shape.ShapeId, ground, body, onGround, onBody, triangle.Normal);
    }

    private readonly record struct Triangle(JVector A, JVector B, JVector C) : ISupportMappable
    {
        public float Highest => MathF.Max(A.Y, MathF.Max(B.Y, C.Y));

        public JVector Normal => JVector.Normalize(JVector.Cross(B - A, C - A));

        public void SupportMap(in JVector direction, out JVector result)
        {
            var (a, b, c) = (JVector.Dot(A, direction), JVector.Dot(B, direction), JVector.Dot(C, direction));
            // Returns the corner farthest along the direction: products of 1, 3 and 2 give B. On a
            // tie either corner will do.
            result = a > b ? (a > c ? A : C) : (b > c ? B : C);
        }

        public void GetCenter(out JVector point) => point = (1f / 3) * (A + B + C);
    }

    /// <summary>The whole ground as one entry of the simulation's tree.</summary>
    private sealed class GroundProxy(HeightField heights, RigidBody body, ulong firstId) : IDynamicTreeProxy
    {
        public HeightField Heights => heights;

        public RigidBody Body => body;

        public ulong FirstId => firstId;

        public int SetIndex { get; set; } = -1;

        public int NodePtr { get; set; }

        public JVector Velocity => JVector.Zero;

        /// <summary>
        /// Computed once, so new heights need a new proxy. The extra unit above and below gives
        /// even level ground a box with some height.
        /// </summary>
        public JBoundingBox WorldBoundingBox { get; } = new(
            new JVector(heights.Origin.X, heights.Lowest - 1, heights.Origin.Y),
            new JVector(heights.End.X, heights.Highest + 1, heights.End.Y));
    }
}
