/*
 * In each step a ray from the main camera through the mouse finds the target, and from it follows
 * the velocity that reaches it in exactly FlightTime. That one velocity shapes the line, turns
 * this object and is given to the projectile on a click, so the drawing and the throw agree.
 */
using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Shows the arc of a throw to where the mouse points, and throws on a click.</summary>
public sealed class Arc_Indicator : Component
{
    private const float Reach = 100;
    private const float CursorHeight = 0.1f;

    [Required]
    public Template Projectile = null!;

    [Required]
    public SceneObject Cursor = null!;

    [Required]
    public Transform ShootPoint = null!;

    [Required]
    public LineRenderer LineVisual = null!;

    /// <summary>The layers that can be aimed at; without any, all.</summary>
    public string[] AimsAt = [];

    public int LineSegment = 10;

    public float FlightTime = 1;

    protected override void OnStep()
    {
        int? mask = AimsAt.Length > 0 ? Layers.Mask(AimsAt) : null;
        if (Camera.Main is not { } camera || !Physics.Cast(camera.RayThrough(Devices.MousePosition), out var hit, Reach, mask))
        {
            // Without a hit the cursor and line stay as they last were, and a click throws
            // nothing.
            return;
        }

        Cursor.ActiveSelf = true;
        Cursor.Transform.Position = hit.Point + (Vector3.UnitY * CursorHeight);
        var start = ShootPoint.Position;
        // Solves target = start + v * T + g * T * T / 2 for v. FlightTime must not be 0, as it is
        // a divisor.
        var velocity = ((hit.Point - start) / FlightTime) - (Physics.Gravity * FlightTime / 2);
        var times = Enumerable.Range(0, LineSegment).Select(index => index * FlightTime / LineSegment);
        // The samples stop one interval before the landing, with 10 segments at 0.9 of the flight;
        // the cursor's position closes the line as its last point.
        LineVisual.Points = [.. times.Select(time => start + (velocity * time) + (Physics.Gravity * time * time / 2)), Cursor.Transform.Position];
        Transform.Rotation = Turn.Look(velocity);
        if (Devices.WentDown(MouseButton.Left))
        {
            Projectile.Instantiate(start, Quaternion.Identity).Require<LooseBody>().Velocity = velocity;
        }
    }
}
