using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>
/// Tells a player why the game does not start: it is open already, or cannot write to their profile. It borrows another for the moment.
/// </summary>
internal static class StartNotice
{
    private static readonly (int Width, int Height) WindowSize = (934, 525);

    public static void Show(CommandLine line)
    {
        var (scene, reason) = Profile.CanWrite(line.Options.ProfileFolder)
            ? ("AlreadyPlaying", "Another game already plays the profile in")
            : ("ClosedProfile", "Nothing can be written to the profile in");
        Console.Error.WriteLine($"{reason} {line.Options.ProfileFolder}.");
        if (line.Options.IsHeadless)
        {
            return;
        }

        var borrowed = Directory.CreateTempSubdirectory("bramblemane-notice-");
        using (var host = GameHost.Start(new BramblemaneGame(), line.Options with { ProfileFolder = borrowed.FullName, SceneName = scene, WindowSize = WindowSize }))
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
