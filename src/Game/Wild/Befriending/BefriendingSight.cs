namespace Bramblemane.Game;

/// <summary>Rates how well a befriending can be watched from a place: the animal, the sign of how it feels, and the player.</summary>
internal sealed class BefriendingSight
{
    /// <summary>From here on the animal and its sign are seen whole.</summary>
    public const float Good = 3;

    /// <summary>
    /// Better still than <see cref="Good"/>: the player is in view as well, which matters less, since players know where
    /// they are. Only the own horse must never hide them, because it fills the picture.
    /// </summary>
    public const float Best = Good + 0.5f;

    private const float Reach = 22;

    /// <summary>From the middle of a horse to its chest, and to its croup.</summary>
    private const float HalfLength = 0.9f;

    private readonly Surroundings _surroundings;
    private readonly Vector3[] _ownHorse;
    private readonly Vector3[] _animal;
    private readonly Vector3 _player;

    public BefriendingSight(IBefriendable animal, Vector3 player)
    {
        var (feet, sign) = (animal.Transform.Position, animal.SceneObject.Require<HorseOSD>().SignPosition);
        _surroundings = new Surroundings(feet, Reach, Layers.All);
        _ownHorse = GameLevel.Instance?.ActiveHorse.OrNone()?.Transform is { } horse
            ? [horse.ToWorld(new Vector3(0, 0, HalfLength)), horse.Position, horse.ToWorld(new Vector3(0, 0, -HalfLength))]
            : [];

        // The sign hangs above the head, so its height tells how large the animal is.
        var (middle, along) = (Vector3.Lerp(feet, sign, 0.3f) with { X = feet.X, Z = feet.Z }, animal.Transform.Forward * (0.25f * (sign.Y - feet.Y)));
        _animal = [sign, middle + along, middle - along];
        _player = player + new Vector3(0, 1.2f, 0);
    }

    /// <param name="middle">The middle of the picture.</param>
    public float RateFrom(Vector3 place, Vector3 middle)
    {
        const float AboveGround = 0.7f;
        place = Terrain.KeepAbove(place, AboveGround);
        var player = IsBehindOwnHorse(_player, place) ? Good - Best : IsInPicture(_player, place, middle) && IsSeen(_player, place) ? Best - Good : 0;
        return _animal.Count(point => IsSeen(point, place)) + player;
    }

    private static bool IsInPicture(Vector3 point, Vector3 place, Vector3 middle)
    {
        const float Cosine = 0.87f;
        return Vector3.Dot((point - place).NormalizedOrZero(), (middle - place).NormalizedOrZero()) > Cosine;
    }

    /// <summary>Leaves beside the line of sight fill the picture, too, when they are near the camera.</summary>
    private bool IsSeen(Vector3 point, Vector3 place)
    {
        const float HalfWidth = 0.35f;
        var aside = Vector3.Transform(new Vector3(HalfWidth, 0, 0), Turn.Yaw(Turn.YawOf(point - place)));
        return !IsBehindOwnHorse(point, place)
            && _surroundings.FreeShare(point, place) == 1
            && _surroundings.FreeShare(point, place - aside) == 1
            && _surroundings.FreeShare(point, place + aside) == 1;
    }

    /// <summary>The player may just have got off it.</summary>
    private bool IsBehindOwnHorse(Vector3 point, Vector3 place)
    {
        const float InTheWay = 0.65f;
        var way = (point - place).Flattened();
        return Array.Exists(_ownHorse, part =>
        {
            var toPart = (part - place).Flattened();
            var along = MathF.Max(0, Vector3.Dot(toPart, way) / MathF.Max(way.LengthSquared(), 0.01f));
            return along < 1 && (toPart - (way * along)).Length() < InTheWay;
        });
    }
}
