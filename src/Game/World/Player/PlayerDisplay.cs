namespace Bramblemane.Game;

/// <summary>Holds the model that is seen of the player, which sits elsewhere than the player stands while riding.</summary>
public sealed class PlayerDisplay : Component
{
    private Transform? _modelParent;

    [Authored]
    [Required]
    private Transform _model = null!;

    /// <summary>Null puts the model back where it was made.</summary>
    public void ChildModelTo(Transform? newParent)
    {
        _model.SetParent(newParent ?? _modelParent, keepWorld: false);
        _model.LocalRotation = Quaternion.Identity;
        _model.LocalPosition = Vector3.Zero;
        _model.SiblingIndex = 0;
    }

    protected override void OnWake() => _modelParent = _model.Parent;
}
