using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows text: marked up, wrapped, with links, in every language the fonts know.</summary>
[ShortForm("Style")]
public class Label : Graphic, IMindsSize, IChecksContent
{
    private readonly TextLayout _layout = new();

    [Authored]
    private TextStyle? _style;

    [Authored]
    private string _text = "";

    [Authored]
    private string _key = "";

    [Authored]
    private float _size;

    private bool _isShaped;
    private bool _isWrapped;

    public Label() => IsTarget = false;

    public TextStyle? Style
    {
        get => _style;
        set
        {
            _style = value;
            Refresh();
        }
    }

    public string Text
    {
        get => _key.Length > 0 ? TextSource.Find?.Invoke(_key) ?? _key : _text;
        set
        {
            value ??= "";
            if (_key.Length == 0 && _text == value)
            {
                return;
            }

            (_text, _key) = (value, "");
            Refresh();
        }
    }

    /// <summary>Shows the text of a key instead, in the player's language.</summary>
    public string Key
    {
        get => _key;
        set
        {
            _key = value;
            Refresh();
        }
    }

    /// <summary>The height of the letters in units; the style's own while it is 0.</summary>
    public float Size
    {
        get => _size > 0 ? _size : ActualStyle?.Size ?? 16;
        set
        {
            if (_size != value)
            {
                _size = value;
                Refresh();
            }
        }
    }

    [Authored]
    public Alignment Align
    {
        get;
        set
        {
            field = value;
            _isWrapped = false;
        }
    }

    = Alignment.Left;

    /// <summary>Whether long text goes on in the next line instead of beyond the rectangle.</summary>
    [Authored]
    public bool Wraps
    {
        get;
        set
        {
            field = value;
            _isWrapped = false;
        }
    }

    = true;

    /// <summary>Text that needs more lines ends in an ellipsis; 0 lets it have as many as it takes.</summary>
    [Authored]
    public int MostLines
    {
        get;
        set
        {
            field = value;
            _isWrapped = false;
        }
    }

    /// <summary>Whether marks such as &lt;b&gt; are read; a text that the player writes is shown as it stands.</summary>
    [Authored]
    public bool ReadsMarks
    {
        get;
        set
        {
            field = value;
            _isShaped = false;
        }
    }

    = true;

    /// <summary>Letters after these are not shown yet; nothing moves when they appear.</summary>
    public int VisibleCharacters { get; set; } = int.MaxValue;

    /// <summary>How many letters there are to show, without marks.</summary>
    public int CharacterCount => Shaped.Text.Length;

    public int LineCount => Layout.LineCount;

