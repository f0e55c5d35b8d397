/*
 * Passes log lines to the observers of Written, which run one line at a time on the game's thread.
 * Write queues a line from another thread, and CarryOver sends it through Write again in the input
 * phase of a step. BeginRun has to be called on the thread that runs the steps, since it decides
 * which thread counts as the game's.
 */
using System.Collections.Concurrent;

namespace Bramblemane.Engine;

/// <summary>
/// The order matters: IsError takes Error and whatever follows it.
/// </summary>
public enum LogLevel
{
    Information,
    Warning,
    Error,
    Exception,
}

/// <summary>One line of the log and the object it is about.</summary>
public sealed record LogLine(LogLevel Level, string Text, string StackTrace, object? Context)
{
    public bool IsError => Level >= LogLevel.Error;

    public override string ToString() =>
        $"{Level.ToString().ToUpperInvariant()} {Text}{(Context is null ? "" : $" [{Context}]")}";
}

/// <summary>
/// The engine's log. Observers are called on the game's thread; lines of other threads reach them with the next step.
/// </summary>
public static class EngineLog
{
    private static readonly ConcurrentQueue<LogLine> FromOtherThreads = new();
    private static int _gameThread = Environment.CurrentManagedThreadId;
    private static bool _isObserving;

    public static event Action<LogLine>? Written;

    public static void Information(string text, object? context = null) =>
        Write(new LogLine(LogLevel.Information, text, "", context));

    public static void Warning(string text, object? context = null) =>
        Write(new LogLine(LogLevel.Warning, text, "", context));

    /// <summary>
    /// The stack is read here, on the calling thread, because a queued line is delivered from
    /// elsewhere.
    /// </summary>
    public static void Error(string text, object? context = null) =>
        Write(new LogLine(LogLevel.Error, text, Environment.StackTrace, context));

    public static void Exception(Exception exception, object? context = null) =>
        Write(new LogLine(LogLevel.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.ToString(), context));

    internal static void BeginRun()
    {
        _gameThread = Environment.CurrentManagedThreadId;
        // Lines still queued from before this run would otherwise reach its observers.
        FromOtherThreads.Clear();
        StepLoop.AddSystem(StepPhase.Input, CarryOver);
    }

    /// <summary>
    /// GameHost.End calls this once more before Clear, so that late lines still find their
    /// observers.
    /// </summary>
    internal static void CarryOver()
    {
        while (FromOtherThreads.TryDequeue(out var line))
        {
            Write(line);
        }
    }

    internal static void Clear() => Written = null;

    private static void Write(LogLine line)
    {
        if (Environment.CurrentManagedThreadId != _gameThread)
        {
            FromOtherThreads.Enqueue(line);
            return;
        }

        // An observer that logs would call itself without end.
        if (_isObserving)
        {
            Console.Error.WriteLine(line);
            return;
        }

        _isObserving = true;
        try
        {
            Written?.Invoke(line);
        }
        finally
        {
            // If an observer throws, a flag left set would send all later lines to the console
            // alone.
            _isObserving = false;
        }
    }
}
