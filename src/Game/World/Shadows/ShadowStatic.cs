/*
 * Places a shadow quad once at the start, by probing the ground at four corners around the
 * ShadowController above it. The corner points give a common normal and a height, from which the
 * pose follows. A renderer, if present, is then dressed and faded by the gap between centre and
 * ground.
 */
namespace Bramblemane.Game;

/// <summary>Lays the quad of a shadow once, level with the ground under the four corners of what stands there.</summary>
public sealed class ShadowStatic : Component
{
    protected override void OnStart()
    {
        var shadow = SceneObject.GetInParents<ShadowController>()
            ?? throw new InvalidOperationException($"{this} needs a {nameof(ShadowController)} above it.");
        var center = shadow.Transform.Position;
        var half = shadow.Transform.WorldScale / 2;
        // The corners run around the rectangle in turn, because Normal takes neighbours: with half
        // sizes of 1 on level ground, (-2, 0, 0) x (0, 0, 2) gives (0, 4, 0), which is up. The
        // opposite order would point down.
        Vector3[] corners =
        [
            FindCorner(shadow, center + new Vector3(half.Z, 0, half.X)),
            FindCorner(shadow, center + new Vector3(half.Z, 0, -half.X)),
            FindCorner(shadow, center + new Vector3(-half.Z, 0, -half.X)),
            FindCorner(shadow, center + new Vector3(-half.Z, 0, half.X)),
        ];
        var normal = (Normal(corners[0], corners[1], corners[2]) + Normal(corners[1], corners[2], corners[3])).NormalizedOrZero();
        var height = (corners.Min(corner => corner.Y) + corners.Max(corner => corner.Y)) / 2;
        Transform.SetPose((center with { Y = height }) + (normal * shadow.Height), Turn.Look(-normal, shadow.Transform.Forward));
        if (Get<Renderer>() is { } quad)
        {
            shadow.Fade(shadow.Dress(quad), MathF.Abs(center.Y - height));
        }
    }

    /// <summary>
    /// Where no ground is found the corner itself counts, at the centre's height.
    /// </summary>
    private static Vector3 FindCorner(ShadowController shadow, Vector3 corner) =>
        shadow.FindGround(corner + Vector3.UnitY, out var ground) ? ground.Point : corner;

    private static Vector3 Normal(Vector3 before, Vector3 corner, Vector3 after) =>
        Vector3.Cross(after - corner, before - corner).NormalizedOrZero();
}