    /// <summary>The room the text takes when nothing wraps it.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            Shaped.Wrap(float.MaxValue, 0, 0);
            _isWrapped = false;
            return _layout.Size;
        }
    }

    /// <summary>The text as it is laid out now.</summary>
    public TextLayout Layout
    {
        get
        {
            if (!_isWrapped || !_isShaped)
            {
                // A hair of slack, or text would wrap in the very rectangle that was made to measure.
                Shaped.Wrap(Wraps ? Rectangle.Size.X + 0.05f : float.MaxValue, Shares.X, MostLines);
                _isWrapped = true;
            }

            return _layout;
        }
    }

    /// <summary>The box around its lines, in own units.</summary>
    public Rect TextRect => Layout is { Glyphs.Count: > 0, Size: var size } layout
        ? new Rect(UpperLeft.X + layout.Glyphs.Min(glyph => glyph.X), UpperLeft.Y - size.Y, size.X, size.Y)
        : default;

    protected override Rgba OwnColor => ActualStyle?.Color ?? Rgba.Black;

    /// <summary>What is written to begin on the left begins on the right for those who read from there.</summary>
    private Vector2 Shares => Align.Shares() is var shares && Rectangle.BeginsRight ? shares with { X = 1 - shares.X } : shares;

    private TextStyle? ActualStyle => _style ?? Theme.Current?.Text;

    private TextLayout Shaped
    {
        get
        {
            if (!_isShaped)
            {
                var look = ActualStyle is { } style ? TextLook.Of(style) with { Size = Size, Color = Color } : default;
                _layout.Shape(Text, look, ActualStyle?.LineSpacing ?? 1, ReadsMarks);
                _isShaped = true;
                _isWrapped = false;
            }

            return _layout;
        }
    }

    /// <summary>The corner from which the layout is drawn.</summary>
    private Vector2 UpperLeft
    {
        get
        {
            var (rect, layout, shares) = (Rectangle.Rect, Layout, Shares);
            var free = rect.Height - layout.Size.Y;

            // A single line looks centred when its capitals are.
            var down = layout.LineCount == 1 && shares.Y == 0.5f
                ? ((rect.Height + layout.CapitalHeight) / 2) - layout.FirstBaseline
                : free * shares.Y;
            var across = Wraps ? 0 : (rect.Width - layout.Size.X) * shares.X;
            return new Vector2(rect.XMin + across, rect.YMax - down);
        }
    }

    /// <summary>The link under a point of the screen, with its id and the words shown.</summary>
    public TextLink? FindLink(Vector2 screenPoint) => Layout.FindLink(FromUpperLeft(screenPoint));

    /// <summary>Reads the text again; called when the language or a font has changed.</summary>
    public void Refresh()
    {
        _isShaped = false;
        if (IsActiveAndEnabled)
        {
            LayoutSystem.MarkContentOf(Rectangle);
        }
    }

    public override float NaturalSize(int axis) => axis == 0 ? Shaped.FullWidth : Layout.Size.Y;

    public void OnResized() => _isWrapped = false;

    public void CheckContent(Action<string, string> report)
    {
        if (_key.Length > 0 && TextSource.Find is { } find && find(_key) is null)
        {
            report(nameof(Key), $"there is no text for \"{_key}\"");
        }
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        LayoutSystem.MarkContentOf(Rectangle);
    }

    protected override void OnColorChanged(Rgba previous)
    {
        for (var index = 0; index < _layout.Looks.Count; index++)
        {
            if (_layout.Looks[index].Color == previous)
            {
                _layout.Looks[index] = _layout.Looks[index] with { Color = Color };
            }
        }
    }

    protected internal override void Draw(CanvasPainter painter)
    {
        if (Layout.Glyphs.Count > 0)
        {
            painter.DrawText(_layout, UpperLeft, VisibleCharacters);
        }
    }

    /// <summary>The gap before a character, in own units: x, top and foot of the line.</summary>
    internal (float X, float Top, float Bottom) FindGap(int character)
    {
        var corner = UpperLeft;
        var (x, top, bottom) = Layout.FindGap(character);
        return (corner.X + x, corner.Y - top, corner.Y - bottom);
    }

    /// <summary>The box of a letter in own units, or null where it shows nothing.</summary>
    internal Rect? FindLetter(int character)
    {
        // Arabic letters are drawn in several pieces: their dots take no room of their own.
        var pieces = Layout.Glyphs.Where(glyph => glyph.Character == character).Select(glyph => (PlacedGlyph?)glyph);
        if (pieces.MaxBy(glyph => glyph!.Value.Advance) is not { } letter)
        {
            return null;
        }

        var (_, top, bottom) = FindGap(character + 1);
        return new Rect(UpperLeft.X + letter.X, bottom, letter.Advance, top - bottom);
    }

    internal int FindCharacter(Vector2 screenPoint) => Layout.FindCharacter(FromUpperLeft(screenPoint));

    /// <summary>What is written there runs from the right.</summary>
    internal bool IsFromRight(int character) => Layout.IsFromRight(character);

    internal (int First, int Last) FindLineEnds(int character) => Layout.FindLineEnds(character);

    /// <summary>The character that stands as many lines further down, or up.</summary>
    internal int FindCharacterBeside(int character, int lines)
    {
        var (x, top, bottom) = Layout.FindGap(character);
        return Layout.FindCharacter(new Vector2(x, ((top + bottom) / 2) + (lines * (bottom - top))));
    }

    private Vector2 FromUpperLeft(Vector2 screenPoint)
    {
        var corner = UpperLeft;
        var local = Rectangle.ToLocal(screenPoint);
        return new Vector2(local.X - corner.X, corner.Y - local.Y);
    }
}
