using System.Numerics;

namespace Bramblemane.Engine;

public sealed class SphereCollider : Collider
{
    /// <summary>
    /// Triggers act on a change in the next step, never inside it. At 0 the sphere touches nothing,
    /// so everybody inside has left.
    /// </summary>
    [Authored]
    public float Radius
    {
        get;
        set => Change(ref field, value);
    } = 0.5f;

    internal override ColliderShape Shape
    {
        get
        {
            var scale = Vector3.Abs(Transform.WorldScale);
            return ColliderShape.Sphere(Transform.ToWorld(Center), Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
        }
    }
}
