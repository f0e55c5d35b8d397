namespace Bramblemane.Game;

/// <summary>
/// Places a cut-scene of the player and an animal in the world, where the two have met. Its figures stand along its z
/// axis, the animal behind its middle, and its camera looks from the side of x. The real player and animal are hidden
/// meanwhile.
/// </summary>
public sealed class AnimalStage : Component
{
    private const string SceneLayer = "AdditiveScene";
    private const int Headings = 16;
    private const float Sidestep = 4;

    private readonly List<Renderer> _hidden = [];

    /// <summary>Where the animal and the player stand and where the camera is, in this object's own space.</summary>
    [Authored]
    private Vector3 _animalPlace = new(0, 0, 1.4f);

    [Authored]
    private Vector3 _playerPlace = new(0, 0, -0.5f);

    [Authored]
    private Vector3 _cameraPlace = new(4, 1.4f, 0);

    /// <summary>Names of the layers whose things would hide the figures.</summary>
    [Authored]
    private string[] _obstacleLayers = [];

    /// <summary>Shows a figure of the scene, also while the game's time stands still.</summary>
    public static void Cast(SceneObject figure)
    {
        figure.SetLayerOfAll(Layers.Number(SceneLayer));
        foreach (var animator in figure.GetAllInChildren<Animator>(inactiveToo: true))
        {
            animator.IsUnscaled = true;
        }
    }

    /// <summary>Without an animal it stands where the player does.</summary>
    public void Raise(SceneObject? animal)
    {
        var level = GameLevel.Instance!;
        var met = (animal ?? level.Player!.SceneObject).Transform.Position;
        var plants = Terrain.Current?.Obstacles.Where(plant => Vector3.Distance(plant.Foot, met) < 3 * _cameraPlace.Length()).ToArray() ?? [];
        var surroundings = new Surroundings(met, Sidestep + _cameraPlace.Length(), Layers.All);
        var (middle, turn) = SpotsAround(met)
            .SelectMany(_ => Turns(Headings), (spot, heading) => (spot, heading))
            .MinBy(pose => Drawbacks(pose.spot, pose.heading, plants, surroundings) + (Vector3.Distance(pose.spot, met) / Sidestep));
        Transform.SetPose(middle, turn);

        Hide(animal);
        Hide(animal?.Get<AnimalBaitController>()?.TreatThrower.OrNone()?.SceneObject);
        Hide(level.Player.OrNone()?.SceneObject);
        Hide(level.ActiveHorse.OrNone()?.SceneObject);
        Hide(level.ActiveCompanion.OrNone()?.SceneObject);
        Hide(level.Get<SidekickManager>()?.SidekickController.OrNone()?.SceneObject);
    }

    protected override void OnDestroy() => _hidden.ForEach(renderer => renderer.OrNone()?.Enabled = true);

    private static IEnumerable<Quaternion> Turns(int count) => Enumerable.Range(0, count).Select(index => Turn.Yaw(360f * index / count));

    /// <summary>The place itself, and some steps aside for when it is hemmed in.</summary>
    private static IEnumerable<Vector3> SpotsAround(Vector3 place)
    {
        yield return place;
        foreach (var turn in Turns(6))
        {
            if (Navigation.TryFindNearest(place + Vector3.Transform(new Vector3(0, 0, Sidestep), turn), 1, out var spot))
            {
                yield return spot;
            }
        }
    }

    /// <summary>From a point to the line between two others, as seen from above.</summary>
    private static float DistanceOnGround(Vector3 point, Vector3 from, Vector3 to)
    {
        var (way, offset) = ((to - from).Flattened(), (point - from).Flattened());
        return Vector3.Distance(offset, way * Math.Clamp(Vector3.Dot(offset, way) / way.LengthSquared(), 0, 1));
    }

    /// <summary>
    /// How unsuitable a place is: the animal reaches the hand only on level ground, and both are seen best in the sun
    /// with nothing in between.
    /// </summary>
    private float Drawbacks(Vector3 middle, Quaternion turn, (Vector3 Foot, float Radius)[] plants, Surroundings surroundings)
    {
        const float Unusable = 10;
        const float PerMetreOfSlope = 6;
        const float AgainstTheSun = 3;
        const float Room = 0.4f;
        const float LeavesPerTrunk = 3.5f;
        const float CameraAboveGround = 0.7f;
        var (animal, player, camera) = (Place(_animalPlace), Place(_playerPlace), Place(_cameraPlace));
        var slope = Math.Abs(Rise(animal)) + Math.Abs(Rise(player)) + Math.Max(0, Rise(camera) / 2);
        var shade = -Vector3.Dot(VectorUtils.FlatDirection(middle, camera), Daylight.Current.Sun);
        var faults = new[] { animal, player }.Count(feet =>
            !Navigation.TryFindNearest(feet, Room, out _)
            || Physics.CastBetween(feet + Vector3.UnitY, camera, out _, Layers.Mask(_obstacleLayers))
            || plants.Any(plant => DistanceOnGround(plant.Foot, feet, camera) < plant.Radius * LeavesPerTrunk)
            || surroundings.FreeShare(feet + Vector3.UnitY, camera) < 1
            || Rise(camera) > _cameraPlace.Y - CameraAboveGround);
        return (faults * Unusable) + (slope * PerMetreOfSlope) + (shade * AgainstTheSun);

        Vector3 Place(Vector3 onStage) => middle + Vector3.Transform(onStage, turn);

        float Rise(Vector3 place) => Terrain.Current is { } land ? land.HeightAt(place.X, place.Z) - land.HeightAt(middle.X, middle.Z) : 0;
    }

    private void Hide(SceneObject? original)
    {
        foreach (var renderer in original?.GetAllInChildren<Renderer>(inactiveToo: true).Where(renderer => renderer.Enabled) ?? [])
        {
            renderer.Enabled = false;
            _hidden.Add(renderer);
        }
    }
}
