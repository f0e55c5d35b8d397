/*
 * Keeps a Jitter2 world in step with the game's loose bodies and colliders. The world is made on
 * demand by Begin; until then Place leaves colliders alone, and Begin then places the registered
 * ones in one go. A step runs in a fixed order: outside changes go into the bodies, moved
 * colliders get a velocity, the world is simulated, results go back to each LooseBody, and only
 * then do listeners hear of the touches gathered meanwhile. The static collections describe what
 * is in that one world, so Clear empties them together with it.
 */
using System.Numerics;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Bramblemane.Engine;

/// <summary>
/// Moves loose bodies among all solid colliders. The simulation's world is made when the first body is let loose,
/// and rests while none is.
/// </summary>
internal static class Bodies
{
    /// <summary>
    /// A key here means that its body exists in _world, which is why code that finds an entry may
    /// use _world without a null check.
    /// </summary>
    private static readonly Dictionary<LooseBody, RigidBody> Loose = [];
    private static readonly Dictionary<Collider, Solid> Solids = [];
    /// <summary>
    /// Solids on a body of their own whose collider changed place since the last step. Step turns
    /// the distance into a velocity, and EndMoves empties the set.
    /// </summary>
    private static readonly HashSet<Solid> Moving = [];
    private static readonly List<Touch> Touches = [];
    private static World? _world;
    private static BodyFilter? _filter;

    static Bodies() => RunStatics.Register(Clear);

    /// <summary>Adds a body that was let loose, and takes away one that is held.</summary>
    public static void Refresh(LooseBody loose)
    {
        if (loose.IsKinematic)
        {
            Remove(loose);
        }
        else if (!Loose.ContainsKey(loose))
        {
            Begin();
            // The entry must be in Loose before PlaceAll runs, because Place looks there for the
            // body that a collider's shape joins. Colliders that Begin has just given bodies of
            // their own are moved over by the same call.
            Loose.Add(loose, Create(loose));
            Push(loose);
            PlaceAll(loose);
        }
    }

    public static void Remove(LooseBody loose)
    {
        if (Loose.Remove(loose, out var body))
        {
            // The body leaves the world before PlaceAll, so Solid.Leave finds it invalid and does
            // not try to take shapes off it. With the entry gone from Loose as well, Place builds
            // each solid collider a body of its own.
            _world!.Remove(body);

            // What was part of the body is in the way of others again, where it came to rest.
            PlaceAll(loose);
        }
    }

    /// <summary>Hands over a velocity that was set from outside.</summary>
    public static void Push(LooseBody loose)
    {
        if (Loose.TryGetValue(loose, out var body))
        {
            body.Velocity = loose.Velocity.ToJitter();
            body.AngularVelocity = loose.AngularVelocity.ToJitter();
            // A sleeping body has to be woken, or Step would let it rest instead of passing on the
            // new velocity.
            body.SetActivationState(true);
        }
    }

    /// <summary>Takes note of a collider that is new or has changed.</summary>
    public static void Place(Collider collider)
    {
        if (_world is null)
        {
            return;
        }

        if (collider is GroundCollider ground)
        {
            _filter!.Put(ground);
            return;
        }

        var shape = collider.Shape;
        var owner = collider.SceneObject.GetInParents<LooseBody>();
        // Stays null for a collider without an owner and for one whose owner is held, so both end
        // up with a body of their own.
        var body = owner is null ? null : Loose.GetValueOrDefault(owner);
        var isSolid = !collider.IsTrigger && !shape.IsNothing && Layers.Contains(Physics.MaskOfAll, collider.SceneObject.Layer);
        // A mere change of place keeps the present body. A box whose centre goes from x = 1 to x =
        // 1.5 only waits in Moving, while one with a new HalfSize is rebuilt below. A shape on a
        // loose body needs nothing, as it travels with that body.
        if (Solids.TryGetValue(collider, out var present) && isSolid && present.CanStay(shape, body))
        {
            if (body is null)
            {
                present.Aim(shape);
                Moving.Add(present);
            }

            return;
        }

        // The old entry has to go first, since Add throws on a key that is present. A collider
        // that has become a trigger, or lost its shape, ends here without a replacement.
        Remove(collider);
        if (isSolid)
        {
            Solids.Add(collider, new Solid(_world, collider, shape, body, owner));
        }
    }

