namespace Bramblemane.Game;

/// <summary>Keeps what the game is doing at the moment, so that reports of errors can tell.</summary>
public static class CrashReportHelper
{
    private static readonly Dictionary<string, string> Keys = [];

    static CrashReportHelper() => RunStatics.Register(() =>
    {
        Keys.Clear();
        IsCollectionEnabled = false;
    });

    /// <summary>Nothing is kept of a player who is not known to be old enough.</summary>
    public static bool IsCollectionEnabled { get; set; }

    /// <summary>As "key: value".</summary>
    public static IEnumerable<string> CustomKeys => Keys.Select(pair => $"{pair.Key}: {pair.Value}");

    public static void SetCustomKey(string key, string value)
    {
        if (IsCollectionEnabled)
        {
            Keys[key] = value;
        }
    }
}
