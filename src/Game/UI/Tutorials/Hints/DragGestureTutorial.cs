/*
 * Places the hand by elapsed time: Setup stores the end and the moment of beginning, and the base
 * class's OnStep checks the start, then calls FollowTarget, which checks the end and interpolates
 * between the two.
 */
namespace Bramblemane.Game;

/// <summary>Shows a drag from one place to another, again and again, until it is dismissed or either place is gone.</summary>
public sealed class DragGestureTutorial : GestureTutorial
{
    [Authored]
    private float _secondsPerDrag = 1.6f;

    private Transform _dragTarget = null!;
    private double _begun;

    public Vector3 StartPosition => ScreenPointOf(Target!);

    public Vector3 DragTargetPosition => ScreenPointOf(_dragTarget);

    public void Setup(Transform start, Transform end, Action? onDestroy, Vector2 screenSpaceOffset, Vector3 worldSpaceOffset)
    {
        (_dragTarget, _begun) = (end, Clock.UnscaledTime);
        Setup(start, onDestroy, screenSpaceOffset, worldSpaceOffset, allowParent: false, allowChild: false, displayOnLevelMap: false);
    }

    protected override void FollowTarget()
    {
        if (!_dragTarget.SceneObject.IsAlive())
        {
            SceneObject.Destroy();
            return;
        }

        // At 1.6 seconds a drag, 2 seconds after the beginning give 1.25, of which % 1 keeps 0.25;
        // after a full drag the hand is back at the start.
        var share = (float)((Clock.UnscaledTime - _begun) / _secondsPerDrag % 1);
        AnimParent.Position = Vector3.Lerp(StartPosition, DragTargetPosition, Ease.InOutCubic.At(share)) with { Z = 0 };
    }
}
