namespace Bramblemane.Engine;

/// <summary>A family of letters in two weights, and the fonts to ask for letters it lacks.</summary>
public sealed class Font : DataAsset
{
    [Required]
    public string Regular = "";

    /// <summary>Empty: bold text looks like the rest.</summary>
    public string Bold = "";

    /// <summary>Asked in this order; the game may add fonts of its languages.</summary>
    public List<Font> Fallbacks = [];

    private FontFace? _regular;
    private FontFace? _bold;

    /// <summary>The face whose metrics set the height of lines.</summary>
    public FontFace? Face(bool isBold) => isBold
        ? _bold ??= FontFace.Load(Bold.Length > 0 ? Bold : Regular)
        : _regular ??= FontFace.Load(Regular);

    /// <summary>The first face along the fallbacks that has the letter; else the font's own, which shows a box.</summary>
    public FontFace? FaceFor(int character, bool isBold)
    {
        var own = Face(isBold);
        if (own is null || own.Has(character))
        {
            return own;
        }

        foreach (var fallback in Fallbacks)
        {
            if (fallback.Face(isBold) is { } face && face.Has(character))
            {
                return face;
            }
        }

        return own;
    }

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Face(false) is not null, nameof(Regular), $"there is no font file \"{Regular}\"");
        check.Require(Face(true) is not null, nameof(Bold), $"there is no font file \"{Bold}\"");
    }
}
