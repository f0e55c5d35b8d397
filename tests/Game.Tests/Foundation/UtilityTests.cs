/*
 * Checks small helpers that stand apart from each other: weighted and random picks, mail
 * addresses, text and size formats, encodings, locale, scene searches, names and log output.
 * Helpers that log or search scenes need an open GameRun; the others are called directly. Picks
 * are tested with given draws where possible, and otherwise by what must hold for any draw.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

public class UtilityTests
{
    [Fact]
    public void A_weighted_pick_falls_to_each_item_as_often_as_its_weight_says()
    {
        using var run = GameRun.OfEmptyScene().ExpectErrors(2);

        // Running totals are 0, 5 and 10. Draws 0 to 5 give index 1 and 6 to 10 give index 2,
        // while the item of weight 0 is passed over even at draw 0.
        Assert.Equal(
            [1, 1, 1, 1, 1, 1, 2, 2, 2, 2, 2],
            Enumerable.Range(0, 11).Select(draw => Weighter.Pick([0, 5, 5], draw)));
        // Lists without a positive weight give -1. Three of the four do so, but only two errors
        // are expected, so one of them is refused silently.
        Assert.Equal([-1, -1, -1, 1], new int[][] { [], [0, 0], [-3], [0, 1] }.Select(Weighter.Weigh));
        Assert.All(run.Errors, error => Assert.Equal("Max points in the list is zero. ", error.Text));
    }

    /// <summary>
    /// A display name and surrounding white space are accepted. A line break inside is refused,
    /// since it would begin another header of the mail, and so is a host without a dot.
    /// </summary>
    [Theory]
    [InlineData("kit@lull.example", true)]
    [InlineData("Maud Fallow <maud.fallow@post.lull.example>", true)]
    [InlineData(" kit@lull.example\n", true)]
    [InlineData("kit@lull.example\nBcc: all@lull.example", false)]
    [InlineData(".kit@lull.example", false)]
    [InlineData("kit@-lull.example", false)]
    [InlineData("kit@lull", false)]
    [InlineData("", false)]
    public void Addresses_of_mail_are_told_from_slips(string text, bool expected) =>
        Assert.Equal(expected, ValidateEmail.Validate(text));

    [Theory]
    [InlineData("SuperRare", "Super Rare")]
    [InlineData("TimeLocked", "Time Locked")]
    [InlineData("Common", "Common")]
    [InlineData("AlpacaVillage2023", "Alpaca Village 2023")]
    public void Names_in_code_read_as_words(string name, string expected) => Assert.Equal(expected, name.SplitCase());

    /// <summary>
    /// The distance is to the stretch between the two ends: from the origin to the piece from (1,
    /// 0) to (2, 0) it is 1, though the endless line would pass through the origin. If both ends
    /// coincide, it is the distance to that point: 3 and 4 give 5.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, -1, -1, 1, 0)]
    [InlineData(0, 0, 1, 0, 2, 0, 1)]
    [InlineData(3, 4, 0, 0, 0, 0, 5)]
    public void The_way_to_a_line_ends_at_its_ends(float x, float y, float fromX, float fromY, float toX, float toY, float expected) =>
        Assert.Equal(expected, VectorUtils.DistanceToLine(new(x, y), new(fromX, fromY), new(toX, toY)));

    /// <summary>
    /// Units go up by 1024, so 1536 bytes are 1.5 KB. The smallest long has no positive counterpart
    /// and Math.Abs would throw on it; it is 8 times 2 to the 60th, hence -8 EB.
    /// </summary>
    [Theory]
    [InlineData(0, "0 B")]
    [InlineData(1023, "1023 B")]
    [InlineData(1536, "1.5 KB")]
    [InlineData(-1048576, "-1 MB")]
    [InlineData(long.MinValue, "-8 EB")]
    public void Sizes_read_in_their_largest_unit(long bytes, string expected) => Assert.Equal(expected, Utilities.GetBytesReadable(bytes));

    [Fact]
    public void Texts_are_encoded_as_everybody_else_does_it()
    {
        // The variant for URLs swaps "/" for "_" and "+" for "-" but keeps the padding. The plain
        // decoder refuses those substitutes.
        Assert.Equal(("Pz8/Pj4+Pw==", "Pz8_Pj4-Pw=="), (Base64.Encode("???>>>?", urlsafe: false), Base64.Encode("???>>>?", urlsafe: true)));
        Assert.Equal("???>>>?", Base64.DecodeAsString("Pz8_Pj4-Pw==", urlsafe: true));
        Assert.Throws<FormatException>(() => Base64.Decode("Pz8_", urlsafe: false));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", MD5.Calculate("abc"));
    }

    /// <summary>
    /// Longer codes are cut to two letters, as fil becomes fi. A culture without a region gives
    /// "en" as its country, and the invariant culture gives "en" for both.
    /// </summary>
    [Theory]
    [InlineData("de-AT", "de", "at")]
    [InlineData("fil-PH", "fi", "ph")]
    [InlineData("ar", "ar", "en")]
    [InlineData("", "en", "en")]
    public void The_device_tells_language_and_country_in_two_letters(string culture, string language, string country)
    {
        var usual = (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture);
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = new CultureInfo(culture);
        // Both answers are taken before the cultures are put back, and the comparison comes last,
        // so a failed case does not leave its culture to later tests on this thread.
        var told = (NativeLocale.GetLanguage(), NativeLocale.GetCountryCode());
        (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = usual;

        Assert.Equal((language, country), told);
    }

    [Fact]
    public void Paths_are_sought_from_the_oldest_scene_on_and_components_from_the_first_and_then_the_newest()
    {
        using var run = GameRun.OfEmptyScene();
        var birds = new[] { "area", "map", "play" }.Select(name =>
        {
            SceneLoader.Create(name);
            return SceneObject.Create("bird", SceneObject.Create(name == "area" ? "oak" : "willow").Transform).Add<BoxBounds>().SceneObject;
        }).ToArray();

        // Both map and play hold a willow with a bird; the older scene, map, answers.
        Assert.Equal("map:willow/bird", Utilities.NicifySceneObjectName(Utilities.FindSceneObjectByPath("willow/bird")!));
        Assert.Null(Utilities.FindSceneObjectByPath("willow/bird/egg"));
        Assert.Same(birds[0].Transform, Utilities.FindTransform(birds[0].Transform.Parent!, "bird"));
        birds[0].Transform.Parent!.SceneObject.MoveTo(SceneLoader.Loaded[0]);
        // The oak now stands in the first scene, so its bird comes first. The other scenes follow
        // from the newest back, play before map.
        Assert.Equal([birds[0], birds[2], birds[1]], SceneLoader.FindAll<BoxBounds>().Select(found => found.SceneObject));
    }

    [Fact]
    public void Random_elements_never_repeat_and_leave_the_source_alone()
    {
        int[] source = [1, 2, 3];

        Assert.Equal(source, source.GetRandomElements(3).Order());
        // Asking for more than there are gives all elements in their own order, without an error.
        Assert.Equal(source, source.GetRandomElements(9));
        Assert.Equal([1, 3], source.GetRandomElements([2], 2));
        Assert.NotEqual(2, Assert.Single(source.GetRandomElements([2], 1)));
        Assert.Equal([1, 2, 3], source);
        // The arguments are the values to leave out, so only 3 remains. When nothing remains, the
        // answer is null.
        Assert.Equal(3, source.GetRandomElement(1, 2));
        Assert.Null(new[] { "x" }.GetRandomElement("x"));
    }

    [Fact]
    public void Names_are_saved_as_places_that_read_back_whatever_was_saved()
    {
        using var run = GameRun.OfGame();
        var names = PlayerNames.Get();

        Assert.Equal("Nell HollyBrook", names.FullNameFrom(PlayerNames.IndexesToString(
            names.GetUnsortedIndexFirstName("Nell"), names.GetUnsortedIndexLastName1("Holly"), names.GetUnsortedIndexLastName2("Brook"))));
        // A place out of range, one that is no number and one that is missing each count as place
        // 0.
        Assert.Equal(names.FullNameFrom(0, 0, 0), names.FullNameFrom("999 x"));
        Assert.Matches("^[A-Z][a-z]+$", HorseNames.GetRandomHorseName());
    }

    [Fact]
    public void Log_lines_join_any_values_and_tables_align_them()
    {
        using var run = GameRun.OfEmptyScene();
        var lines = new List<string>();
        EngineLog.Written += line => lines.Add(line.Text);

        Log.D("a", null, 5);
        Log.T("ab", 12, "four", null);

        // D puts a space after each value, the last one included. T sets its values two to a row
        // and pads each column to its widest cell; null leaves a blank cell, and a lone value is
        // refused.
        Assert.Equal(["a (null) 5 ", "-------------\n| ab   | 12 |\n| four |    |\n-------------\n"], lines);
        Assert.Throws<ArgumentException>(() => Log.T("alone"));
    }
}
