using System.Text.Json;

namespace Bramblemane.Endurance;

/// <summary>What the screen has shown and when, written down outside the game so that its saves can be held against it.</summary>
internal sealed class Ledger<TState>(string folder) : IDisposable
{
    /// <summary>What was shown for so long must outlive a kill.</summary>
    private const int SettledMilliseconds = 1000;

    private readonly string _file = Path.Combine(folder, "ledger.txt");
    private StreamWriter? _writer;

    /// <summary>The last line is left out unless it has its end: the kill may have cut it off.</summary>
    public List<Line> Read() => File.Exists(_file)
        ? [.. File.ReadAllText(_file).Split('\n').SkipLast(1).Select(text => JsonSerializer.Deserialize<Line>(text)!)]
        : [];

    /// <summary>The last state that had settled at the kill, and all after it. The first is what a start found, and needs no time.</summary>
    public static List<TState> SinceSettled(List<Line> lines, long killedAt) =>
        [.. lines.Skip(lines.FindLastIndex(line => line.Time <= killedAt - SettledMilliseconds)).Select(line => line.State)];

    /// <summary>Begins anew from what the player really has.</summary>
    public void Restart(TState first)
    {
        File.WriteAllText(_file + ".new", Format(first));
        File.Move(_file + ".new", _file, overwrite: true);
        _writer = new StreamWriter(_file, append: true) { AutoFlush = true };
    }

    public void Write(TState state) => _writer!.Write(Format(state));

    public void Dispose() => _writer?.Dispose();

    private static string Format(TState state) => JsonSerializer.Serialize(new Line(Referee.Now, state)) + "\n";

    internal sealed record Line(long Time, TState State);
}
