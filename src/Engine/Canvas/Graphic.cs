namespace Bramblemane.Engine;

/// <summary>Something the canvas shows. An object may hold several; the first is drawn first.</summary>
[OnRectangle]
public abstract class Graphic : Component
{
    /// <summary>Whether the pointer meets it.</summary>
    public bool IsTarget = true;

    [Authored]
    private Rgba? _color;

    /// <summary>Tints what is shown. What keeps its own colour until one is set says so in <see cref="OwnColor"/>.</summary>
    public Rgba Color
    {
        get => _color ?? OwnColor;
        set
        {
            var previous = Color;
            _color = value;
            OnColorChanged(previous);
        }
    }

    public RectTransform Rectangle => (RectTransform)Transform;

    protected virtual Rgba OwnColor => Rgba.White;

    protected bool HasColor => _color is not null;

    /// <summary>The next one on the same object.</summary>
    internal Graphic? Next { get; private set; }

    /// <summary>The size that its content asks for along an axis, or 0 when it takes any.</summary>
    public virtual float NaturalSize(int axis) => 0;

    protected internal override void OnEnable()
    {
        if (Rectangle.Graphic is not { } last)
        {
            Rectangle.Graphic = this;
            return;
        }

        while (last.Next is { } next)
        {
            last = next;
        }

        last.Next = this;
    }

    protected internal override void OnDisable()
    {
        if (Rectangle.Graphic == this)
        {
            Rectangle.Graphic = Next;
        }
        else
        {
            for (var other = Rectangle.Graphic; other is not null; other = other.Next)
            {
                if (other.Next == this)
                {
                    other.Next = Next;
                }
            }
        }

        Next = null;
    }

    protected virtual void OnColorChanged(Rgba previous)
    {
    }

    protected internal abstract void Draw(CanvasPainter painter);
}
