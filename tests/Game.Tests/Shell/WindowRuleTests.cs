/*
 * Checks the rules by which windows read text they did not write themselves: version numbers, news
 * with pictures, and a date of birth. Version and news rules are plain functions and are called
 * directly. Legal age needs a running game and depends on the current culture.
 */
using System.Globalization;
using static Bramblemane.Game.NewsWindow;

namespace Bramblemane.Game.Tests;

/// <summary>What the windows of the shell make of texts that come from outside.</summary>
public class WindowRuleTests
{
    /// <summary>
    /// With 1.4.0 as the minimum and 1.5.2 as the latest, 1.4.9 may update and 1.3.0 must. 0.9.0 is
    /// left in peace although it is older still. Unreadable data never forces an update: a latest
    /// version of "15", a list in place of an object, or null all give None.
    /// </summary>
    [Theory]
    [InlineData("1.5.2", UpdatePrompt.Need.None)]
    [InlineData("1.4.9", UpdatePrompt.Need.Optional)]
    [InlineData("1.3.0", UpdatePrompt.Need.Forced)]
    [InlineData("0.9.0", UpdatePrompt.Need.None)]
    [InlineData("1.3.0", UpdatePrompt.Need.None, """{"android_min": "1.4.0", "android_latest": "15"}""")]
    [InlineData("1.3.0", UpdatePrompt.Need.None, """["1.4.0"]""")]
    [InlineData("1.3.0", UpdatePrompt.Need.None, null)]
    public void An_older_version_hears_of_the_newer_one(
        string installed, UpdatePrompt.Need need, string? versions = """{"android_min": "1.4.0", "android_latest": "1.5.2"}""") =>
        Assert.Equal(need, UpdatePrompt.Compare(installed, versions));

    [Fact]
    public void News_are_cut_at_their_pictures()
    {
        // A missing height and a width that is no number both become 100, and the order of the
        // attributes does not matter. Two pictures in a row leave no empty text between them.
        Assert.Equal(
            [new TextData("The gate "), new TextData("", "gate.png", 50, 100, 1), new TextData("", "b.png", 100, 80, 2), new TextData(" is open.")],
            ParseText("""The gate <cdnimage path="gate.png" align="center" width="50"><cdnimage height="80" width="wide" path="b.png" align="right"> is open."""));
        // A tag that is never closed stays in the text as it was written.
        Assert.Equal([new TextData("A tag <cdnimage path=\"x\" without end")], ParseText("A tag <cdnimage path=\"x\" without end"));
    }

    /// <summary>
    /// The German rows lie one day apart, on either side of the limit; the birthday that is too
    /// late there is early enough for en-US. 30 February is accepted as an entry but never counts
    /// as old enough.
    /// </summary>
    [Theory]
    [InlineData("de-DE", 2010, 3, 14, true)]
    [InlineData("de-DE", 2010, 3, 15, false)]
    [InlineData("en-US", 2010, 3, 15, true)]
    [InlineData("de-DE", 1990, 2, 30, false)]
    [InlineData("de-DE", 0, 1, 1, false)]
    public void Who_is_old_enough_follows_from_the_country_and_the_date_of_birth(string culture, int year, int month, int day, bool isOldEnough)
    {
        using var run = GameRun.OfGame().Step(2);
        var usual = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        var told = (LegalAge.SetDateOfBirth(year, month, day), LegalAge.IsUserAboveLegalAge());
        // The culture is put back before the assertion, so that a failing row does not pass it on.
        CultureInfo.CurrentCulture = usual;

        Assert.Equal((year > 0, isOldEnough), told);
    }
}
