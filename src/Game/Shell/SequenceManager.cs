namespace Bramblemane.Game;

/// <summary>Lets one thing at a time have the whole screen, the most urgent first, and only while nothing else covers it.</summary>
public sealed class SequenceManager : Component, IInjectable
{
    private readonly List<QueueItem> _queue = [];
    private int _nextId;
    private int? _running;
    private Routine? _waiting;

    [Inject]
    private UIManager _uiManager = null!;

    public void OnBindComplete() => DependencyManager.Instance.Apply(this);

    /// <summary>
    /// Calls <paramref name="callback"/> with the step's id when its turn comes, never within this call.
    /// The turn lasts until <see cref="Finish"/>.
    /// </summary>
    public int Enqueue(SequenceOrderAsset priority, Action<int> callback)
    {
        var item = new QueueItem(priority.Priority, _nextId++, callback);
        _queue.Add(item);
        if (_running is null && _waiting is not { HasEnded: false })
        {
            _waiting = StartRoutine(CoWaitAndRunQueue());
        }

        return item.Id;
    }

    /// <summary>Ends a step. The next one may start before this returns.</summary>
    public void Finish(int id)
    {
        if (id != _running)
        {
            Log.E("[SequenceManager] Tried to finish the incorrect id! Id:", id, "Expected:", _running);
            return;
        }

        _running = null;
        RunQueue();
    }

    private void RunQueue()
    {
        if (_uiManager.IsScreenFree)
        {
            RunNextItem();
        }
        else if (_waiting is not { HasEnded: false })
        {
            _waiting = StartRoutine(CoWaitForFreeScreen());
        }
    }

    /// <summary>Steps that are queued together compete before the first of them starts.</summary>
    private IEnumerator<Wait?> CoWaitAndRunQueue()
    {
        yield return null;
        yield return Wait.Until(() => _uiManager.IsScreenFree);
        RunNextItem();
    }

    private IEnumerator<Wait?> CoWaitForFreeScreen()
    {
        yield return Wait.Until(() => _uiManager.IsScreenFree);
        RunNextItem();
    }

    private void RunNextItem()
    {
        if (_running is not null || _queue.MinBy(item => item.Priority) is not { } next)
        {
            return;
        }

        _queue.Remove(next);
        _running = next.Id;
        next.Callback(next.Id);
    }

    private sealed record QueueItem(int Priority, int Id, Action<int> Callback);
}
