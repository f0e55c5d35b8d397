namespace Bramblemane.Game;

/// <summary>Holds the model that is seen of the player, which sits elsewhere than the player stands while riding.</summary>
public sealed class PlayerDisplay : Component
{
    private const float SlideSeconds = 0.3f;

    private Transform? _modelParent;
    private Vector3 _slidFrom;
    private float _slid = 1;

    [Authored]
    [Required]
    private Transform _model = null!;

    /// <summary>Null puts the model back where it was made. What is left of the way there it makes up for in a moment.</summary>
    /// <param name="gap">From the place where its next movement begins to where it is seen now.</param>
    public void ChildModelTo(Transform? newParent, Vector3 gap = default)
    {
        (_slidFrom, _slid) = (gap, 0);
        _model.SetParent(newParent ?? _modelParent, keepWorld: false);
        _model.LocalRotation = Quaternion.Identity;
        _model.LocalPosition = Vector3.Zero;
        _model.SiblingIndex = 0;
    }

    protected override void OnWake() => _modelParent = _model.Parent;

    protected override void OnLateStep()
    {
        if (_slid < 1)
        {
            _slid = MathF.Min(1, _slid + (Clock.Delta / SlideSeconds));
            var left = 1 - _slid;
            _model.LocalPosition = Vector3.Transform(_slidFrom * (left * left), Quaternion.Inverse(_model.Parent?.Rotation ?? Quaternion.Identity));
        }
    }
}
