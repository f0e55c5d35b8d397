/*
 * Runs one task per start, chosen from the command line, and returns its result as the exit code.
 * Filling GUIDs needs no engine, so it comes before the host; the other tasks come after it, and
 * the first that matches ends the program. With none chosen, the game itself runs.
 */
using Bramblemane.Desktop;
using Bramblemane.Engine;
using Bramblemane.Game;
using Bramblemane.Protocol;

CommandLine line;
try
{
    line = CommandLine.Parse(args);
}
catch (FormatException exception)
{
    // Arguments that do not parse end here with exit code 2, before anything has started.
    Console.Error.WriteLine(exception.Message);
    Console.Error.WriteLine(CommandLine.Help);
    return 2;
}

if (line.GuidFolder.Length > 0)
{
    return GuidFiller.Fill(line.GuidFolder);
}

// The player's own server would start in vain, and a message about the connection would mislead.
using var host = line.Options.IsHeadless || Profile.CanWrite(OwnServer.Folder) ? GameHost.Start(new BramblemaneGame(), line.Options) : null;
// Null either because a folder failed the test above or because the host itself did not start.
if (host is null)
{
    StartNotice.Show(line);
    return 3;
}

if (line.PrintsReference)
{
    return ContentReference.Print();
}

if (line.Options.ChecksContent)
{
    return ContentCheckup.Print();
}

if (line.MapFile.Length > 0)
{
    return AreaMap.Draw(line.MapArea, line.MapFile);
}

if (line.PlayFile.Length > 0)
{
    Playthrough.Begin(line.PlayFile, line.ScreenshotFile);
    return host.Run(line.Steps);
}

if (line.Player.Length > 0)
{
    return PlayerMaker.Make(line.Player);
}

if (line.SoundFolder.Length > 0)
{
    Directory.CreateDirectory(line.SoundFolder);
    Parallel.ForEach(Assets.AllOf<SoundRecording>(), recording => recording.Save(Path.Combine(line.SoundFolder, recording.Name + ".wav")));
    return 0;
}

var exitCode = host.Run(line.Steps);
if (line.ScreenshotFile.Length > 0 && Display.HasWindow)
{
    Display.SaveScreenshot(line.ScreenshotFile);
}

return exitCode;
