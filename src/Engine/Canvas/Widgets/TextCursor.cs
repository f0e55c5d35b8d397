namespace Bramblemane.Engine;

/// <summary>Shows the caret and the selected letters of a text field; it lies behind the field's label.</summary>
public sealed class TextCursor : Graphic
{
    private const float CaretWidth = 2;

    public Rgba SelectionColor = new(1, 0.79f, 0.24f, 0.55f);

    public TextCursor() => IsTarget = false;

    internal Label? Label { get; set; }

    internal (int Start, int End) Selected { get; set; }

    /// <summary>The character the caret stands before; less than 0 hides it.</summary>
    internal int Caret { get; set; } = -1;

    protected internal override void Draw(CanvasPainter painter)
    {
        if (Label is null || Caret < 0)
        {
            return;
        }

        painter.SetTint(SelectionColor);
        for (var character = Selected.Start; character < Selected.End; character++)
        {
            if (Label.FindLetter(character) is { } box)
            {
                painter.DrawRectangle(ToOwn(box));
            }
        }

        var (x, top, bottom) = Label.FindGap(Caret);
        painter.SetTint(Color);
        painter.DrawRectangle(ToOwn(new Rect(x - (CaretWidth / 2), bottom, CaretWidth, top - bottom)));
    }

    private Rect ToOwn(Rect box)
    {
        var way = Label!.Rectangle.Position - Rectangle.Position;
        return box with { X = box.X + way.X, Y = box.Y + way.Y };
    }
}
