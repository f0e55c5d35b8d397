namespace Bramblemane.Game;

/// <summary>Marks out a box of the world: a room, or what a map shows.</summary>
public sealed class BoxBounds : Component
{
    [Authored]
    private Vector3 _center;

    [Authored]
    private Vector3 _size = Vector3.One;

    public Bounds Bounds
    {
        get => Bounds.Around(_center, _size / 2);
        set => (_center, _size) = (value.Center, value.Size);
    }

    public Vector3 ClosestPoint(Vector3 point) => Bounds.Nearest(point);

    public bool Contains(Vector3 point) => Bounds.Contains(point);
}
