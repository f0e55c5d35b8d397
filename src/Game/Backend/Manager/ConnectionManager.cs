/*
 * Polls BackendManager.IsReachable and raises ConnectionChangedEvent when the reading differs from
 * the last one. A routine started in OnStart repeats the check after 30 seconds while the server
 * is reachable and after 5 while it is not. HasConnection checks at once and sets the next wait to
 * match.
 */
namespace Bramblemane.Game;

/// <summary>Watches whether the game's server can be reached, for screens that need it.</summary>
public sealed class ConnectionManager : Component, IPreInjectable, IInjectable
{
    private const float DefaultCheckTimeConnected = 30;
    private const float DefaultCheckTimeDisconnected = 5;

    [Authored]
    private bool _continuousChecks = true;

    private readonly Injected<BackendManager> _backend = new();
    private bool _isReachable = true;
    private float _checkTime = DefaultCheckTimeConnected;

    public void OnPreBindComplete() => CheckConnection();

    public void OnBindComplete()
    {
    }

    /// <summary>Takes a reading and announces a change.</summary>
    public void CheckConnection()
    {
        // Without a backend the reading is null, and null != false is true, so it counts as
        // reachable.
        var isReachable = _backend.Get?.IsReachable != false;
        if (isReachable == _isReachable)
        {
            return;
        }

        // Stored before the event, so a handler that checks again does not announce the same
        // change twice.
        _isReachable = isReachable;
        EventManager<Connection.ConnectionChangedEvent>.Invoke(new(isReachable));
    }

    public bool HasConnection()
    {
        CheckConnection();
        ResetTimer();
        return _isReachable;
    }

    public void ResetTimer() => _checkTime = _isReachable ? DefaultCheckTimeConnected : DefaultCheckTimeDisconnected;

    protected override void OnStart()
    {
        if (_continuousChecks)
        {
            StartRoutine(ContinuousConnectionCheck());
        }
    }

    private IEnumerator<Wait?> ContinuousConnectionCheck()
    {
        while (_continuousChecks)
        {
            // A wait keeps the length it began with; ResetTimer affects only the next one.
            yield return Wait.RealSeconds(_checkTime);
            HasConnection();
        }
    }
}
