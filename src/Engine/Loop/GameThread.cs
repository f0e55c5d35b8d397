namespace Bramblemane.Engine;

/// <summary>
/// Brings results of other threads back to the game's own: each answer arrives exactly once, in a later step,
/// and in the order the questions were asked among those that are ready.
/// </summary>
public static class GameThread
{
    private static readonly List<(Task Task, Action Deliver, object? Context)> Pending = [];

    public static int PendingCount => Pending.Count;

    /// <summary>Calls <paramref name="deliver"/> with the finished task, failed or not, in a later step.</summary>
    public static void When<T>(Task<T> task, Action<Task<T>> deliver, object? context = null) =>
        Pending.Add((task, () => deliver(task), context));

    internal static void Deliver()
    {
        if (Pending.Count == 0)
        {
            return;
        }

        var asked = Pending.Count;
        var kept = 0;
        var ready = new List<(Task Task, Action Deliver, object? Context)>();
        for (var index = 0; index < asked; index++)
        {
            var pending = Pending[index];
            Clock.AwaitUnderTest(pending.Task);
            if (pending.Task.IsCompleted)
            {
                ready.Add(pending);
            }
            else
            {
                Pending[kept++] = pending;
            }
        }

        Pending.RemoveRange(kept, asked - kept);
        foreach (var answer in ready)
        {
            Guard.Run(answer.Context, answer.Deliver);
        }
    }

    internal static void Clear() => Pending.Clear();
}
