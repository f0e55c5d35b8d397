using System.Runtime.InteropServices;

namespace Bramblemane.Game;

/// <summary>
/// Sends every distinct error of a run to the server once, with what the game was doing. Errors from before the login
/// wait for it; play goes on in any case.
/// </summary>
public sealed class CrashReports : IDisposable
{
    private const int MostPerRun = 20;

    /// <summary>The server refuses longer texts, and the beginning tells most.</summary>
    private const int MostCharacters = 10_000;

    private readonly HashSet<string> _known = [];
    private readonly Queue<Dictionary<string, string>> _waiting = [];

    public CrashReports() => EngineLog.Written += Note;

    /// <summary>Hands over what is waiting. Call it between lines of the log, not while one is being written.</summary>
    public void Send(Action<IReadOnlyDictionary<string, string>> send)
    {
        while (_waiting.TryDequeue(out var report))
        {
            send(report);
        }
    }

    public void Dispose() => EngineLog.Written -= Note;

    private void Note(LogLine line)
    {
        if (!line.IsError || _known.Count >= MostPerRun || !_known.Add(line.Text))
        {
            return;
        }

        _waiting.Enqueue(new()
        {
            ["Device"] = RuntimeInformation.OSDescription,
            ["Condition"] = Shorten(line.Text),
            ["Stacktrace"] = Shorten(string.Join('\n', [.. CrashReportHelper.CustomKeys, .. FlowOf(line), line.StackTrace])),
            ["Version"] = Core.Version,
            ["BuildNumber"] = Core.BuildNumber,
        });
    }

    private static string Shorten(string text) => text.Length > MostCharacters ? text[..MostCharacters] : text;

    private static IEnumerable<string> FlowOf(LogLine line) =>
        !line.Text.Contains("FlowStack:", StringComparison.Ordinal) && FlowThread.GetCallstackInformationFull() is { } flow
            ? ["FlowGraph:", flow]
            : [];
}
