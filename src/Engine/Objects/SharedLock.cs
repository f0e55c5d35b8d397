namespace Bramblemane.Engine;

/// <summary>
/// A switch with any number of holders: input off, player hidden, time stopped. It is on while at least one holds it, and
/// a holder that is destroyed no longer does.
/// </summary>
public sealed class SharedLock
{
    private readonly List<Hold> _holds = [];

    /// <summary>Raised when the lock begins or ceases to be held.</summary>
    public event Action<bool>? Changed;

    /// <summary>Dispose the result to release the lock; a second time does nothing.</summary>
    public IDisposable Take(Living owner)
    {
        var hold = new Hold(this, owner);
        _holds.Add(hold);
        owner.Own(hold);
        if (_holds.Count == 1)
        {
            Changed?.Invoke(true);
        }

        return hold;
    }

    private void Release(Hold hold)
    {
        if (_holds.Remove(hold) && _holds.Count == 0)
        {
            Changed?.Invoke(false);
        }
    }

    private sealed class Hold(SharedLock held, Living owner) : IDisposable
    {
        public void Dispose()
        {
            owner.Disown(this);
            held.Release(this);
        }
    }
}
