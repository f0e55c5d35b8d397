using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>Writes the log of one run into its profile and shows warnings and errors on the console.</summary>
internal sealed class RunLog : IDisposable
{
    private readonly List<LogLine> _errors = [];
    private readonly LogFile _file;

    public RunLog(string profileFolder)
    {
        var folder = Path.Combine(profileFolder, "logs");
        var path = Path.Combine(folder, "game.log");
        if (File.Exists(path))
        {
            File.Move(path, Path.Combine(folder, "game.previous.log"), overwrite: true);
        }

        _file = new LogFile(path);
        EngineLog.Written += Write;
    }

    public IReadOnlyList<LogLine> Errors => _errors;

    public void Dispose() => _file.Dispose();

    private void Write(LogLine line)
    {
        _file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Clock.RealTime,9:0.000} {line}"));
        if (line.IsError)
        {
            _errors.Add(line);
            _file.WriteLine(line.StackTrace);
        }

        if (line.Level != LogLevel.Information)
        {
            Console.Error.WriteLine(line);
        }
    }
}
