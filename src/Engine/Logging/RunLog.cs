using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>Writes the log of one run into its profile and shows warnings and errors on the console.</summary>
internal sealed class RunLog : IDisposable
{
    /// <summary>What comes back with every step would fill memory and disk. Beyond these, a line is written when its number has doubled.</summary>
    private const int MostRepeats = 10;

    private readonly Dictionary<string, int> _counts = [];
    private readonly List<LogLine> _errors = [];
    private readonly LogFile _file;

    public RunLog(string profileFolder)
    {
        var folder = Path.Combine(profileFolder, "logs");
        var path = Path.Combine(folder, "game.log");
        try
        {
            if (File.Exists(path))
            {
                File.Move(path, Path.Combine(folder, "game.previous.log"), overwrite: true);
            }
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            // The new log is lost as well then, and nothing else is.
        }

        _file = new LogFile(path);
        EngineLog.Written += Write;
    }

    public IReadOnlyList<LogLine> Errors => _errors;

    public void Dispose() => _file.Dispose();

    private void Write(LogLine line)
    {
        var text = line.ToString();
        var count = _counts[text] = _counts.GetValueOrDefault(text) + 1;
        if (count > MostRepeats)
        {
            if (!int.IsPow2(count))
            {
                return;
            }

            text += $" ({count} times)";
        }

        _file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Clock.RealTime,9:0.000} {text}"));
        if (line.IsError)
        {
            _errors.Add(line);
            _file.WriteLine(line.StackTrace);
        }

        if (line.Level != LogLevel.Information)
        {
            Tell(text);
        }
    }

    private static void Tell(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            // The terminal that the game was started from may be closed by now.
        }
    }
}
