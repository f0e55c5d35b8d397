/*
 * Takes a tour through the game's windows once for each language and lists every fault in one
 * failure message. The contact sheet is written before the faults are judged, so a failing run
 * still leaves its pictures.
 */
namespace Bramblemane.Game.Tests;

public sealed class WindowTourTests : PlayerTests
{
    /// <summary>With BRAMBLEMANE_PICTURES it also makes the contact sheets.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    [InlineData("ar")]
    public void Every_window_is_shown_and_its_words_are_whole(string language)
    {
        var tour = new WindowTour(language, NewFolder());
        tour.Take();
        if (GameRun.PicturesFolder is { } folder)
        {
            ContactSheets.Write(tour.Pictures.Select(picture => Path.Combine(folder, picture + ".png")), Path.Combine(folder, $"sheet {language}"));
        }

        Assert.True(tour.Faults.Count == 0, string.Join('\n', tour.Faults));
    }
}
