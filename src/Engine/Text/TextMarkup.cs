using System.Globalization;
using System.Text;

namespace Bramblemane.Engine;

/// <summary>
/// Reads the marks within a text: &lt;b&gt;, &lt;color=NAME&gt;, &lt;size=20&gt;, &lt;style=NAME&gt; and &lt;link=ID&gt;,
/// each closed by its name with a slash, or all alike by &lt;/&gt;. Anything else between angle brackets is shown as it stands.
/// </summary>
internal static class TextMarkup
{
    /// <summary>Fills <paramref name="looks"/> with the looks in use and <paramref name="lookOf"/> with one index per visible character.</summary>
    public static string Read(string source, TextLook look, List<TextLook> looks, List<short> lookOf, bool readsMarks)
    {
        looks.Clear();
        lookOf.Clear();
        looks.Add(look);
        if (!readsMarks || !source.Contains('<', StringComparison.Ordinal))
        {
            for (var index = 0; index < source.Length; index++)
            {
                lookOf.Add(0);
            }

            return source;
        }

        var text = new StringBuilder(source.Length);
        var open = new Stack<short>();
        short current = 0;
        for (var index = 0; index < source.Length; index++)
        {
            var end = source[index] == '<' ? source.IndexOf('>', index) : -1;
            if (end > index + 1)
            {
                var mark = source.AsSpan(index + 1, end - index - 1);
                if (mark[0] == '/' && open.Count > 0)
                {
                    current = open.Pop();
                    index = end;
                    continue;
                }

                if (TryApply(mark, looks[current], out var changed))
                {
                    open.Push(current);
                    current = (short)looks.Count;
                    looks.Add(changed);
                    index = end;
                    continue;
                }
            }

            text.Append(source[index]);
            lookOf.Add(current);
        }

        return text.ToString();
    }

    private static bool TryApply(ReadOnlySpan<char> mark, TextLook look, out TextLook changed)
    {
        changed = look;
        var split = mark.IndexOf('=');
        var name = split < 0 ? mark : mark[..split];
        var value = split < 0 ? "" : mark[(split + 1)..].Trim('"').ToString();
        switch (name)
        {
            case "b":
                changed.IsBold = true;
                return true;
            case "color" when Rgba.TryParse(value, CultureInfo.InvariantCulture, out var color):
                changed.Color = color;
                return true;
            case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var size):
                changed.Size = size;
                return true;
            case "style" when Assets.Find<TextStyle>(value) is { } style:
                changed = TextLook.Of(style) with { Link = look.Link };
                return true;
            case "link" when value.Length > 0:
                changed.Link = value;
                changed.IsBold = true;
                if (Rgba.Named("link") is { } linkColor)
                {
                    changed.Color = linkColor;
                }

                return true;
            default:
                return false;
        }
    }
}

/// <summary>All that can change from letter to letter within one text.</summary>
internal record struct TextLook(Font? Font, float Size, bool IsBold, Rgba Color, Stroke Outline, string? Link = null)
{
    public static TextLook Of(TextStyle style) => new(style.Font, style.Size, style.Bold, style.Color, style.Outline);
}
