namespace Bramblemane.Game;

/// <summary>
/// Keeps the connection to the rooms for as long as something needs it: a room, or a search for friends. Messages that
/// arrive while areas are switched wait until the new one is loaded.
/// </summary>
public sealed class MultiplayerManager : Component
{
    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    private RoomConnection? _connection;
    private string? _token;
    private int _connectCount;
    private bool _isConnecting;
    private bool _isCreatingJoiningRoom;

    public bool IsConnected => _connection is { IsOpen: true };

    public bool InRoom => Room is not null;

    public Room? Room { get; private set; }

    /// <summary>
    /// Keeps the connection open, whether it comes about or not, until <see cref="Disconnect"/> is called as often.
    /// </summary>
    public Routine Connect() => StartRoutine(CoConnect());

    public void Disconnect()
    {
        _connectCount--;
        DropUnusedConnection();
    }

    public Routine CreateRoom(Action<bool> onComplete) =>
        StartRoutine(CoEnterRoom(connection => connection.Create(), AnalyticsConstants.Events.Multiplayer.RoomCreate, onComplete));

    public Routine JoinRoom(string name, Action<bool> onComplete) =>
        StartRoutine(CoEnterRoom(connection => connection.Join(name), AnalyticsConstants.Events.Multiplayer.RoomJoined, onComplete));

    /// <summary>The player is out of the room when this returns.</summary>
    public void LeaveRoom()
    {
        if (!InRoom)
        {
            Log.E("Not in a room");
            return;
        }

        _connection?.Leave();
        EndRoom(wasLost: false);
    }

    /// <summary>Answers null when the rooms cannot be reached.</summary>
    public Routine FindFriends(string[] playerIds, Action<IReadOnlyList<FriendInfo>?> onComplete) => StartRoutine(CoFindFriends(playerIds, onComplete));

    protected override void OnStep()
    {
        if (Room is null || _sceneManager.IsSwitching)
        {
            return;
        }

        if (!IsConnected)
        {
            EndRoom(wasLost: true);
        }

        while (Room is { } room && _connection!.Inbox.TryDequeue(out var heard))
        {
            room.Hear(heard.Notice, heard.CameAt);
        }
    }

    protected override void OnLateStep() => Room?.Flush();

    protected override void OnDestroy() => DropConnection();

    private IEnumerator<Wait?> CoConnect()
    {
        _connectCount++;
        if (_isConnecting || IsConnected)
        {
            yield return Wait.While(() => _isConnecting);
            yield break;
        }

        _isConnecting = true;
        if (InRoom)
        {
            EndRoom(wasLost: true);
        }

        // The last token may have been replaced, or its server may have to be started again: a new request covers both.
        if (_token is not null)
        {
            yield return StartRoutine(CoOpen(_token));
        }

        if (!IsConnected)
        {
            yield return StartRoutine(CoOpenWithNewToken());
        }

        _isConnecting = false;
        DropUnusedConnection();
    }

    private IEnumerator<Wait?> CoOpenWithNewToken()
    {
        if (!_backendManager.IsConnected)
        {
            Log.E("Backend is not connected. Do that first.");
            yield break;
        }

        var isAnswered = false;
        _backendManager.GetRealtimeToken(NetworkConst.ApplicationId, (_, token) => (_token, isAnswered) = (token, true));
        yield return Wait.Until(() => isAnswered);
        if (_token is not null)
        {
            yield return StartRoutine(CoOpen(_token));
        }
    }

    private IEnumerator<Wait?> CoOpen(string token)
    {
        DropConnection();
        _connection = new RoomConnection(_backendManager.FriendsServer, _backendManager.FriendsId, token, Core.Version);
        yield return Wait.For(_connection.Open());
    }

    /// <summary>The room takes over this use of the connection, and ends it when the player leaves.</summary>
    private IEnumerator<Wait?> CoEnterRoom(Func<RoomConnection, Task<RoomSeat?>> ask, string analyticsEvent, Action<bool> onComplete)
    {
        if (InRoom || _isCreatingJoiningRoom)
        {
            Log.E("Already in a room");
            onComplete(false);
            yield break;
        }

        _isCreatingJoiningRoom = true;
        yield return Connect();
        if (_connection is { IsOpen: true } connection)
        {
            var asked = ask(connection);
            yield return Wait.For(asked);
            Room = asked is { IsCompletedSuccessfully: true, Result: { } seat } && connection == _connection ? Room.TakeSeat(connection, seat) : null;
        }

        _isCreatingJoiningRoom = false;
        if (InRoom)
        {
            AnalyticsHelper.Event(analyticsEvent);
            EventManager<Multiplayer.JoinedRoomEvent>.Invoke(default);
        }
        else
        {
            // Somebody else may keep this connection, and the server may give a seat on it that this game no longer waits for.
            _connection?.Leave();
            Disconnect();
        }

        onComplete(InRoom);
    }

    private IEnumerator<Wait?> CoFindFriends(string[] playerIds, Action<IReadOnlyList<FriendInfo>?> onComplete)
    {
        yield return Connect();
        var asked = IsConnected ? _connection!.FindFriends(playerIds) : null;
        if (asked is not null)
        {
            yield return Wait.For(asked);
        }

        Disconnect();
        onComplete(asked is { IsCompletedSuccessfully: true } ? asked.Result : null);
    }

    private void EndRoom(bool wasLost)
    {
        Room = null;
        Disconnect();
        EventManager<Multiplayer.LeftRoomEvent>.Invoke(new(wasLost));
    }

    /// <summary>While it is being opened it stays, since the next who needs it may come before that is done.</summary>
    private void DropUnusedConnection()
    {
        if (_connectCount == 0 && !_isConnecting)
        {
            DropConnection();
        }
    }

    private void DropConnection()
    {
        _connection?.Dispose();
        _connection = null;
    }
}
