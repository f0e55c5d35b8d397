namespace Bramblemane.Game;

/// <summary>
/// Looks past the player's shoulder at the animal that is being befriended, through a lens long enough to show its ears. Where
/// something would hide the animal or the sign of how it feels, it looks from elsewhere.
/// </summary>
public sealed class BefriendingView : Component
{
    private const float TowardsAnimal = 0.65f;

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
        var isFirst = _viewpoint is null;
        var wanted = Choose(animal, usual, middle).OffsetFrom(usual, middle);
        _offset = isFirst ? wanted : Vector3.Lerp(_offset, wanted, Swing);

        _camera.Offset = _offset;
        _camera.LookOffset = new Vector3(0, 0.4f + (0.8f * size), 0);
        var field = float.Lerp(_nearFieldOfView, float.Lerp(_farFieldOfView.X, _farFieldOfView.Y, size), farness);
        _camera.FieldOfView = Widen(field * Vector3.Distance(usual, middle) / Vector3.Distance(_offset, middle), middle);
    }

    /// <summary>It stays where it is for as long as the animal is seen from there, and else tries a few other places at a time.</summary>
    private Viewpoint Choose(IBefriendable animal, Vector3 usual, Vector3 middle)
    {
        const int StepsBetweenChoices = 10;
        const int TriedAtOnce = 5;
        if (_viewpoint is { } current && Clock.Step % StepsBetweenChoices != 0)
        {
            return current;
        }

        var all = Viewpoint.ByPreference;
        var sight = new BefriendingSight(animal, _stand.Position);
        float Rate(Viewpoint viewpoint) => sight.RateFrom(_stand.ToWorld(viewpoint.OffsetFrom(usual, middle)), _focus.Position);
        var (best, enough, tries) = _viewpoint is { } last ? (last, BefriendingSight.Good, TriedAtOnce) : (all[0], BefriendingSight.Best, all.Length);
        var rating = Rate(best);
        for (var tried = 0; tried < tries && rating < enough; tried++)
        {
            _nextToTry = (_nextToTry + 1) % all.Length;
            if (Rate(all[_nextToTry]) is var other && other > rating)
            {
                (best, rating) = (all[_nextToTry], other);
            }
        }

        _viewpoint = best;
        return best;
    }

    /// <summary>From the side, player and animal need a wider picture.</summary>
    private float Widen(float field, Vector3 middle)
    {
        const float Margin = 4;
        const float Widest = 60;
        var heading = Turn.YawOf(middle - _offset);
        var aside = MathF.Max(
            MathF.Abs(Turn.Difference(heading, Turn.YawOf(-_offset))),
            MathF.Abs(Turn.Difference(heading, Turn.YawOf((middle / TowardsAnimal) - _offset))));
        var needed = 2 * MathF.Atan(MathF.Tan(MathF.Min(aside + Margin, 80) * Turn.ToRadians) * Display.Height / Display.Width) * Turn.ToDegrees;
        return Math.Clamp(needed, field, MathF.Max(field, Widest));
    }
}
