namespace Bramblemane.Game;

/// <summary>
/// Looks past the player's shoulder at the animal that is being befriended, through a lens long enough to show its ears.
/// </summary>
public sealed class BefriendingView : Component
{
    private IBefriendable? _animal;
    private CompanionController? _sentAway;

    /// <summary>1 to the right of the player, -1 to the left. Chosen late in the step, when a rider has got off.</summary>
    private float? _side;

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
        _side = null;
        _camera.SceneObject.ActiveSelf = _lamp.ActiveSelf = toggled.Befriending;
        ClearTheView(toggled.Befriending);
    }

    /// <summary>The right shoulder, unless the horse that the player has just got off stands there.</summary>
    private float ChooseSide()
    {
        const float InTheWay = 3;
        var own = GameLevel.Instance?.ActiveHorse.OrNone();
        return own is not null && _stand.ToLocal(own.Transform.Position) is { X: > 0 and < InTheWay, Z: > -InTheWay } ? -1 : 1;
    }

    /// <summary>The sidekick would float right between the player and the animal.</summary>
    private void ClearTheView(bool isCleared)
    {
        if (!isCleared)
        {
            _sentAway.OrNone()?.Show(instant: false);
            _sentAway = null;
        }
        else if (GameLevel.Instance?.Get<SidekickManager>()?.SidekickController is { IsShown: true } sidekick)
        {
            sidekick.Hide(instant: false);
            _sentAway = sidekick;
        }
    }

    private void Aim()
    {
        const float TowardsAnimal = 0.65f;
        if (_animal is not { } animal || !animal.SceneObject.IsAlive() || GameLevel.Instance?.Player is not { } player)
        {
            return;
        }

        var (from, to) = (player.Transform.Position, animal.Transform.Position);
        _stand.SetPose(from, Turn.Look(VectorUtils.FlatDirection(from, to)));
        _focus.Position = Vector3.Lerp(from, to, TowardsAnimal);

        var (farness, size) = (Math.Min(1, Vector3.Distance(from, to) / _far), animal.Wild.CameraRadius);
        _camera.Offset = Vector3.Lerp(_nearOffset, _farOffset, farness) * new Vector3(_side ??= ChooseSide(), 1, 1);
        _camera.LookOffset = new Vector3(0, 0.4f + (0.8f * size), 0);
        _camera.FieldOfView = float.Lerp(_nearFieldOfView, float.Lerp(_farFieldOfView.X, _farFieldOfView.Y, size), farness);
    }
}
