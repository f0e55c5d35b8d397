/*
 * Lays out text in two stages. Shape reads the marks, splits the text at line feeds, and has
 * HarfBuzz shape each run of one font face, look and level; this fills the glyphs, the runs and
 * the width of each character. Wrap uses these to find line ends, and PlaceLine and Finish write
 * the glyphs, links and lines. It can be called again with another width without shaping anew.
 * After each Shape, Wrap must run before the results and the Find methods fit the new text.
 */
using System.Globalization;
using System.Numerics;
using HarfBuzz = HarfBuzzSharp;

namespace Bramblemane.Engine;

/// <summary>
/// Where every glyph of a text goes, in units, from its upper left corner with y down. Works the same without a window.
/// Shape a text once, then wrap it as often as its room changes.
/// </summary>
public sealed class TextLayout
{
    private const char Ellipsis = '…';

    /// <summary>Smaller letters could not be read any more; a word that is still too long is torn.</summary>
    private const float SmallestScale = 0.6f;

    /// <summary>
    /// Shared by all layouts and refilled for each run, so only one thread may shape at a time.
    /// </summary>
    private static readonly HarfBuzz.Buffer Buffer = new();

    private readonly List<ShapedGlyph> _shaped = [];
    private readonly List<Run> _runs = [];
    private readonly List<Paragraph> _paragraphs = [];
    /// <summary>
    /// For each character of the text, the index of its look in Looks.
    /// </summary>
    private readonly List<short> _lookOf = [];
    /// <summary>
    /// Scratch for PlaceLine: the runs of the line being placed, put by ReorderRuns into the order
    /// they are seen.
    /// </summary>
    private readonly List<Run> _lineRuns = [];
    private readonly List<Line> _lines = [];
    /// <summary>
    /// Width per character, at the current scale. Where several characters form one cluster, the
    /// first holds the whole width and the others 0. May be longer than the text, as it is kept
    /// between calls.
    /// </summary>
    private float[] _advances = [];
    private byte[] _levels = [];
    private float _spacing = 1;
    /// <summary>
    /// Kept at full size, whatever the scale, so that Wrap always works out the shrinking from the
    /// original letters.
    /// </summary>
    private float _widestWord;
    /// <summary>
    /// The scale now contained in the looks, the advances and the shaped glyphs.
    /// </summary>
    private float _scale = 1;
    /// <summary>
    /// The text is typed by the player: marks are not read, letters never shrink, and even an empty
    /// text has a line.
    /// </summary>
    private bool _isWritten;

    /// <summary>The text without its marks.</summary>
    public string Text { get; private set; } = "";

    /// <summary>The width it takes when nothing wraps it.</summary>
    public float FullWidth { get; private set; }

    /// <summary>
    /// The width of the widest line, not the room given, and the height of all lines.
    /// </summary>
    public Vector2 Size { get; private set; }

    public int LineCount => _lines.Count;

    /// <summary>For want of room it ends in an ellipsis, or one of its words is torn in two.</summary>
    public bool IsCut { get; private set; }

    /// <summary>One box per line and direction; a wrapped link has several.</summary>
    public List<TextLink> Links { get; } = [];

    /// <summary>In the order they are drawn: line by line, from left to right.</summary>
    public List<PlacedGlyph> Glyphs { get; } = [];

    /// <summary>
    /// Sizes in here change with the scale; the first look also sets the height of lines without
    /// letters.
    /// </summary>
    internal List<TextLook> Looks { get; } = [];

    /// <summary>From the top to the first line's foot.</summary>
    internal float FirstBaseline => _lines.Count == 0 ? 0 : _lines[0].Baseline;

    internal float CapitalHeight => Looks.Count > 0 && Looks[0].Font?.Face(Looks[0].IsBold) is { } face ? face.CapitalHeight * Looks[0].Size : 0;

