using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>An upright rectangle; y grows upwards.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public static Rect Everything { get; } = new(-1e7f, -1e7f, 2e7f, 2e7f);

    public float XMin => X;

    public float YMin => Y;

    public float XMax => X + Width;

    public float YMax => Y + Height;

    public Vector2 Min => new(X, Y);

    public Vector2 Max => new(X + Width, Y + Height);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + (Width / 2), Y + (Height / 2));

    public static Rect Between(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < XMax && point.Y < YMax;

    public bool Overlaps(Rect other) => other.X < XMax && other.XMax > X && other.Y < YMax && other.YMax > Y;

    /// <summary>What both cover; of no size when they do not meet.</summary>
    public Rect Cut(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        return Between(min, Vector2.Max(min, Vector2.Min(Max, other.Max)));
    }

    /// <summary>The largest rectangle of a shape that has room in the middle of this one.</summary>
    public Rect Fit(Vector2 shape)
    {
        var size = shape * MathF.Min(Width / shape.X, Height / shape.Y);
        return Between(Center - (size / 2), Center + (size / 2));
    }

    /// <summary>Smaller by the same border on every side.</summary>
    public Rect Shrink(float border) => new(X + border, Y + border, Width - (2 * border), Height - (2 * border));
}
