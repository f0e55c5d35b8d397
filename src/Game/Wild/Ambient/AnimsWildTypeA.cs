namespace Bramblemane.Game;

/// <summary>Lets a small animal stand, walk or run as its mover does.</summary>
public sealed class AnimsWildTypeA : Component
{
    [Sibling]
    private CharacterMover _mover = null!;

    /// <summary>Without one, the first below it.</summary>
    [Authored]
    private Animator? _animator;

    public void SetAnimation(int id) => _animator?.SetAnimation(id);

    protected override void OnWake()
    {
        _animator ??= SceneObject.GetInChildren<Animator>();
    }

    protected override void OnStep() => SetAnimation(_mover.SpeedBy01 == 0 ? 0 : _mover.SpeedType == MoverSpeedType.Walking ? 1 : 2);
}
