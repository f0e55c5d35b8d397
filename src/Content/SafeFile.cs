using System.Diagnostics;

namespace Bramblemane.Engine;

/// <summary>
/// Writes files so that a crash or a full disk leaves either the old text or the new one, never half of it. A file that another program
/// holds is waited for: whoever scans, indexes or backs up a disk opens each for a moment, and Windows lets nobody replace it meanwhile.
/// </summary>
public static class SafeFile
{
    private static readonly TimeSpan LongestHold = TimeSpan.FromSeconds(1);

    /// <summary>The disk is full, broken or closed to this player; the program is not at fault.</summary>
    public static bool IsFailure(Exception exception) => exception is IOException or UnauthorizedAccessException;

    public static byte[] ReadAllBytes(string path) => WhenFree(() => File.ReadAllBytes(path));

    public static void WriteAllText(string path, string text) => WriteAllBytes(path, System.Text.Encoding.UTF8.GetBytes(text));

    public static void WriteAllBytes(string path, byte[] bytes)
    {
        var temporary = path + ".new";
        WriteForGood(temporary, bytes);
        Replace(temporary, path);
    }

    /// <summary>Returns when the disk has it.</summary>
    public static void WriteForGood(string path, byte[] bytes)
    {
        using var stream = WhenFree(() => new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None));
        stream.Write(bytes);
        stream.Flush(flushToDisk: true);
    }

    public static void Replace(string source, string path) => WhenFree(() => File.Move(source, path, overwrite: true));

    public static void WhenFree(Action use) => WhenFree(() =>
    {
        use();
        return true;
    });

    public static T WhenFree<T>(Func<T> use)
    {
        var begin = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return use();
            }
            catch (Exception exception) when (IsHeld(exception) && Stopwatch.GetElapsedTime(begin) < LongestHold)
            {
                Thread.Sleep(10);
            }
        }
    }

    /// <summary>Windows has two codes for it, and refuses to replace such a file as if it were closed to this player; then Linux and macOS.</summary>
    private static bool IsHeld(Exception exception) =>
        exception is UnauthorizedAccessException ? OperatingSystem.IsWindows() : exception is IOException && (ushort)exception.HResult is 32 or 33 or 11 or 35;
}
