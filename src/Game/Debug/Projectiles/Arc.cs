/*
 * Computes the parabola of a throw over level ground from speed and angle. OnStart finds the reach
 * and samples the curve once for the sibling LineRenderer, so fields changed later do not redraw
 * it.
 */
namespace Bramblemane.Game;

/// <summary>Draws the path of a throw along its object's x axis.</summary>
public sealed class Arc : Component
{
    public float Velocity = 8;

    /// <summary>In degrees above the horizon.</summary>
    public float Angle = 45;

    public int Resolution = 20;

    [Sibling]
    private LineRenderer _line = null!;

    private static float Gravity => Math.Abs(Physics.Gravity.Y);

    private float RadianAngle => Angle * Turn.ToRadians;

    public Vector3 CalculateArcPoint(float t, float maxDistance)
    {
        var x = t * maxDistance;
        var forwardSpeed = Velocity * MathF.Cos(RadianAngle);
        return new(x, (x * MathF.Tan(RadianAngle)) - (Gravity * x * x / (2 * forwardSpeed * forwardSpeed)), 0);
    }

    protected override void OnStart()
    {
        // Where the curve returns to height 0: speed 8 at 45 degrees under a gravity of 10 gives
        // 64 * 1 / 10 = 6.4.
        var reach = Velocity * Velocity * MathF.Sin(2 * RadianAngle) / Gravity;
        // One point more than Resolution, so that both ends are included.
        _line.Points = [.. Enumerable.Range(0, Resolution + 1).Select(index => CalculateArcPoint(index / (float)Resolution, reach))];
    }
}
