using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Makes all floor inside a box an area that walkers can be kept to or kept out of; without a name, no floor at all.</summary>
public sealed class NavigationZone : Component
{
    [Authored]
    public Vector3 Size = Vector3.One;

    [Authored]
    public string Area = "";

    internal WalkZone Shape => new(
        ColliderShape.Box(Transform.Position, Vector3.Abs(Size * Transform.WorldScale) / 2, Transform.Rotation),
        (byte)(Area.Length == 0 ? 0 : Navigation.NumberOf(Area) + 1));

    protected internal override void OnEnable() => Navigation.PutZone(this);

    protected internal override void OnDisable() => Navigation.RemoveZone(this);
}
