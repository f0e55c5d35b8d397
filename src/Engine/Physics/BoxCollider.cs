using System.Numerics;

namespace Bramblemane.Engine;

public sealed class BoxCollider : Collider
{
    [Authored]
    public Vector3 Size
    {
        get;
        set => Change(ref field, value);
    } = Vector3.One;

    internal override Shape Shape =>
        Shape.Box(Transform.ToWorld(Center), Vector3.Abs(Size * Transform.WorldScale) / 2, Transform.Rotation);
}
