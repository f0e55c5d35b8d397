namespace Bramblemane.Game;

/// <summary>Lets one thing at a time have the whole screen, the most urgent first, and only while nothing else covers it.</summary>
public sealed class SequenceManager : Component
{
    private readonly Injected<SceneManager> _sceneManager = new();
    private readonly List<QueueItem> _queue = [];
    private int _nextId;
    private int? _running;
    private Routine? _waiting;

    [Required]
    [Authored]
    private SequenceOrderDBAsset? _db;

    [Inject]
    private UIManager _uiManager = null!;

    /// <summary>Behind the loading screen nothing can be shown.</summary>
    private bool IsScreenFree => _uiManager.IsScreenFree && _sceneManager.Get is not { IsSwitching: true };

    public int Enqueue(SequenceOrderType type, Action<int> callback, Component? owner = null) => Enqueue(_db!.GetByType(type), callback, owner);

    /// <summary>
    /// Calls <paramref name="callback"/> with the step's id when its turn comes, never within this call.
    /// The turn lasts until <see cref="Finish"/>. A step whose owner is gone by then is left out; the component
    /// whose method <paramref name="callback"/> is need not be named as that.
    /// </summary>
    public int Enqueue(SequenceOrderAsset priority, Action<int> callback, Component? owner = null)
    {
        var item = new QueueItem(priority.Priority, _nextId++, callback, owner ?? callback.Target as Component);
        _queue.Add(item);
        if (_running is null && _waiting is null)
        {
            _waiting = StartRoutine(CoRunQueue());
        }

        return item.Id;
    }

    /// <summary>Ends the running step, whichever id is given. The next one may start before this returns.</summary>
    public void Finish(int id)
    {
        if (id != _running)
        {
            Log.E("[SequenceManager] Tried to finish the incorrect id! Id:", id, "Expected:", _running);
        }

        _running = null;
        if (_sceneManager.Get is { IsUnloading: true })
        {
            // The steps that wait belong to the area that is being left.
            _queue.Clear();
        }
        else if (IsScreenFree)
        {
            RunNextItem();
        }
        else if (_queue.Count > 0 && _waiting is null)
        {
            _waiting = StartRoutine(CoRunQueue());
        }
    }

    /// <summary>Steps that are queued together compete before the first of them starts.</summary>
    private IEnumerator<Wait?> CoRunQueue()
    {
        yield return null;
        yield return Wait.Until(() => IsScreenFree);
        _waiting = null;
        RunNextItem();
    }

    private void RunNextItem()
    {
        _queue.RemoveAll(item => item.Owner is { } owner && (!owner.IsAlive() || owner.SceneObject.IsDoomed));
        if (_running is not null || _queue.MinBy(item => item.Priority) is not { } next)
        {
            return;
        }

        _queue.Remove(next);
        _running = next.Id;
        try
        {
            next.Callback(next.Id);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
            if (_running == next.Id)
            {
                Finish(next.Id);
            }
        }
    }

    private sealed record QueueItem(int Priority, int Id, Action<int> Callback, Component? Owner);
}
