namespace Bramblemane.Game;

/// <summary>
/// Below a spawner: strews positions over the dry ground around it that can be walked to, so that authors need not place each.
/// Every position has a row of spots of its own, drawn from the object's name, and takes the first that is free. So they are
/// the same at every load, and a change of the land moves only those that it gets in the way of.
/// </summary>
public sealed class SpawnScatter : Component, IChecksContent
{
    private const int Attempts = 150;

    /// <summary>After this many spots in vain it looks twice as far.</summary>
    private const float AttemptsToDouble = 50;

    private const float ApartFromOthers = 2;
    private const float ApartFromArrivals = 4;

    /// <summary>A named place of the landscape; the object's own position then counts from there.</summary>
    [Authored]
    private string _place = "";

    [Authored]
    private int _count = 1;

    [Authored]
    private float _radius = 8;

    /// <summary>The least distance between two of its positions.</summary>
    [Authored]
    private float _apart = 3;

    /// <summary>The radius of free ground that each position needs.</summary>
    [Authored]
    private float _room = 0.6f;

    /// <summary>For what would stand in the way on a trodden path.</summary>
    [Authored]
    private bool _keepsOffWays = false;

    private SpawnPosition[] _positions = [];

    public bool IsScattered { get; private set; }

    /// <summary>Why some positions had to stay in the middle; null when all found a spot.</summary>
    public string? Trouble { get; private set; }

    /// <summary>All at once and in the order of the scene, before anything that is spawned can get in their way.</summary>
    public static void ScatterAll()
    {
        var scatters = SceneLoader.FindAll<SpawnScatter>().Where(scatter => !scatter.IsScattered).ToArray();
        var waiting = scatters.SelectMany(scatter => scatter._positions);
        var taken = SceneLoader.FindAll<SpawnPosition>().Except(waiting).Select(position => position.Transform.Position).ToList();
        var arrivals = SceneLoader.FindAll<WorldPoint>().Select(arrival => arrival.Transform.Position).ToList();
        foreach (var scatter in scatters)
        {
            scatter.Scatter(taken, arrivals);
        }
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (SceneObject.GetInParents<SpawnerBase>() is null)
        {
            report("count", "there is no spawner above it to fill its positions");
        }
    }

    /// <summary>They stand in the middle until the scene is complete enough to say where one can walk.</summary>
    internal void CreatePositions() =>
        _positions = [.. Enumerable.Range(1, _count).Select(number => SceneObject.Create($"position {number}", Transform).Add<SpawnPosition>())];

    protected override void OnStart()
    {
        if (!IsScattered)
        {
            ScatterAll();
        }
    }

    private static bool IsClearOf(List<Vector3> others, Vector3 spot, float distance) =>
        others.TrueForAll(other => Vector3.DistanceSquared(other, spot) >= distance * distance);

    private static bool IsDryFloor(Terrain terrain, Vector3 place)
    {
        const float Tolerance = 0.05f;
        var ground = place with { Y = terrain.HeightAt(place.X, place.Z) };
        return terrain.Area.Contains(new Vector2(place.X, place.Z))
            && terrain.WaterAt(place.X, place.Z) is null
            && Navigation.TryFindNearest(ground, within: 0.5f, out var nearest)
            && ((nearest - ground) with { Y = 0 }).Length() < Tolerance;
    }

    private void Scatter(List<Vector3> taken, List<Vector3> arrivals)
    {
        IsScattered = true;
        Place? place = null;
        if (Terrain.Current is not { } terrain || (_place.Length > 0 && !terrain.Landscape!.Places.TryGetValue(_place, out place)))
        {
            Trouble = $"there is no land with a place named \"{_place}\"";
            return;
        }

        Transform.Position += new Vector3(place?.At.X ?? 0, 0, place?.At.Y ?? 0);
        var seed = SceneObject.Path.Aggregate(0, (hash, letter) => unchecked((hash * 31) + letter));
        var own = new List<Vector3>();
        foreach (var (index, position) in _positions.Index())
        {
            // The way from a neighbour is found much sooner than that from the edge of the area.
            var starts = own.Count > 0 ? own[^1..] : arrivals;
            var spots = SpotsOf(terrain, seed, index)
                .Where(spot => IsClearOf(own, spot, _apart) && IsClearOf(taken, spot, ApartFromOthers) && IsClearOf(arrivals, spot, ApartFromArrivals))
                .Where(spot => HasRoom(terrain, spot) && (starts.Count == 0 || starts.Exists(start => Navigation.CanReach(start, spot))));
            if (spots.Take(1).ToArray() is [var found])
            {
                position.Transform.SetPose(found, Turn.Yaw(Noise.At(seed, index, -1) * 360));
                own.Add(found);
            }
        }

        taken.AddRange(own);
        Trouble = own.Count < _count ? $"finds free ground that can be reached for only {own.Count} of its {_count} positions" : null;
    }

    private IEnumerable<Vector3> SpotsOf(Terrain terrain, int seed, int index)
    {
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var reach = _radius * MathF.Sqrt(Noise.At(seed, index, attempt * 2)) * (1 + (attempt / AttemptsToDouble));
            var (east, north) = MathF.SinCos(Noise.At(seed, index, (attempt * 2) + 1) * MathF.Tau);
            var spot = Transform.Position + (new Vector3(east, 0, north) * reach);
            yield return spot with { Y = terrain.HeightAt(spot.X, spot.Z) };
        }
    }

    private bool HasRoom(Terrain terrain, Vector3 spot)
    {
        Vector3[] around = [Vector3.Zero, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];
        return around.Select(side => spot + (side * _room))
            .All(place => IsDryFloor(terrain, place) && !(_keepsOffWays && terrain.SoilAt(place.X, place.Z) == Soil.Dirt));
    }
}
