/*
 * Copies position, rotation or both from Followed in each step, with offsets measured once in
 * OnStart. A derived class names another target by overriding Followed, which is read anew in each
 * step.
 */
namespace Bramblemane.Game;

/// <summary>Goes wherever another object goes, and turns as it turns.</summary>
public class FollowTransform : Component
{
    private Vector3 _positionOffset;
    private Quaternion _rotationOffset = Quaternion.Identity;

    [Authored]
    private Transform? _transformToFollow;

    [Authored]
    private bool _followPosition;

    /// <summary>Keeps the distance of the beginning, which does not turn with the other object.</summary>
    [Authored]
    private bool _rememberPositionOffset;

    [Authored]
    private bool _followRotation;

    [Authored]
    private bool _rememberRotationOffset;

    protected virtual Transform? Followed => _transformToFollow;

    protected override void OnStart()
    {
        // The offsets then stay zero and identity, even if a target turns up later.
        if (Followed is not { } followed)
        {
            return;
        }

        _positionOffset = _rememberPositionOffset ? Transform.Position - followed.Position : Vector3.Zero;
        // Goes with the order of factors in OnStep: with yaws of 90 here and 30 there the offset
        // is 60, so a target turned to 50 gives 110.
        _rotationOffset = _rememberRotationOffset
            ? Transform.Rotation * Quaternion.Inverse(followed.Rotation)
            : Quaternion.Identity;
    }

    protected override void OnStep()
    {
        if (Followed is not { SceneObject.IsDestroyed: false } followed)
        {
            return;
        }

        Transform.SetPose(
            _followPosition ? followed.Position + _positionOffset : Transform.Position,
            _followRotation ? _rotationOffset * followed.Rotation : Transform.Rotation);
    }
}
