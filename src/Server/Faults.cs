using System.Collections.Concurrent;
using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>What a test can make go wrong, and see of the outcome. Only a server started for testing has these switches.</summary>
public sealed class Faults(bool keepsCalls)
{
    private readonly ConcurrentDictionary<string, int> _failures = new();
    private readonly ConcurrentDictionary<string, int> _lostReplies = new();
    private readonly ConcurrentDictionary<string, string> _answers = new();
    private readonly ConcurrentQueue<string> _calls = new();

    /// <summary>Every call that arrived, as its name and what it said.</summary>
    public IReadOnlyCollection<string> Calls => _calls;

    public bool IsOffline { get; set; }

    public TimeSpan Delay { get; set; }

    /// <summary>Refuses the next calls of that name without carrying them out.</summary>
    public void FailNext(string name, int count = 1) => _failures[name] = count;

    /// <summary>Carries out the next calls of that name, but loses their replies.</summary>
    public void LoseNextReplies(string name, int count = 1) => _lostReplies[name] = count;

    /// <summary>Gives this JSON as the reply to the next call of that name, without carrying it out.</summary>
    public void AnswerNext(string name, string reply) => _answers[name] = reply;

    internal void Note(string name, JsonElement arguments)
    {
        if (keepsCalls)
        {
            // The arguments of a login hold the key of its device, which is a secret and is not recorded.
            _calls.Enqueue(name == nameof(Request.Login) ? name : $"{name} {arguments.GetRawText()}");
        }
    }

    internal string? TakeAnswer(string name) => _answers.TryRemove(name, out var reply) ? reply : null;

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
