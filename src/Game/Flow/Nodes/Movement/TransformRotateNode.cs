/*
 * Turns the source towards the target by at most a given angle, which is unlimited for LookAt;
 * with both on the same spot there is no direction and nothing changes.
 */
namespace Bramblemane.Game;

/// <summary>Turns an object to face another.</summary>
public sealed class TransformRotateNode : TransformNode
{
    public Input<float> MaxDegreesDelta = 1;

    [RunnerInput]
    public void LookAt() => TurnBy(float.PositiveInfinity);

    /// <summary>One bounded step; run it in every step to turn slowly.</summary>
    [RunnerInput]
    public void LookTowards() => TurnBy(MaxDegreesDelta.Read());

    private void TurnBy(float mostDegrees)
    {
        var (source, target) = GetTransforms();
        var direction = (target.Position - source.Position).NormalizedOrZero();
        if (direction == Vector3.Zero)
        {
            return;
        }

        var goal = Turn.Look(direction);
        // The angle is twice the arccosine of the dot product, so 0.5 gives 120 degrees. Abs is
        // needed because q and -q are the same rotation, and Min keeps a rounding error above 1
        // from yielding NaN.
        var degrees = 2 * MathF.Acos(Math.Min(Math.Abs(Quaternion.Dot(source.Rotation, goal)), 1)) * Turn.ToDegrees;
        // With 90 degrees to go and a limit of 30, Slerp covers a third of the way. An angle of 0
        // takes the first branch, which avoids dividing by it.
        source.Rotation = degrees <= Math.Max(0, mostDegrees) ? goal : Quaternion.Slerp(source.Rotation, goal, mostDegrees / degrees);
    }
}
