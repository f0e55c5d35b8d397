namespace Bramblemane.Game;

/// <summary>Holds the model that is seen of the player, which sits elsewhere than the player stands while riding.</summary>
public sealed class PlayerDisplay : Component
{
    private const float EaseSeconds = 0.36f;

    /// <summary>From a horse's head or tail the way to its side is a bow, or it would lead through the horse.</summary>
    private const float Bow = 0.3f;

    private Transform? _modelParent;
    private Vector3 _spot;
    private Vector3 _gap;
    private float _turn;
    private float _eased = 1;

    [Authored]
    [Required]
    private Transform _model = null!;

    [Authored]
    [Required]
    private SceneObject _shadow = null!;

    /// <summary>It stays the same figure wherever it sits meanwhile.</summary>
    public bool IsShown
    {
        get => _model.SceneObject.IsActive;
        set => _model.SceneObject.ActiveSelf = _shadow.ActiveSelf = value;
    }

    /// <summary>Null puts the model back where it was made.</summary>
    public void ChildModelTo(Transform? newParent)
    {
        _eased = 1;
        _model.SetParent(newParent ?? _modelParent, keepWorld: false);
        _model.LocalRotation = Quaternion.Identity;
        _model.LocalPosition = Vector3.Zero;
        _model.SiblingIndex = 0;
    }

    /// <summary>An animation begins at a fixed place, where the figure seldom stands: this blends the difference out.</summary>
    /// <param name="spot">Where the movement begins, as the model sees it.</param>
    /// <param name="spotYaw">Where the figure looks then, in degrees from the model's own front.</param>
    /// <param name="seenAt">Where in the world the figure was seen last.</param>
    /// <param name="seenYaw">Where in the world it looked.</param>
    public void EaseInto(Vector3 spot, float spotYaw, Vector3 seenAt, float seenYaw)
    {
        _spot = spot;
        _gap = Vector3.Transform(seenAt - _model.Position, Quaternion.Inverse(_model.Rotation)) - spot;
        _turn = Turn.Difference(Turn.YawOf(_model.Forward) + spotYaw, seenYaw);
        _eased = 0;
    }

    protected override void OnWake() => _modelParent = _model.Parent;

    protected override void OnLateStep()
    {
        if (_eased >= 1)
        {
            return;
        }

        _eased = MathF.Min(1, _eased + (Clock.Delta / EaseSeconds));
        var left = 1 - (_eased * _eased * (3 - (2 * _eased)));
        var outwards = MathF.Sign(_spot.X) * MathF.Abs(_gap.Z) * Bow * MathF.Sin(left * MathF.PI);
        _model.LocalRotation = Turn.Yaw(_turn * left);
        _model.LocalPosition = (_gap * left) + new Vector3(outwards, 0, 0) + _spot - Vector3.Transform(_spot, _model.LocalRotation);
    }
}
