/*
 * Takes a pet off its owner's lead for one trip along a spline. Climb starts a routine that runs
 * the pet to the foot, lets it ride the spline's moving object up, waits, rides back down and
 * hands it back to following. While the trip lasts, _climbed holds the spline, which tells
 * OnDisable whether there is a climb to undo.
 */
namespace Bramblemane.Game;

/// <summary>Sends a pet up a spline and down again.</summary>
public sealed class PetClimber : PetMover
{
    public const int ClimbAnimationID = 8;

    private const float RotateToStartPositionTime = 0.25f;

    [Sibling]
    private BasePet _pet = null!;

    private SplineMover? _climbed;

    /// <summary>The routine also ends when the pet is hidden or replaced.</summary>
    public Routine Climb(
        SplineMover spline, float ascendTime, float descendTime, float waitTimeAtTop, Action? onAscended = null, Action? onDescended = null) =>
        StartRoutine(ExecuteClimb(spline, ascendTime, descendTime, waitTimeAtTop, onAscended, onDescended));

    /// <summary>Hidden in the middle of a climb, it comes back on the ground and follows again.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (_climbed.IsAlive())
        {
            Transform.SetPose(_climbed.GetStartPosition(isReversed: false), Quaternion.Identity);
            EndClimb();
        }
    }

    /// <summary>
    /// With 2 seconds up, 1 at the top and 2 down, this takes about 5.25 seconds once the pet has
    /// reached the foot, as turning into place adds 0.25.
    /// </summary>
    private IEnumerator<Wait?> ExecuteClimb(
        SplineMover spline, float ascendTime, float descendTime, float waitTimeAtTop, Action? onAscended, Action? onDescended)
    {
        _climbed = spline;
        // Must come before any movement, or BasePet's late step would keep pulling the pet towards
        // its owner.
        _pet.SetFollowActive(false);
        yield return RunErrand(spline.GetStartPosition(isReversed: false));
        Transform.TweenPosition(spline.GetStartPosition(isReversed: false), RotateToStartPositionTime);
        // Both tweens last equally long, so waiting for the turn covers the shift as well.
        yield return Transform.TweenRotation(spline.GetStartRotation(isReversed: false), RotateToStartPositionTime);
        yield return StartRoutine(CoMoveOnSpline(spline, SplineMovementType.Once, ascendTime));
        onAscended?.Invoke();
        yield return Wait.Seconds(waitTimeAtTop);
        yield return StartRoutine(CoMoveOnSpline(spline, SplineMovementType.Reverse, descendTime));
        onDescended?.Invoke();
        EndClimb();
    }

    private IEnumerator<Wait?> CoMoveOnSpline(SplineMover spline, SplineMovementType type, float seconds)
    {
        var (isStopped, isFinished) = (false, false);
        Show(ClimbAnimationID);
        spline.Move(type, seconds, () => isStopped = true, () => isFinished = true);
        // A spline that is destroyed or switched off ends the loop too, so the wait does not hang
        // on the callback alone.
        while (!isFinished && spline.IsAlive() && spline.IsActiveAndEnabled)
        {
            yield return null;
            if (isStopped)
            {
                Log.OE(this, "SplineMover has stopped unexepectedly.");
                _climbed = null;
                StopRoutines();
                yield break;
            }

            // The pet is not made a child of the moving object; it copies its pose once per step.
            var carrier = spline.MoverObject!.Transform;
            Transform.SetPose(carrier.Position, carrier.Rotation);
        }

        Show(PetTypeA.IdIdle);
    }

    private void EndClimb()
    {
        _climbed = null;
        _pet.SetFollowActive(true);
    }
}