    internal void Shape(string source, TextLook look, float lineSpacing, bool readsMarks = true)
    {
        _shaped.Clear();
        _runs.Clear();
        _paragraphs.Clear();
        (_spacing, _scale, _isWritten) = (lineSpacing, 1, !readsMarks);
        FullWidth = _widestWord = 0;
        Text = look.Font is null ? "" : TextMarkup.Read(source, look, Looks, _lookOf, readsMarks);
        if (_advances.Length < Text.Length)
        {
            Array.Resize(ref _advances, Math.Max(32, Text.Length * 2));
            Array.Resize(ref _levels, _advances.Length);
        }

        // ShapeRun adds to the advances, so leftovers of the last text would widen this one.
        Array.Clear(_advances);
        var start = 0;

        // What is written in has a line to begin in.
        var hasLines = Text.Length > 0 || (_isWritten && Looks.Count > 0);
        // The comparison includes the length, so that a line feed at the end still opens an empty
        // paragraph: "a\n" gives the paragraphs 0 to 1 and 2 to 2.
        while (hasLines && start <= Text.Length)
        {
            var end = Text.IndexOf('\n', start);
            end = end < 0 ? Text.Length : end;
            ShapeParagraph(start, end);
            start = end + 1;
        }
    }

    /// <summary>
    /// Breaks the shaped text into lines no longer than <paramref name="width"/>; 0 lines are as many as it takes.
    /// Where a word is longer than a line, all letters get smaller, but not under the player's hands.
    /// </summary>
    internal void Wrap(float width, float alignment, int mostLines)
    {
        Glyphs.Clear();
        Links.Clear();
        _lines.Clear();
        IsCut = false;
        // If the widest word takes 200 and the width is 150, the scale is 0.75. At a width of 100
        // it stops at 0.6, the word still takes 120, and FindLineEnd tears it.
        ScaleTo(!_isWritten && width > 0 && _widestWord > width ? MathF.Max(SmallestScale, width / _widestWord) : 1);
        var y = 0f;
        foreach (var paragraph in _paragraphs)
        {
            var start = paragraph.Start;
            // Runs at least once, so an empty paragraph gets its line too.
            do
            {
                var end = FindLineEnd(start, paragraph.End, width);
                var isLast = mostLines > 0 && _lines.Count == mostLines - 1;
                // Text is left over either in this paragraph or in those after it.
                var isCut = isLast && (end < paragraph.End || paragraph.End < Text.Length);
                IsCut |= isCut || (end < paragraph.End && Text[end - 1] is not (' ' or '-'));

                // The caret follows a space that was only just typed.
                var lastShown = isCut ? MakeRoomForEllipsis(start, end, width)
                    : _isWritten && end == paragraph.End ? end
                    : TrimEnd(start, end);
                PlaceLine(paragraph, start, lastShown, isCut, ref y);
                if (isLast)
                {
                    Finish(width, alignment, y);
                    return;
                }

                // Goes on from the real end, not from the last shown character, so spaces trimmed
                // at the break do not begin the next line.
                start = end;
            }
            while (start < paragraph.End);
        }

        Finish(width, alignment, y);
    }

    /// <summary>The link at a point counted from the upper left corner, y down.</summary>
    public TextLink? FindLink(Vector2 point)
    {
        foreach (var link in Links)
        {
            if (link.Box.Contains(point))
            {
                return link;
            }
        }

        return null;
    }

    /// <summary>The place of the gap before a character: its x, and the top and foot of its line.</summary>
    internal (float X, float Top, float Bottom) FindGap(int character)
    {
        var line = FindLine(character);
        // Holds if no glyph of the line stands before the gap: the edge where the line begins.
        var x = line.IsRightToLeft ? line.Left + line.Width : line.Left;
        var nearest = -1;
        for (var index = line.FirstGlyph; index < line.LastGlyph; index++)
        {
            var glyph = Glyphs[index];
            // Takes the last character before the gap and stands at the side where its glyph ends.
            // Inside a ligature that is the end of the whole glyph.
            if (glyph.Character < character && glyph.Character >= nearest)
            {
                nearest = glyph.Character;
                x = glyph.IsRightToLeft ? glyph.X : glyph.X + glyph.Advance;
            }
        }

        return (x, line.Top, line.Top + line.Height);
    }

    internal bool IsFromRight(int character) => FindLine(character).IsRightToLeft;

    /// <summary>The first and the last gap of the line that has the gap before a character.</summary>
    internal (int First, int Last) FindLineEnds(int character)
    {
        var line = FindLine(character);
        return (line.Start, line.End);
    }

