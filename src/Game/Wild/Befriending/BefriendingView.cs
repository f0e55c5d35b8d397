namespace Bramblemane.Game;

/// <summary>
/// Looks past the player's shoulder at the animal that is being befriended, through a lens long enough to show its ears. Where
/// something would hide the animal or the sign of how it feels, it looks from elsewhere.
/// </summary>
public sealed class BefriendingView : Component
{
    private const float TowardsAnimal = 0.65f;

    /// <summary>As seen from the stand.</summary>
    private static readonly Vector3 Chest = new(0, 1.2f, 0);

    private IBefriendable? _animal;

    /// <summary>Chosen late in the step, when a rider has got off.</summary>
    private Viewpoint? _viewpoint;
    private Vector3 _offset;
    private int _nextToTry;

    /// <summary>Switched on for as long as the attempt lasts.</summary>
    [Authored]
    [Required]
    private VirtualCamera _camera = null!;

    /// <summary>What that camera follows: it is kept at the player's feet, turned to the animal.</summary>
    [Authored]
    [Required]
    private Transform _stand = null!;

    /// <summary>What it looks at: a point between the two.</summary>
    [Authored]
    [Required]
    private Transform _focus = null!;

    /// <summary>Lets a dark animal be read by night.</summary>
    [Authored]
    [Required]
    private SceneObject _lamp = null!;

    /// <summary>The camera's place as seen from the player, beside the animal and from <see cref="_far"/> metres on.</summary>
    [Authored]
    private Vector3 _nearOffset = new(2.8f, 2, -3.8f);

    [Authored]
    private Vector3 _farOffset = new(1.7f, 2, -5);

    [Authored]
    private float _nearFieldOfView = 38;

    /// <summary>For an animal whose camera radius is 0, and for one of 1.</summary>
    [Authored]
    private Vector2 _farFieldOfView = new(11, 24);

    [Authored]
    private float _far = 9;

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);

    protected override void OnLateStep() => Aim();

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        _animal = toggled.Befriending ? toggled.Animal : null;
        (_viewpoint, _nextToTry) = (null, 0);
        _camera.SceneObject.ActiveSelf = _lamp.ActiveSelf = toggled.Befriending;

        // The sidekick would float right between the player and the animal.
        GameLevel.Instance?.Get<SidekickManager>()?.SendAway(toggled.Befriending);
    }

    private void Aim()
    {
        const float Swing = 0.06f;
        if (_animal is not { } animal || !animal.SceneObject.IsAlive() || GameLevel.Instance?.Player is not { } player)
        {
            return;
        }

        var (from, to) = (player.Transform.Position, animal.Transform.Position);
        _stand.SetPose(from, Turn.Look(VectorUtils.FlatDirection(from, to)));
        _focus.Position = Vector3.Lerp(from, to, TowardsAnimal);

        var (farness, size) = (Math.Min(1, Vector3.Distance(from, to) / _far), animal.Wild.CameraRadius);
        var (usual, middle) = (Vector3.Lerp(_nearOffset, _farOffset, farness), _stand.ToLocal(_focus.Position));
        var field = float.Lerp(_nearFieldOfView, float.Lerp(_farFieldOfView.X, _farFieldOfView.Y, size), farness);
        _camera.LookOffset = new Vector3(0, 0.4f + (0.8f * size), 0);

        var isFirst = _viewpoint is null;
        var wanted = Choose(animal, usual, middle, field).OffsetFrom(usual, middle);
        _offset = isFirst ? wanted : Vector3.Lerp(_offset, wanted, Swing);
        _camera.Offset = _offset;
        _camera.FieldOfView = FindField(_offset, usual, middle, field);
    }

    /// <summary>
    /// It stays where it is for as long as all is well seen from there. Else it tries the usual places and a few others at a time, so
    /// that it does not go far round for a player who only walks past their horse.
    /// </summary>
    private Viewpoint Choose(IBefriendable animal, Vector3 usual, Vector3 middle, float field)
    {
        const int StepsBetweenChoices = 10;
        const int UsualPlaces = 2;
        const int OthersAtOnce = 4;
        if (_viewpoint is { } current && Clock.Step % StepsBetweenChoices != 0)
        {
            return current;
        }

        var all = Viewpoint.ByPreference;
        var sight = new BefriendingSight(animal, _stand.ToWorld(Chest));
        var (best, enough) = _viewpoint is { } last ? (last, BefriendingSight.Good) : (all[0], BefriendingSight.Best);
        var rating = Rate(best);
        Viewpoint[] candidates = _viewpoint is null ? all : [.. all.Take(UsualPlaces), .. all.Skip(_nextToTry).Take(OthersAtOnce)];
        _nextToTry = rating < enough ? (_nextToTry + OthersAtOnce) % all.Length : 0;
        foreach (var candidate in candidates.TakeWhile(_ => rating < enough))
        {
            if (Rate(candidate) is var other && other > rating)
            {
                (best, rating) = (candidate, other);
            }
        }

        _viewpoint = best;
        return best;

        float Rate(Viewpoint viewpoint)
        {
            var offset = viewpoint.OffsetFrom(usual, middle);
            return sight.RateFrom(_stand.ToWorld(offset), _focus.Position + _camera.LookOffset, FindField(offset, usual, middle, field));
        }
    }

    /// <summary>
    /// The animal stays as large as from the usual place. From the side player and animal need a wider picture, and from above so does
    /// the player, who stands low in it.
    /// </summary>
    private float FindField(Vector3 offset, Vector3 usual, Vector3 middle, float usualField)
    {
        const float Margin = 4;
        const float Widest = 60;
        var field = usualField * Vector3.Distance(usual, middle) / Vector3.Distance(offset, middle);
        var heading = Turn.YawOf(middle - offset);
        var aside = MathF.Max(
            MathF.Abs(Turn.Difference(heading, Turn.YawOf(-offset))),
            MathF.Abs(Turn.Difference(heading, Turn.YawOf((middle / TowardsAnimal) - offset))));
        var across = MathF.Atan(MathF.Tan(MathF.Min(aside + Margin, 80) * Turn.ToRadians) * Display.Height / Display.Width) * Turn.ToDegrees;
        var down = PitchOf(middle + _camera.LookOffset - offset) - PitchOf(Chest - offset) + Margin;
        return Math.Clamp(2 * MathF.Max(across, down), field, MathF.Max(field, Widest));

        static float PitchOf(Vector3 way) => MathF.Atan2(way.Y, way.Flattened().Length()) * Turn.ToDegrees;
    }
}
