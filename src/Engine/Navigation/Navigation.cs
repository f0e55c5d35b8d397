using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Where one can walk in the loaded scenes, and how to get there. The mesh comes from the grounds and floors by itself,
/// when it is first needed; solid colliders that never move, and <see cref="NavigationObstacle"/>s, are cut out of it
/// for as long as they stand.
/// </summary>
public static class Navigation
{
    public const string WalkableArea = "Walkable";

    private const int MostAreas = 30;

    private static readonly HashSet<GroundCollider> Grounds = [];
    private static readonly HashSet<BoxCollider> Floors = [];
    private static readonly HashSet<NavigationZone> Zones = [];
    private static readonly Dictionary<Component, Footprint> Obstacles = [];
    private static readonly List<NavigationObstacle> StaleObstacles = [];
    private static readonly List<string> Areas = [WalkableArea];
    private static readonly List<Vector3> Scratch = [];
    private static NavigationMesh? _mesh;
    private static PathSearch? _search;
    private static bool _isBuilt;

    static Navigation() => RunStatics.Register(Clear);

    /// <summary>Every area there is.</summary>
    public static int AllAreas => ~0;

    /// <summary>The mesh as it is now; null while there is nothing to walk on.</summary>
    internal static NavigationMesh? Mesh
    {
        get
        {
            Refresh();
            return _mesh;
        }
    }

    /// <summary>A mask of areas by name, for all questions here.</summary>
    public static int AreaMask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            mask |= 1 << NumberOf(name);
        }

        return mask;
    }

    /// <summary>The nearest point within a distance where somebody of this radius can stand.</summary>
    public static bool TryFindNearest(Vector3 point, float within, out Vector3 nearest, int? areas = null, float radius = 0)
    {
        nearest = point;
        return Mesh?.TryFindNearest(point, within, NavigationMesh.SizeFor(radius), areas ?? AllAreas, out nearest) == true;
    }

    /// <summary>Fills <paramref name="corners"/> with the way for somebody of this radius, both ends included.</summary>
    public static PathKind FindPath(Vector3 from, Vector3 to, List<Vector3> corners, int? areas = null, float radius = 0)
    {
        corners.Clear();
        return Mesh is null
            ? PathKind.None
            : _search!.Find(from, to, NavigationMesh.SizeFor(radius), areas ?? AllAreas, corners);
    }

    /// <summary>True when a way leads all the way there.</summary>
    public static bool CanReach(Vector3 from, Vector3 to, int? areas = null, float radius = 0) =>
        FindPath(from, to, Scratch, areas, radius) == PathKind.Complete;

    /// <summary>Takes note of a collider that is new or has changed.</summary>
    internal static void Place(Collider collider)
    {
        if (collider is GroundCollider ground)
        {
            Grounds.Add(ground);
            _isBuilt = false;
            return;
        }

        var isStanding = !collider.IsTrigger && !collider.Moves;
        if (collider is BoxCollider box && ((box.IsFloor && isStanding) || Floors.Contains(box)))
        {
            Remove(collider);
            _isBuilt = false;
            if (box.IsFloor && isStanding)
            {
                Floors.Add(box);
                return;
            }
        }

        if (isStanding && Layers.Contains(Physics.MaskOfAll, collider.SceneObject.Layer))
        {
            PutObstacle(collider, collider.Shape);
        }
        else
        {
            RemoveObstacle(collider);
        }
    }

    internal static void Remove(Collider collider)
    {
        if ((collider is GroundCollider ground && Grounds.Remove(ground)) || (collider is BoxCollider floor && Floors.Remove(floor)))
        {
            _isBuilt = false;
        }

        RemoveObstacle(collider);
    }

    internal static void AddStale(NavigationObstacle obstacle) => StaleObstacles.Add(obstacle);

    internal static void Remove(NavigationObstacle obstacle)
    {
        obstacle.IsStale = false;
        RemoveObstacle(obstacle);
    }

    internal static void PutZone(NavigationZone zone)
    {
        Zones.Add(zone);
        _isBuilt = false;
    }

    internal static void RemoveZone(NavigationZone zone)
    {
        Zones.Remove(zone);
        _isBuilt = false;
    }

    internal static int NumberOf(string area)
    {
        var number = Areas.IndexOf(area);
        if (number >= 0)
        {
            return number;
        }

        if (Areas.Count == MostAreas)
        {
            throw new InvalidOperationException($"There are already {MostAreas} navigation areas, \"{area}\" is too many.");
        }

        Areas.Add(area);
        return Areas.Count - 1;
    }

    /// <summary>The true height of what the cells only know roughly.</summary>
    internal static float HeightAt(WalkSpot spot, float x, float z)
    {
        // So near to the floor of the cells the ground itself must be meant, not a deck above it.
        const float Rough = 0.2f;
        var height = NavigationMesh.HeightAt(spot.Floor!, x, z);
        foreach (var ground in Grounds)
        {
            if (ground.Ground is { } heights && heights.Contains(x, z) && heights.HeightAt(x, z) is var exact
                && MathF.Abs(exact - height) < Rough)
            {
                return exact;
            }
        }

        return height;
    }

    private static void PutObstacle(Component owner, in ColliderShape shape)
    {
        if (shape.IsNothing)
        {
            RemoveObstacle(owner);
            return;
        }

        var footprint = Footprint.Of(shape);
        Obstacles[owner] = footprint;
        if (_isBuilt)
        {
            _mesh?.PutObstacle(owner, footprint);
        }
    }

    private static void RemoveObstacle(Component owner)
    {
        if (Obstacles.Remove(owner) && _isBuilt)
        {
            _mesh?.RemoveObstacle(owner);
        }
    }

    private static void Refresh()
    {
        Physics.Colliders.Refresh();
        foreach (var obstacle in StaleObstacles)
        {
            if (obstacle.IsStale)
            {
                obstacle.IsStale = false;
                PutObstacle(obstacle, obstacle.Shape);
            }
        }

        StaleObstacles.Clear();
        if (!_isBuilt)
        {
            Build();
        }

        _mesh?.Commit();
    }

    private static void Build()
    {
        _isBuilt = true;
        var grounds = Grounds.Where(ground => ground.Ground is not null)
            .OrderBy(ground => ground.Number)
            .Select(ground => new WalkGround(ground.Ground!, ground.LowestWalkable)).ToArray();
        var floors = Floors.OrderBy(floor => floor.Number).Select(floor => floor.Shape).ToArray();
        if (grounds.Length + floors.Length == 0)
        {
            _mesh = null;
            return;
        }

        var version = _mesh?.Version ?? 0;
        _mesh = new MeshBuilder(grounds, floors, [.. Zones.Select(zone => zone.Shape)]).Build();
        _mesh.ContinueFrom(version);
        _search = new PathSearch(_mesh);
        foreach (var (owner, footprint) in Obstacles)
        {
            _mesh.PutObstacle(owner, footprint);
        }
    }

    private static void Clear()
    {
        Grounds.Clear();
        Floors.Clear();
        Zones.Clear();
        Obstacles.Clear();
        StaleObstacles.Clear();
        Areas.RemoveRange(1, Areas.Count - 1);
        (_mesh, _search, _isBuilt) = (null, null, false);
    }
}
