using Bramblemane.Engine;
using Bramblemane.Game;
using Bramblemane.Protocol;

namespace Bramblemane.Desktop;

/// <summary>
/// Tells a player why the game does not start: it is open already, or cannot write to their profile. It borrows another for the moment.
/// </summary>
internal static class StartNotice
{
    private static readonly (int Width, int Height) WindowSize = (934, 525);

    public static void Show(CommandLine line)
    {
        var closed = new[] { line.Options.ProfileFolder, OwnServer.Folder }.FirstOrDefault(folder => !Profile.CanWrite(folder));
        var (scene, reason) = closed is null
            ? ("AlreadyPlaying", $"Another game already plays the profile in {line.Options.ProfileFolder}.")
            : ("ClosedProfile", $"Nothing can be written to {closed}, or a file in it cannot be read.");
        Console.Error.WriteLine(reason);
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