    public static void Remove(Collider collider)
    {
        if (collider is GroundCollider ground)
        {
            _filter?.Remove(ground);
        }

        if (Solids.Remove(collider, out var solid))
        {
            // Otherwise the next EndMoves would write to a body that has left the world.
            Moving.Remove(solid);
            solid.Leave(_world!);
        }
    }

    /// <summary>Lets two colliders pass through each other from now on.</summary>
    public static void Ignore(Collider first, Collider second)
    {
        // The ignored pairs are kept by the filter, which exists only along with the world, so
        // this makes the world even while no body is loose.
        Begin();
        _filter!.Ignore(first, second);

        // A pair that already touches would go on pushing until it parts.
        Solids.GetValueOrDefault(first)?.Body.ClearContactCache();
        Solids.GetValueOrDefault(second)?.Body.ClearContactCache();
    }

    public static void Step()
    {
        if (Loose.Count == 0)
        {
            // Moved colliders still take up their new places, so the resting world is up to date
            // when a body is next let loose.
            EndMoves();
            return;
        }

        foreach (var (loose, body) in Loose)
        {
            TakeUpPlace(loose, body);

            // A ball would roll over level ground for ever; a throw must fly as it was aimed.
            body.Damping = body.Contacts.Count > 0 ? (0.02f, 0.05f) : (0, 0);
        }

        foreach (var solid in Moving)
        {
            solid.BeginMove(Clock.Delta);
        }

        // The simulation is not made for longer steps than ours.
        var steps = Math.Max(1, (int)MathF.Round(Clock.Delta / Clock.StepSeconds));
        _world!.Gravity = Physics.Gravity.ToJitter();
        for (var step = 0; step < steps; step++)
        {
            // If StepSeconds is 0.02, a Delta of 0.04 gives two steps of 0.02. A Delta of 0.005
            // rounds to zero steps, which Math.Max raises to one.
            _world.Step(Clock.Delta / steps, multiThread: false);
        }

        EndMoves();
        foreach (var (loose, body) in Loose)
        {
            if (!body.IsActive)
            {
                loose.Rest();
            }
            else
            {
                // Lifting comes before Follow, so that the loose body receives the corrected
                // position and velocity.
                _filter!.LiftOntoGround(body);
                loose.Follow(body.Position.ToVector(), body.Orientation.ToQuaternion(), body.Velocity.ToVector(), body.AngularVelocity.ToVector());
            }
        }

        // Runs after the loop over Loose, because a listener may let a body loose or remove one,
        // which would change the dictionary while it is read.
        Report();
    }

    private static void EndMoves()
    {
        foreach (var solid in Moving)
        {
            solid.EndMove();
        }

        Moving.Clear();
    }

    private static void Begin()
    {
        if (_world is not null)
        {
            return;
        }

        Physics.JoinLoop();
        _world = new World();
        _filter = new BodyFilter(_world);
        // World and filter must both be set before the loop below: Place returns at once without a
        // world and hands ground colliders to the filter.
        _world.BroadPhaseFilter = _filter;
        foreach (var collider in Physics.Colliders.All)
        {
            Place(collider);
        }
    }

    private static RigidBody Create(LooseBody loose)
    {
        var body = _world!.CreateRigidBody();
        // Leads from a simulated body back to the game; Note and BodyFilter find the collider
        // through it.
        body.Tag = loose;
        body.EnableCcd = true;
        body.Friction = loose.Friction;
        body.Restitution = loose.Bounce;
        body.Position = loose.Transform.Position.ToJitter();
        body.Orientation = loose.Transform.Rotation.ToJitter();
        body.BeginCollide += arbiter => Note(loose, body, arbiter, hasBegun: true);
        body.EndCollide += arbiter => Note(loose, body, arbiter, hasBegun: false);
        return body;
    }