    /// <summary>The gap between two characters that lies nearest to a point.</summary>
    internal int FindCharacter(Vector2 point)
    {
        var best = 0;
        var bestDistance = float.MaxValue;
        for (var character = 0; character <= Text.Length; character++)
        {
            var (x, top, bottom) = FindGap(character);
            // Height counts a thousandfold, so the line is chosen first and the x only decides
            // within it: 2 units below a line weigh as much as 2000 beside a gap.
            var distance = MathF.Abs(x - point.X) + (point.Y < top ? (top - point.Y) * 1000 : point.Y > bottom ? (point.Y - bottom) * 1000 : 0);
            if (distance < bestDistance)
            {
                (best, bestDistance) = (character, distance);
            }
        }

        return best;
    }

    /// <summary>
    /// Lines are in text order, so the first that ends at or after the character has it. A gap
    /// where a word was torn belongs to the upper line, and one behind trimmed spaces to the next.
    /// Past the last end it is the last line, and without lines an empty one.
    /// </summary>
    private Line FindLine(int character)
    {
        foreach (var line in _lines)
        {
            if (character <= line.End)
            {
                return line;
            }
        }

        return _lines.Count == 0 ? default : _lines[^1];
    }

    /// <summary>
    /// Cuts a paragraph into runs and shapes them, then measures its words. The end does not
    /// include the line feed.
    /// </summary>
    private void ShapeParagraph(int start, int end)
    {
        var length = end - start;

        // An empty line runs as the one above it, or arrow keys would turn back there.
        var isRightToLeft = length == 0 && _paragraphs.Count > 0
            ? _paragraphs[^1].IsRightToLeft
            : TextDirection.FindLevels(Text.AsSpan(start, length), _levels.AsSpan(start, length));
        var firstRun = _runs.Count;
        FontFace? previous = null;
        var runStart = start;
        var position = start;
        while (position < end)
        {
            var character = char.IsSurrogatePair(Text, position) ? char.ConvertToUtf32(Text, position) : Text[position];
            var face = ChooseFace(character, Looks[_lookOf[position]], previous);
            // HarfBuzz shapes with one font and one direction at a time, and a run has one look,
            // so a change in any of the three ends it.
            if (position > runStart && (face != previous || _lookOf[position] != _lookOf[runStart] || _levels[position] != _levels[runStart]))
            {
                ShapeRun(runStart, position, previous!);
                runStart = position;
            }

            previous = face;
            // A surrogate pair is one letter and is stepped over whole.
            position += character > char.MaxValue ? 2 : 1;
        }

        if (previous is not null)
        {
            ShapeRun(runStart, end, previous);
        }

        var (width, word) = (0f, 0f);
        for (var index = start; index < end; index++)
        {
            width += _advances[index];
            // A space does not count, since it may hang over the end of a line; a hyphen belongs
            // to the word before it.
            word += Text[index] == ' ' ? 0 : _advances[index];
            _widestWord = MathF.Max(_widestWord, word);
            word = CanBreakAfter(index, end) ? 0 : word;
        }

        FullWidth = MathF.Max(FullWidth, width);
        _paragraphs.Add(new Paragraph(start, end, firstRun, _runs.Count, isRightToLeft));
    }

    /// <summary>
    /// Looks, advances and shaped glyphs must change together, or line breaks and drawn letters
    /// would no longer match. The runs hold only indices and stay valid.
    /// </summary>
    private void ScaleTo(float scale)
    {
        if (scale == _scale)
        {
            return;
        }

        // Relative to what is already applied: going back from 0.6 to 1 multiplies by about 1.67.
        var change = scale / _scale;
        _scale = scale;
        for (var index = 0; index < Looks.Count; index++)
        {
            Looks[index] = Looks[index] with { Size = Looks[index].Size * change };
        }

        for (var index = 0; index < Text.Length; index++)
        {
            _advances[index] *= change;
        }

        for (var index = 0; index < _shaped.Count; index++)
        {
            var glyph = _shaped[index];
            _shaped[index] = glyph with { Advance = glyph.Advance * change, OffsetX = glyph.OffsetX * change, OffsetY = glyph.OffsetY * change };
        }
    }

