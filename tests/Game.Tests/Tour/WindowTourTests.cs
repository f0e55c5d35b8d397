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

        var missed = Assets.AllOf<WindowHandle>().Select(handle => (handle.Source, handle.Template))
            .Concat(Assets.AllOf<HUDHandle>().Select(handle => (handle.Source, handle.Template)))
            .Where(screen => screen.Source.File.Split('/', '\\')[0] is not ("gallery" or "debug") && !tour.Seen.Contains(screen.Template!.Name))
            .Select(screen => $"No sheet shows {screen.Template!.Name} of {screen.Source.File}: give it a stop in {nameof(WindowTour)}.");
        Assert.True(!tour.Faults.Concat(missed).Any(), string.Join('\n', tour.Faults.Concat(missed)));
    }
}
