namespace Bramblemane.Engine;

/// <summary>How one kind of text looks everywhere: the title of a window, a price, a note.</summary>
public sealed class TextStyle : DataAsset
{
    [Required]
    public Font? Font;

    public float Size = 16;

    public bool Bold;

    public Rgba Color = Rgba.Black;

    /// <summary>Drawn around the letters, for text over pictures and the open world.</summary>
    public Stroke Outline;

    /// <summary>The distance of lines, as a share of the font's own.</summary>
    public float LineSpacing = 1;
}
