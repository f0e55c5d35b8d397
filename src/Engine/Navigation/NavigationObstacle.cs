using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Cuts a hole into where one can walk, follows its object and vanishes with it. For what has no solid collider of its
/// own that stands still: a closed gateway, a thorn bush, a piece of furniture being moved.
/// </summary>
public sealed class NavigationObstacle : Component
{
    [Authored]
    public Vector3 Center
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The edges of a box. A capsule needs <see cref="Radius"/> instead, and only the height from here.</summary>
    [Authored]
    public Vector3 Size
    {
        get;
        set => Change(ref field, value);
    } = Vector3.One;

    /// <summary>Above 0 the obstacle is an upright capsule.</summary>
    [Authored]
    public float Radius
    {
        get;
        set => Change(ref field, value);
    }

    internal bool IsStale { get; set; }

    internal ColliderShape Shape
    {
        get
        {
            var center = Transform.ToWorld(Center);
            var scale = Vector3.Abs(Transform.WorldScale);
            return Radius > 0
                ? ColliderShape.Capsule(center, Radius * MathF.Max(scale.X, scale.Z), Size.Y * scale.Y, Transform.Rotation)
                : ColliderShape.Box(center, Size * scale / 2, Transform.Rotation);
        }
    }

    protected internal override void OnEnable()
    {
        Transform.Moved += MarkStale;
        MarkStale();
    }

    protected internal override void OnDisable()
    {
        Transform.Moved -= MarkStale;
        Navigation.Remove(this);
    }

    private void Change<T>(ref T member, T value)
    {
        member = value;
        if (Stage == ComponentStage.Enabled)
        {
            MarkStale();
        }
    }

    private void MarkStale()
    {
        if (!IsStale)
        {
            IsStale = true;
            Navigation.AddStale(this);
        }
    }
}
