/*
 * Checks text layout without a window: mixed writing directions, wrapping, links, shrinking, and
 * the joining of letters and marks. StartWithFonts loads the game's own content for its fonts, and
 * Write makes a label wide enough for the text to stay in one line. Tests then narrow the label or
 * read the glyphs in Layout, where Character is a glyph's index in the text.
 */
using System.Numerics;

namespace Bramblemane.Engine.Tests;

public class TextTests
{
    // Capitals stand for right-to-left letters here, as they would be typed; the result is what is seen from left to right.
    [Theory]
    [InlineData("the ABC ride", "the CBA ride")]
    [InlineData("ABC the DEF", "FED the CBA")]
    [InlineData("ABC 12:40 DEF", "FED 12:40 CBA")]
    [InlineData("a sign (ABC) here", "a sign (CBA) here")]
    [InlineData("ABC (x) DEF", "FED (x) CBA")]
    [InlineData("ABC [bob!] DEF", "FED bob! CBA")]
    [InlineData("rides [ABC 7] 3 times", "rides 7 CBA 3 times")]
    [InlineData("rides ABC 7 3 times", "rides 3 7 CBA times")]
    public void Mixed_directions_read_as_their_readers_expect(string typed, string seen)
    {
        using var run = StartWithFonts();
        // Brackets stand for the Unicode isolate marks U+2068 and U+2069, which set a stretch of
        // text apart from the direction around it. One character replaces one, so indexes stay the
        // same.
        var text = typed.Replace("[", "\u2068").Replace("]", "\u2069");
        // Maps A to the Hebrew letter alef, B to the one after it and so on. The label gets real
        // right-to-left letters while text keeps the capitals.
        var label = Write(string.Concat(text.Select(letter => char.IsAsciiLetterUpper(letter) ? (char)(letter - 'A' + 'א') : letter)));

        // Sorts glyphs from left to right and looks each one up in the text with capitals. A
        // parenthesis in right-to-left text is drawn mirrored, so it is swapped to what the eye
        // sees; isolate marks are invisible and dropped.
        var letters = label.Layout.Glyphs.OrderBy(glyph => glyph.X).Select(glyph => text[glyph.Character] switch
        {
            '(' when glyph.IsRightToLeft => ')',
            ')' when glyph.IsRightToLeft => '(',
            '\u2068' or '\u2069' => '\0',
            var letter => letter,
        }).Where(letter => letter != '\0');

        Assert.Equal(seen, string.Concat(letters));
    }

    [Fact]
    public void Text_wraps_measures_and_finds_its_links_without_a_window()
    {
        using var run = StartWithFonts();
        var label = Write("Meet me by the <link=mill>old mill beyond the orchard</link>, and bring <b>two</b> carrots!");
        // Taken while the label is wide; the last assertion shows that neither wrapping nor
        // cutting changes the wanted size.
        var full = label.PreferredSize;
        label.Rectangle.Size = new Vector2(180, 100);

        Assert.True(label.LineCount >= 3);
        // Marks such as link and b are not counted as characters.
        Assert.Equal("Meet me by the old mill beyond the orchard, and bring two carrots!".Length, label.CharacterCount);
        Assert.All(label.Layout.Glyphs, glyph => Assert.InRange(glyph.X + glyph.Advance, 0, 181));
        var boxes = label.Layout.Links;
        // The link runs over a line break and so has a box for each line it touches, and every one
        // must lead to the same id.
        Assert.True(boxes.Count >= 2);
        Assert.All(boxes, box => Assert.Equal("mill", label.FindLink(OnScreen(label, box.Box.Center))?.Id));
        Assert.Null(label.FindLink(OnScreen(label, new Vector2(3, 3))));

        // A rectangle as wide as the text wants holds it in one line; a narrower one with one line ends in dots.
        label.Rectangle.Size = new Vector2(full.X, 30);
        Assert.Equal(1, label.LineCount);
        label.MostLines = 1;
        label.Rectangle.Size = new Vector2(100, 30);
        Assert.Equal(1, label.LineCount);
        Assert.InRange(label.Layout.Size.X, 60, 100);
        Assert.Equal(full, label.PreferredSize);
    }

    [Fact]
    public void Letters_get_smaller_where_a_word_is_longer_than_its_line()
    {
        using var run = StartWithFonts();
        var label = Write("Rote Sommersprossen");
        label.Rectangle.Size = new Vector2(2000, 100);
        var (full, height) = (label.Layout.Size, label.Layout.Size.Y);
        // At 60 percent of the full width the long second word no longer fits a line at its normal
        // size.
        label.Rectangle.Size = new Vector2(full.X * 0.6f, 100);
        Assert.Equal((2, false), (label.LineCount, label.Layout.IsCut));
        // Two lines of full-sized letters would be twice as high, so staying below 1.99 shows that
        // the letters shrank.
        Assert.InRange(label.Layout.Size.Y, height, height * 1.99f);

        // With room again, or where the player writes, letters are as large as ever.
        label.Rectangle.Size = new Vector2(2000, 100);
        Assert.Equal(full.X, label.Layout.Size.X, 0.01f);
        // Without marks the text is taken as the player writes it: it keeps its size and is cut
        // instead.
        label.ReadsMarks = false;
        label.Rectangle.Size = new Vector2(full.X * 0.6f, 100);
        Assert.True(label.Layout.IsCut);
    }

    [Fact]
    public void Arabic_letters_join_and_marks_stay_with_their_letter()
    {
        using var run = StartWithFonts();
        var joined = Write("مرحبا").Layout.Glyphs.Select(glyph => glyph.Id).ToArray();
        var single = "مرحبا".SelectMany(letter => Write(letter.ToString()).Layout.Glyphs).Select(glyph => glyph.Id).ToArray();
        // Letters inside a word take other shapes than letters alone. Both lists are sorted, so
        // that a mere difference in order cannot pass for joining.
        Assert.NotEqual(single.Order(), joined.Order());

        // Six pairs of a letter and a combining accent: letters have even indexes, accents odd
        // ones.
        var accented = Write("e\u0301e\u0301e\u0301e\u0301e\u0301e\u0301");
        accented.Rectangle.Size = new Vector2(20, 100);
        Assert.True(accented.LineCount > 1);
        var lines = accented.Layout.Glyphs.GroupBy(glyph => glyph.Y);
        // A line that began with an accent torn from its letter would have an odd lowest index.
        Assert.All(lines, line => Assert.Equal(0, line.Min(glyph => glyph.Character) % 2));
    }

    private static GameRun StartWithFonts()
    {
        var run = GameRun.OfEmptyScene();
        // The game's types must be known before its content is loaded, since the content names
        // them.
        ContentTypes.AddFrom(typeof(Bramblemane.Game.BramblemaneGame).Assembly);
        Assets.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        return run;
    }

    private static Label Write(string text)
    {
        var label = RectTransform.Create("label").SceneObject.Add<Label>();
        label.Rectangle.Size = new Vector2(2000, 100);
        label.Align = Alignment.TopLeft;
        label.Text = text;
        return label;
    }

    /// <summary>
    /// Layout measures down from the upper left corner while the rectangle's Y goes up, hence the
    /// subtraction from YMax.
    /// </summary>
    private static Vector2 OnScreen(Label label, Vector2 fromUpperLeft)
    {
        var rect = label.Rectangle.Rect;
        var place = label.Rectangle.ToWorld(new Vector3(rect.XMin + fromUpperLeft.X, rect.YMax - fromUpperLeft.Y, 0));
        return new Vector2(place.X, place.Y);
    }
}