    private static void PlaceAll(LooseBody loose)
    {
        foreach (var collider in loose.SceneObject.GetAllInChildren<Collider>(inactiveToo: true))
        {
            // Inactive objects are searched too, so this test alone decides which of the colliders
            // found are placed.
            if (collider.Slot >= 0)
            {
                Place(collider);
            }
        }
    }

    private static void TakeUpPlace(LooseBody loose, RigidBody body)
    {
        var position = loose.Transform.Position.ToJitter();
        // The limit is a squared length, so it stands for a distance of 0.0001. Smaller
        // differences count as rounding; without the limit they could wake a resting body at each
        // step.
        if ((position - body.Position).LengthSquared() > 1e-8f)
        {
            body.Position = position;
            body.Orientation = loose.Transform.Rotation.ToJitter();
            body.SetActivationState(true);
        }
    }

    /// <summary>Contacts begin and end in the middle of the simulation; listeners hear of them when it is done.</summary>
    private static void Note(LooseBody loose, RigidBody body, Arbiter arbiter, bool hasBegun)
    {
        var isFirst = arbiter.Body1 == body;
        var self = loose.Get<Collider>();
        // A loose body is tagged with its LooseBody, any other with its collider, the ground
        // included.
        var other = (isFirst ? arbiter.Body2 : arbiter.Body1).Tag switch
        {
            LooseBody another => another.Get<Collider>(),
            var tag => tag as Collider,
        };
        if (self is null || other is null)
        {
            return;
        }

        ref var contact = ref arbiter.Handle.Data.Contact0;
        var point = (isFirst ? contact.RelativePosition1 : contact.RelativePosition2) + body.Position;
        var normal = contact.Normal.ToVector();
        // Turns the normal towards this body. With the body at height 1 and the point at 0.5, a
        // normal of (0, -1, 0) gives a dot product of -0.5 and is flipped to (0, 1, 0).
        var towardsBody = Vector3.Dot(normal, (body.Position - point).ToVector()) >= 0;
        Touches.Add(new Touch(hasBegun, self, other, point.ToVector(), towardsBody ? normal : -normal));
    }

    private static void Report()
    {
        // Listeners may let further bodies loose, but no contact begins before the next step.
        foreach (var touch in Touches)
        {
            Tell(touch);
            // Something that is not loose has no handlers of its own, so it is told here with the
            // sides swapped. A loose partner gets its own touch through the handlers from Create
            // and would otherwise hear twice. The first Tell may have destroyed the other, hence
            // the check.
            if (!touch.Other.IsDestroyed && touch.Other.SceneObject.GetInParents<LooseBody>() is null)
            {
                Tell(touch with { Self = touch.Other, Other = touch.Self, Normal = -touch.Normal });
            }
        }

        Touches.Clear();
    }

    private static void Tell(Touch touch)
    {
        // A listener told earlier in the same report may have destroyed either side.
        if (touch.Self.IsDestroyed || touch.Other.IsDestroyed)
        {
            return;
        }

        // Works on a copy, as a listener may add or remove components while it is called.
        foreach (var listener in touch.Self.SceneObject.GetAll<ICollisionListener>().ToArray())
        {
            if (touch.HasBegun)
            {
                Guard.Run(listener, () => listener.OnCollisionEnter(new Collision(touch.Other, touch.Point, touch.Normal)));
            }
            else
            {
                Guard.Run(listener, () => listener.OnCollisionExit(touch.Other));
            }
        }
    }

    private static void Clear()
    {
        Loose.Clear();
        Solids.Clear();
        Moving.Clear();
        Touches.Clear();
        _world?.Dispose();
        (_world, _filter) = (null, null);
    }

    /// <summary>
    /// Normal points towards Self, so swapping the sides also means negating it.
    /// </summary>
    private readonly record struct Touch(bool HasBegun, Collider Self, Collider Other, Vector3 Point, Vector3 Normal);

