using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>An upright capsule, as people, posts and trunks are.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored]
    public float Radius
    {
        get;
        set => Change(ref field, value);
    } = 0.5f;

    /// <summary>From end to end, the round ends included.</summary>
    [Authored]
    public float Height
    {
        get;
        set => Change(ref field, value);
    } = 2;

    internal override ColliderShape Shape
    {
        get
        {
            var scale = Vector3.Abs(Transform.WorldScale);
            return ColliderShape.Capsule(Transform.ToWorld(Center), Radius * MathF.Max(scale.X, scale.Z), Height * scale.Y, Transform.Rotation);
        }
    }
}