    private static FontFace? ChooseFace(int character, TextLook look, FontFace? previous)
    {
        // Marks and spaces stay with the letter they follow, or a word would fall apart.
        var category = CharUnicodeInfo.GetUnicodeCategory(character);
        var follows = category is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpaceSeparator or UnicodeCategory.Format;
        // Format characters stay without asking for a glyph; marks and spaces only stay if the
        // face has them.
        return follows && previous is not null && (category == UnicodeCategory.Format || previous.Has(character))
            ? previous
            : look.Font?.FaceFor(character, look.IsBold);
    }

    private void ShapeRun(int start, int end, FontFace face)
    {
        var level = _levels[start];
        var look = _lookOf[start];
        Buffer.ClearContents();
        // The whole text is passed with a range, so letters are shaped knowing their neighbours,
        // and clusters come back as indices into Text.
        Buffer.AddUtf16(Text.AsSpan(), start, end - start);
        Buffer.GuessSegmentProperties();
        // Set after the guess, so that the level decides the direction and only script and
        // language are guessed.
        Buffer.Direction = level % 2 == 1 ? HarfBuzz.Direction.RightToLeft : HarfBuzz.Direction.LeftToRight;
        face.Shaper.Shape(Buffer);
        var infos = Buffer.GetGlyphInfoSpan();
        var positions = Buffer.GetGlyphPositionSpan();
        // From font units to layout units: at size 20 with 1000 units per em, an advance of 500
        // becomes 10.
        var scale = Looks[look].Size / face.UnitsPerEm;
        _runs.Add(new Run(start, end, _shaped.Count, infos.Length, level, look, face));
        // HarfBuzz gives the glyphs from left to right even for a run from the right, where the
        // characters then count down. PlaceLine can therefore just put them side by side.
        for (var index = 0; index < infos.Length; index++)
        {
            var character = (int)infos[index].Cluster;
            var advance = (Text[character] == ' ' ? face.SpaceWidth : positions[index].XAdvance) * scale;
            _advances[character] += advance;
            // Fonts count y upwards and the layout downwards, hence the minus.
            _shaped.Add(new ShapedGlyph((ushort)infos[index].Codepoint, character, advance, positions[index].XOffset * scale, -positions[index].YOffset * scale));
        }
    }

    /// <summary>
    /// Returns the index after the line's last character. With letters of 10 and a width of 50,
    /// "abc defgh" overflows at the "e", and the line ends at 4, after the space.
    /// </summary>
    private int FindLineEnd(int start, int end, float width)
    {
        var used = 0f;
        var lastBreak = -1;
        for (var index = start; index < end; index++)
        {
            var character = Text[index];
            // The small allowance takes up rounding, and a space never overflows, so any number of
            // them can hang at the end.
            if (used + _advances[index] > width + 0.01f && character != ' ')
            {
                return lastBreak > start ? lastBreak : KeepTogether(start, index);
            }

            used += _advances[index];
            if (CanBreakAfter(index, end))
            {
                lastBreak = index + 1;
            }
        }

        return end;
    }

    /// <summary>
    /// Breaks come after a space, a hyphen, or a character from U+3000 up to the surrogates, unless
    /// a full stop or comma of that script follows, which must not begin a line.
    /// </summary>
    private bool CanBreakAfter(int index, int end) => Text[index] is ' ' or '-'
        || (Text[index] is >= '\u3000' and < '\ud800' && (index + 1 >= end || Text[index + 1] is not ('。' or '、')));

    /// <summary>A word longer than a line is cut between letters, never within one that is made of several characters.</summary>
    private int KeepTogether(int start, int cut)
    {
        var whole = start;
        while (whole < cut && whole + StringInfo.GetNextTextElementLength(Text, whole) is var next && next <= cut)
        {
            whole = next;
        }

        // Takes the first letter even if it does not fit; otherwise Wrap would never get past it.
        return whole > start ? whole : start + StringInfo.GetNextTextElementLength(Text, start);
    }

    private int TrimEnd(int start, int end)
    {
        while (end > start && Text[end - 1] == ' ')
        {
            end--;
        }

        return end;
    }