    /// <summary>A collider as the simulation knows it: on a body of its own, or part of a loose one.</summary>
    private sealed class Solid
    {
        private readonly RigidBodyShape _form;
        private readonly bool _hasOwnBody;
        /// <summary>
        /// For a solid with its own body, this is also the place it is heading for: Aim stores it,
        /// and BeginMove and EndMove read it.
        /// </summary>
        private ColliderShape _shape;

        public Solid(World world, Collider collider, in ColliderShape shape, RigidBody? loose, LooseBody? owner)
        {
            _shape = shape;
            _hasOwnBody = loose is null;
            _form = shape.Kind switch
            {
                ShapeKind.Box => new BoxShape((shape.HalfSize * 2).ToJitter()),
                ShapeKind.Capsule => new CapsuleShape(shape.Radius, shape.HalfLine * 2),
                _ => new SphereShape(shape.Radius),
            };
            if (loose is not null)
            {
                var toBody = Quaternion.Conjugate(owner!.Transform.Rotation);
                // The shape's place as seen from the owner. With the owner at (2, 0, 0) turned 90
                // degrees about Y, a centre at (2, 0, 1) becomes (-1, 0, 0).
                var offset = Vector3.Transform(shape.Center - owner.Transform.Position, toBody);
                var turn = shape.Kind == ShapeKind.Sphere ? Quaternion.Identity : Quaternion.Concatenate(shape.Rotation, toBody);
                // W near 1 or -1 both mean no turn, so a shape that sits squarely on its owner is
                // used without a wrapper.
                if (offset.LengthSquared() > 1e-8f || MathF.Abs(turn.W) < 0.99999f)
                {
                    _form = new TransformedShape(_form, offset.ToJitter(), JMatrix.CreateFromQuaternion(turn.ToJitter()));
                }

                Body = loose;
                Body.AddShape(_form);
                Body.SetActivationState(true);
                return;
            }

            Body = world.CreateRigidBody();
            Body.Tag = collider;
            Body.AddShape(_form, MassInertiaUpdateMode.Preserve);
            Body.MotionType = collider.Moves ? MotionType.Kinematic : MotionType.Static;
            EndMove();
        }

        public RigidBody Body { get; }

        /// <summary>True when the collider has at most changed its place.</summary>
        public bool CanStay(in ColliderShape shape, RigidBody? loose) =>
            (loose is null ? _hasOwnBody : Body == loose)
            && shape.Kind == _shape.Kind && shape.HalfSize == _shape.HalfSize
            && shape.Radius == _shape.Radius && shape.HalfLine == _shape.HalfLine;

        public void Aim(in ColliderShape shape) => _shape = shape;

        /// <summary>Only what has a velocity gives some of it to what it hits.</summary>
        public void BeginMove(float seconds)
        {
            const float Longest = 1;
            var way = _shape.Center.ToJitter() - Body.Position;
            // Moving 0.1 in 0.02 seconds gives a velocity of 5. A way of 1 or more counts as a
            // jump: the body is set down at its goal without speed and flings nothing aside.
            if (Body.MotionType == MotionType.Kinematic && way.LengthSquared() < Longest * Longest)
            {
                Body.Velocity = way * (1 / seconds);
            }
            else
            {
                EndMove();
            }
        }

        public void EndMove()
        {
            if (Body.MotionType == MotionType.Kinematic)
            {
                // Without this the body would drift on in the next step, although its collider has
                // stopped.
                Body.Velocity = default;
            }

            Body.Position = _shape.Center.ToJitter();
            Body.Orientation = _shape.Rotation.ToJitter();
        }

        public void Leave(World world)
        {
            if (_hasOwnBody)
            {
                world.Remove(Body);
            }
            else if (Body.IsValid)
            {
                Body.RemoveShape(_form, MassInertiaUpdateMode.Preserve);
            }
        }
    }
}
