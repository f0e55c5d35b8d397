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

    /// <summary>One can walk on its top: decks, ramps, storeys. Everything else that is solid is in the way.</summary>
    [Authored]
    public bool IsFloor
    {
        get;
        set => Change(ref field, value);
    }

    internal override ColliderShape Shape =>
        ColliderShape.Box(Transform.ToWorld(Center), Vector3.Abs(Size * Transform.WorldScale) / 2, Transform.Rotation);
}
