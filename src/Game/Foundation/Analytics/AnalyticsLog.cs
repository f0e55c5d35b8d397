using System.Text.Json;

namespace Bramblemane.Game;

public sealed record AnalyticsEvent(string Name, IReadOnlyList<(string Name, object Value)> Parameters)
{
    /// <summary>The parameter's value, or null.</summary>
    public object? this[string name] => Parameters.FirstOrDefault(parameter => parameter.Name == name).Value;
}

/// <summary>Keeps what <see cref="AnalyticsHelper"/> reports in the profile's logs, one JSON object a line.</summary>
public static class AnalyticsLog
{
    private static readonly Dictionary<string, string> CurrentProperties = [];
    private static LogFile? _file;

    static AnalyticsLog() => RunStatics.Register(Clear);

    /// <summary>For tests and tools that watch a run.</summary>
    public static event Action<AnalyticsEvent>? Written;

    /// <summary>What is known of the player, as last set.</summary>
    public static IReadOnlyDictionary<string, string> Properties => CurrentProperties;

    internal static void SetProperty(string key, string? value)
    {
        if (value is null)
        {
            CurrentProperties.Remove(key);
        }
        else
        {
            CurrentProperties[key] = value;
        }

        WriteLine(new() { ["time"] = Clock.UtcNow, ["property"] = key, ["value"] = value });
    }

    internal static void Write(AnalyticsEvent written)
    {
        var line = new Dictionary<string, object?> { ["time"] = Clock.UtcNow, ["event"] = written.Name };
        foreach (var (name, value) in written.Parameters)
        {
            line[name] = value;
        }

        WriteLine(line);
        Written?.Invoke(written);
    }

    private static void WriteLine(Dictionary<string, object?> line)
    {
        _file ??= new LogFile(Path.Combine(Profile.Folder, "logs", "events.jsonl"));
        _file.WriteLine(JsonSerializer.Serialize(line));
    }

    private static void Clear()
    {
        _file?.Dispose();
        _file = null;
        Written = null;
        CurrentProperties.Clear();
    }
}
