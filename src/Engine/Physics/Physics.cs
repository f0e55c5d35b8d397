using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Questions about the colliders of all loaded scenes. Answers always match where things stand at the moment of asking.
/// A mask chooses layers; without one, everything answers but the layer "Ignore Raycast".
/// </summary>
public static class Physics
{
    private static int? _maskOfAll;
    private static bool _isInLoop;

    static Physics() => RunStatics.Register(Clear);

    /// <summary>What loose things fall by.</summary>
    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    internal static ColliderTable Colliders { get; private set; } = new(Place);

    internal static TriggerWatch Triggers { get; private set; } = new();

    /// <summary>All layers but the one whose things are only there to be looked at.</summary>
    internal static int MaskOfAll => _maskOfAll ??= ~(Layers.Find("Ignore Raycast") is { } ignored ? 1 << ignored : 0);

    /// <summary>The first thing that a ray meets. It ignores what it begins inside of.</summary>
    public static bool Cast(Ray ray, out RayHit hit, float distance = float.PositiveInfinity, int? mask = null, bool triggersToo = false)
    {
        Colliders.Refresh();
        hit = default;
        var direction = Vector3.Normalize(ray.Direction);
        var layers = mask ?? MaskOfAll;
        foreach (var slot in Colliders.Find(ray.Origin, direction, distance))
        {
            var collider = Colliders[slot];
            if (Answers(collider, layers, triggersToo)
                && collider.Cast(Colliders.ShapeOf(slot), ray.Origin, direction, distance, out var reached, out var normal))
            {
                distance = reached;
                hit = new RayHit(collider, ray.Origin + (direction * reached), normal, reached);
            }
        }

        return hit.Collider is not null;
    }

    /// <summary>The first thing that stands between two points.</summary>
    public static bool CastBetween(Vector3 from, Vector3 to, out RayHit hit, int? mask = null, bool triggersToo = false) =>
        Cast(Ray.Between(from, to), out hit, Vector3.Distance(from, to), mask, triggersToo);

    /// <summary>Everything that a ray meets, nearest first, as far as <paramref name="hits"/> has room; answers how many.</summary>
    public static int CastAll(
        Ray ray, Span<RayHit> hits, float distance = float.PositiveInfinity, int? mask = null, bool triggersToo = false)
    {
        Colliders.Refresh();
        var direction = Vector3.Normalize(ray.Direction);
        var layers = mask ?? MaskOfAll;
        var count = 0;
        foreach (var slot in Colliders.Find(ray.Origin, direction, distance))
        {
            var collider = Colliders[slot];
            if (!Answers(collider, layers, triggersToo)
                || !collider.Cast(Colliders.ShapeOf(slot), ray.Origin, direction, distance, out var reached, out var normal))
            {
                continue;
            }

            var place = count;
            while (place > 0 && hits[place - 1].Distance > reached)
            {
                place--;
            }

            if (place < hits.Length)
            {
                count = Math.Min(count + 1, hits.Length);
                hits[place..(count - 1)].CopyTo(hits[(place + 1)..count]);
                hits[place] = new RayHit(collider, ray.Origin + (direction * reached), normal, reached);
            }
        }

        return count;
    }

    /// <summary>
    /// All colliders that reach into a sphere, those with the nearest middle first, as far as <paramref name="found"/>
    /// has room; answers how many.
    /// </summary>
    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> found, int? mask = null, bool triggersToo = false) =>
        Overlap(ColliderShape.Sphere(center, radius), found, mask, triggersToo);

    /// <summary>As <see cref="OverlapSphere"/>, for a box of these half edges.</summary>
    public static int OverlapBox(
        Vector3 center, Vector3 halfSize, Quaternion rotation, Span<Collider> found, int? mask = null, bool triggersToo = false) =>
        Overlap(ColliderShape.Box(center, halfSize, rotation), found, mask, triggersToo);

    /// <summary>Lets two solid colliders pass through each other from now on, as a fruit and the tree that drops it.</summary>
    public static void Ignore(Collider first, Collider second) => Bodies.Ignore(first, second);

    /// <summary>A run without colliders and loose bodies spends no time here.</summary>
    internal static void JoinLoop()
    {
        if (!_isInLoop)
        {
            _isInLoop = true;
            StepLoop.AddSystem(StepPhase.Physics, Step);
        }
    }

    internal static void Add(Collider collider)
    {
        JoinLoop();
        Colliders.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        Colliders.Remove(collider);
        Navigation.Remove(collider);
        Bodies.Remove(collider);
    }

    private static void Place(Collider collider)
    {
        Navigation.Place(collider);
        Bodies.Place(collider);
    }

    private static void Step()
    {
        Colliders.Refresh();
        Bodies.Step();
        Colliders.Refresh();
        Triggers.Step(Colliders);
    }

    private static int Overlap(in ColliderShape shape, Span<Collider> found, int? mask, bool triggersToo)
    {
        Colliders.Refresh();
        var layers = mask ?? MaskOfAll;
        Span<float> distances = stackalloc float[Math.Min(found.Length, 256)];
        var count = 0;
        foreach (var slot in Colliders.Find(shape.Bounds))
        {
            var collider = Colliders[slot];
            ref readonly var other = ref Colliders.ShapeOf(slot);
            if (!Answers(collider, layers, triggersToo) || !ShapeTests.Overlap(shape, other))
            {
                continue;
            }

            var distance = Vector3.DistanceSquared(shape.Center, other.Center);
            var place = count;
            while (place > 0 && distances[place - 1] > distance)
            {
                place--;
            }

            if (place < distances.Length)
            {
                count = Math.Min(count + 1, distances.Length);
                distances[place..(count - 1)].CopyTo(distances[(place + 1)..count]);
                found[place..(count - 1)].CopyTo(found[(place + 1)..count]);
                distances[place] = distance;
                found[place] = collider;
            }
        }

        return count;
    }

    private static bool Answers(Collider collider, int layers, bool triggersToo) =>
        Layers.Contains(layers, collider.SceneObject.Layer) && (triggersToo || !collider.IsTrigger);

    private static void Clear()
    {
        Colliders = new ColliderTable(Place);
        Triggers = new TriggerWatch();
        Gravity = new Vector3(0, -9.81f, 0);
        _maskOfAll = null;
        _isInLoop = false;
    }
}
