namespace Bramblemane.Game;

/// <summary>Keeps an object where another is. Its mover is switched off for that, and stays off.</summary>
public sealed class FollowTransformNode : TransformNode
{
    private bool _isStopped;

    public bool CopyPosition;
    public bool CopyRotation;

    [RunnerInput]
    public void StartFollowTransform()
    {
        var (source, target) = GetTransforms();
        GetFlowState().StartRoutine(CoFollow(source, target));
    }

    /// <summary>Ends one following, whichever chain began it. Without any, the next one ends as soon as it begins.</summary>
    [RunnerInput]
    public void StopFollowTransform() => _isStopped = true;

    private IEnumerator<Wait?> CoFollow(Transform source, Transform target)
    {
        var mover = source.SceneObject.Get<MoverBehaviour>();
        while (!_isStopped && source.SceneObject.IsAlive() && target.SceneObject.IsAlive())
        {
            mover?.MoverEnabled = false;
            source.SetPose(CopyPosition ? target.Position : source.Position, CopyRotation ? target.Rotation : source.Rotation);
            yield return null;
        }

        _isStopped = false;
    }
}
