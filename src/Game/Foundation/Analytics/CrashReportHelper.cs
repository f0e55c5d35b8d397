namespace Bramblemane.Game;

/// <summary>Keeps what the game is doing at the moment, so that reports of errors can tell.</summary>
public static class CrashReportHelper
{
    private static readonly Dictionary<string, string> Keys = [];

    static CrashReportHelper() => RunStatics.Register(Keys.Clear);

    /// <summary>As "key: value".</summary>
    public static IEnumerable<string> CustomKeys => Keys.Select(pair => $"{pair.Key}: {pair.Value}");

    public static void SetCustomKey(string key, string value) => Keys[key] = value;
}
