using System.Collections.Concurrent;

namespace Bramblemane.Server;

/// <summary>What a test can make go wrong. Only a server started for testing has these switches.</summary>
public sealed class Faults
{
    private readonly ConcurrentDictionary<string, int> _failures = new();
    private readonly ConcurrentDictionary<string, int> _lostReplies = new();

    public bool IsOffline { get; set; }

    public TimeSpan Delay { get; set; }

    /// <summary>Refuses the next calls of that name without carrying them out.</summary>
    public void FailNext(string name, int count = 1) => _failures[name] = count;

    /// <summary>Carries out the next calls of that name, but nobody hears so.</summary>
    public void LoseNextReplies(string name, int count = 1) => _lostReplies[name] = count;

    internal bool TakeFailure(string name) => Take(_failures, name);

    internal bool TakeLostReply(string name) => Take(_lostReplies, name);

    private static bool Take(ConcurrentDictionary<string, int> left, string name)
    {
        while (left.TryGetValue(name, out var count) && count > 0)
        {
            if (left.TryUpdate(name, count - 1, count))
            {
                return true;
            }
        }

        return false;
    }
}
