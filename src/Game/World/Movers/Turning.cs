namespace Bramblemane.Game;

/// <summary>Turns a character on the spot, a step at a time.</summary>
public static class Turning
{
    private const float NearEnough = 1;

    /// <summary>False, and it does not turn, once it faces the place.</summary>
    public static bool LookAt(this Transform source, Vector3 target, float degreesPerSecond)
    {
        var yaw = Turn.YawOf((target - source.Position).Flattened());
        if (MathF.Abs(Turn.Difference(Turn.YawOf(source.Forward), yaw)) <= NearEnough)
        {
            return false;
        }

        source.TurnTowards(yaw, degreesPerSecond);
        return true;
    }

    public static void TurnTowards(this Transform source, float yaw, float degreesPerSecond)
    {
        var (now, most) = (Turn.YawOf(source.Forward), degreesPerSecond * Clock.Delta);
        source.Rotation = Turn.Yaw(now + Math.Clamp(Turn.Difference(now, yaw), -most, most));
    }
}
