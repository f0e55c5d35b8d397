using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>
/// Tells a player who started the game twice where it is running. It borrows a profile for the moment, since the
/// player's own is taken.
/// </summary>
internal static class AlreadyPlaying
{
    private static readonly (int Width, int Height) WindowSize = (934, 525);

    public static void Show(CommandLine line)
    {
        var borrowed = Directory.CreateTempSubdirectory("bramblemane-notice-");
        var options = line.Options with { ProfileFolder = borrowed.FullName, SceneName = nameof(AlreadyPlaying), WindowSize = WindowSize };
        using (var host = GameHost.Start(new BramblemaneGame(), options))
        {
            host?.Run(line.Steps);
            if (line.ScreenshotFile.Length > 0)
            {
                Display.SaveScreenshot(line.ScreenshotFile);
            }
        }

        borrowed.Delete(recursive: true);
    }
}