    /// <summary>
    /// Finds how much of the last line can be shown before the dots, cutting between letters and
    /// not only between words. With a width of 100, dots of 12 and letters of 10, the ninth would
    /// reach 90 of 88, so 8 remain.
    /// </summary>
    private int MakeRoomForEllipsis(int start, int end, float width)
    {
        var look = Looks[_lookOf[Math.Min(start, _lookOf.Count - 1)]];
        var room = width - EllipsisOf(look).Advance;
        var used = 0f;
        for (var index = start; index < end; index++)
        {
            used += _advances[index];
            if (used > room)
            {
                return TrimEnd(start, KeepTogether(start, index));
            }
        }

        return TrimEnd(start, end);
    }

    /// <summary>
    /// Without a face that has the sign the width is 0 and the face null, so no room is kept and
    /// PlaceEllipsis adds nothing.
    /// </summary>
    private static (FontFace? Face, ushort Glyph, float Advance) EllipsisOf(TextLook look) =>
        look.Font?.FaceFor(Ellipsis, look.IsBold) is { } face && face.Shaper.TryGetGlyph(Ellipsis, out var glyph)
            ? (face, (ushort)glyph, face.Shaper.GetHorizontalGlyphAdvance(glyph) * look.Size / face.UnitsPerEm)
            : default;

    /// <summary>
    /// Places the characters from start up to but not including end on one line, and moves y to the
    /// top of the next. Positions begin at x 0 until Finish shifts them.
    /// </summary>
    private void PlaceLine(Paragraph paragraph, int start, int end, bool isCut, ref float y)
    {
        _lineRuns.Clear();
        var (ascent, descent) = (0f, 0f);
        for (var index = paragraph.FirstRun; index < paragraph.LastRun; index++)
        {
            var run = _runs[index];
            // A run that wraps meets several lines; the check on each glyph below picks the part
            // for this one.
            if (run.Start < end && run.End > start)
            {
                _lineRuns.Add(run);
                Measure(Looks[run.Look], ref ascent, ref descent);
            }
        }

        if (_lineRuns.Count == 0)
        {
            Measure(Looks[0], ref ascent, ref descent);
        }

        ReorderRuns();
        // The baseline does not depend on the spacing, so extra height goes below the letters.
        var (x, baseline, height) = (0f, y + ascent, (ascent + descent) * _spacing);
        var firstGlyph = Glyphs.Count;
        // A line from the right ends on its left, so there the dots come before the runs.
        if (isCut && paragraph.IsRightToLeft)
        {
            PlaceEllipsis(ref x, baseline, end);
        }

        foreach (var run in _lineRuns)
        {
            var runStart = x;
            for (var index = run.FirstGlyph; index < run.FirstGlyph + run.GlyphCount; index++)
            {
                var glyph = _shaped[index];
                if (glyph.Character < start || glyph.Character >= end)
                {
                    continue;
                }

                Glyphs.Add(new PlacedGlyph(run.Face, glyph.Id, x, glyph.OffsetX, baseline + glyph.OffsetY, glyph.Advance, glyph.Character, run.Look, run.Level % 2 == 1));
                x += glyph.Advance;
            }

            if (Looks[run.Look].Link is { } link && x > runStart)
            {
                // The text is that of the whole run, even if the box covers only the part on this
                // line.
                Links.Add(new TextLink(link, Text[run.Start..run.End], new Rect(runStart, y, x - runStart, ascent + descent), baseline));
            }
        }

        if (isCut && !paragraph.IsRightToLeft)
        {
            PlaceEllipsis(ref x, baseline, end);
        }

        _lines.Add(new Line(firstGlyph, Glyphs.Count, Links.Count, start, end, paragraph.IsRightToLeft, 0, x, y, height, baseline));
        y += height;
    }

    private void PlaceEllipsis(ref float x, float baseline, int character)
    {
        var look = _lookOf[Math.Clamp(character - 1, 0, _lookOf.Count - 1)];
        if (EllipsisOf(Looks[look]) is (not null, _, _) dots)
        {
            // The dots carry the last shown character, so in a text that appears letter by letter
            // they come with it.
            Glyphs.Add(new PlacedGlyph(dots.Face, dots.Glyph, x, 0, baseline, dots.Advance, Math.Max(0, character - 1), look, false));
            x += dots.Advance;
        }
    }

