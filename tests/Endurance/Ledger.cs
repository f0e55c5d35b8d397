using System.Globalization;

namespace Bramblemane.Endurance;

/// <summary>What the screen has shown and when, written down outside the game so that its saves can be held against it.</summary>
internal sealed class Ledger(string folder) : IDisposable
{
    private readonly string _file = Path.Combine(folder, "ledger.txt");
    private StreamWriter? _writer;

    public static long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public List<Line> Read() => File.Exists(_file)
        ? [.. File.ReadLines(_file).Select(Line.Parse).OfType<Line>()]
        : [];

    /// <summary>Begins anew from what the player really has.</summary>
    public void Restart(Line first)
    {
        File.WriteAllText(_file + ".new", first + "\n");
        File.Move(_file + ".new", _file, overwrite: true);
        _writer = new StreamWriter(_file, append: true) { AutoFlush = true };
    }

    public void Write(Line line) => _writer!.WriteLine(line);

    public void Dispose() => _writer?.Dispose();
}

/// <summary>
/// The state after the player's change number <paramref name="Serial"/>: all coins earned less those spent at home, and
/// the apples bought from the server.
/// </summary>
internal sealed record Line(long Time, int Serial, int Earned, int Apples)
{
    /// <summary>Null for a line that the kill cut off.</summary>
    public static Line? Parse(string text)
    {
        var parts = text.Split(' ');
        return parts.Length == 5 && parts[4] == "."
            ? new Line(
                long.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1], CultureInfo.InvariantCulture),
                int.Parse(parts[2], CultureInfo.InvariantCulture), int.Parse(parts[3], CultureInfo.InvariantCulture))
            : null;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Time} {Serial} {Earned} {Apples} .");
}
