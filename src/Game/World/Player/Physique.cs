namespace Bramblemane.Game;

/// <summary>Part of a body that can be chosen: it makes the whole figure broader or slighter, so that all clothes still fit.</summary>
public sealed class Physique : Component
{
    /// <summary>From shoulder to shoulder and from chest to back, as a share of the usual.</summary>
    [Authored]
    private float _breadth = 1;

    protected override void OnEnable()
    {
        if (SceneObject.GetInParents<SkeletonPose>()?.Transform is { } figure)
        {
            figure.LocalScale = new Vector3(_breadth, 1, _breadth) * figure.LocalScale.Y;
        }
    }
}