    /// <summary>Heights come from the text's own font, so that one foreign word does not spread the lines.</summary>
    private static void Measure(TextLook look, ref float ascent, ref float descent)
    {
        if (look.Font?.Face(look.IsBold) is { } face)
        {
            ascent = MathF.Max(ascent, face.Ascent * look.Size);
            descent = MathF.Max(descent, face.Descent * look.Size);
        }
    }

    /// <summary>
    /// Turns stretches of runs around, from the highest level down to 1, until they stand as they
    /// are seen. For a word, a number and a word at levels 1, 2, 1, the pass for 2 changes nothing
    /// and the pass for 1 swaps the words around the number. Glyphs inside a run are already in
    /// order.
    /// </summary>
    private void ReorderRuns()
    {
        var highest = 0;
        foreach (var run in _lineRuns)
        {
            highest = Math.Max(highest, run.Level);
        }

        for (var level = highest; level > 0; level--)
        {
            for (var first = 0; first < _lineRuns.Count; first++)
            {
                var last = first;
                while (last < _lineRuns.Count && _lineRuns[last].Level >= level)
                {
                    last++;
                }

                if (last > first)
                {
                    _lineRuns.Reverse(first, last - first);
                    first = last;
                }
            }
        }
    }

    private void Finish(float width, float alignment, float height)
    {
        var widest = 0f;
        var firstLink = 0;
        foreach (var line in _lines)
        {
            widest = MathF.Max(widest, line.Width);
        }

        // Without a limit on the width, lines are aligned within the widest of them.
        var room = width < Rect.Everything.Width ? width : widest;
        for (var number = 0; number < _lines.Count; number++)
        {
            var line = _lines[number];
            // Alignment 0 keeps a line at the left, 0.5 centres it and 1 moves it to the right: a
            // line of 60 in a room of 100 shifts by 20 at 0.5.
            var shift = (room - line.Width) * alignment;
            for (var index = line.FirstGlyph; index < line.LastGlyph && shift != 0; index++)
            {
                Glyphs[index] = Glyphs[index] with { X = Glyphs[index].X + shift };
            }

            // Links are stored line by line, so those of this line lie between the last line's end
            // and its own.
            for (var index = firstLink; index < line.LastLink && shift != 0; index++)
            {
                Links[index] = Links[index] with { Box = Links[index].Box with { X = Links[index].Box.X + shift } };
            }

            firstLink = line.LastLink;
            _lines[number] = line with { Left = shift };
        }

        Size = new Vector2(widest, height);
    }

    /// <summary>
    /// Character is where the glyph's cluster begins in Text; widths and offsets are at the current
    /// scale.
    /// </summary>
    private readonly record struct ShapedGlyph(ushort Id, int Character, float Advance, float OffsetX, float OffsetY);

    /// <summary>
    /// Start and End count characters, while FirstGlyph points into the shaped glyphs, not the
    /// placed ones.
    /// </summary>
    private readonly record struct Run(int Start, int End, int FirstGlyph, int GlyphCount, byte Level, short Look, FontFace Face);

    private readonly record struct Paragraph(int Start, int End, int FirstRun, int LastRun, bool IsRightToLeft);

    /// <summary>
    /// FirstGlyph, LastGlyph and LastLink point into Glyphs and Links, the last ones exclusive. End
    /// leaves out trimmed spaces, and Left is only known after Finish.
    /// </summary>
    private readonly record struct Line(
        int FirstGlyph, int LastGlyph, int LastLink, int Start, int End, bool IsRightToLeft, float Left, float Width, float Top, float Height, float Baseline);
}

/// <summary>A glyph of a laid-out text; its character tells when a text that appears letter by letter reaches it.</summary>
public readonly record struct PlacedGlyph(
    FontFace Face, ushort Id, float X, float OffsetX, float Y, float Advance, int Character, short Look, bool IsRightToLeft);

/// <summary>A piece of a link: its id, the words shown, and its box from the text's upper left corner with y down.</summary>
public readonly record struct TextLink(string Id, string Text, Rect Box, float Baseline);
