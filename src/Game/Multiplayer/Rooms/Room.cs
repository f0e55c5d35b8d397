namespace Bramblemane.Game;

/// <summary>The room that the player is in. It collects the messages of a step and sends them together at its end.</summary>
public sealed class Room
{
    private readonly RoomConnection _connection;
    private readonly long _seat;
    private readonly SortedList<int, RoomPlayer> _players = [];
    private readonly List<RoomMessage> _unsent = [];

    /// <summary>How many more messages of each user are accepted at the moment; whoever leaves and comes back gets no new allowance.</summary>
    private readonly Dictionary<string, Allowance> _allowances = [];
    private int _unsentTarget;
    private int _views;

    private Room(RoomConnection connection, RoomSeat seat)
    {
        _connection = connection;
        _seat = seat.Id;
        Name = seat.Room;
        Array.ForEach(seat.Members, member => _players[member.Actor] = new RoomPlayer(member));
        LocalPlayer = _players[seat.Actor];
    }

    /// <summary>As the server knows it; players are shown <see cref="MultiplayerGameMenu.GenerateRoomName"/>.</summary>
    public string Name { get; }

    /// <summary>In the order they came.</summary>
    public IList<RoomPlayer> Players => _players.Values;

    public RoomPlayer LocalPlayer { get; }

    public bool IsMasterClient => Players[0] == LocalPlayer;

    public RoomPlayer? OwnerOf(int viewId) => _players.GetValueOrDefault(viewId / NetworkConst.ViewsPerActor);

    /// <summary>The ids come round again after hundreds of areas, when their first units are long gone.</summary>
    public int AllocateViewId() => (LocalPlayer.ActorNumber * NetworkConst.ViewsPerActor) + 1 + (_views++ % (NetworkConst.ViewsPerActor - 1));

    /// <summary>Null when the host, which may be anybody's program, does not seat the player among proper members.</summary>
    internal static Room? TakeSeat(RoomConnection connection, RoomSeat seat) =>
        seat is { Room: not null, Members: { } members }
        && Array.TrueForAll(members, member => member is { UserId: not null, NickName: not null, Properties: not null })
        && Array.Exists(members, member => member.Actor == seat.Actor)
            ? new Room(connection, seat)
            : null;

    /// <param name="targetActor">0 means all others.</param>
    public void Send(RoomMessage message, int targetActor = 0)
    {
        const int MostInParcel = 64;
        if (targetActor != _unsentTarget || _unsent.Count == MostInParcel)
        {
            Flush();
        }

        _unsentTarget = targetActor;
        _unsent.Add(message);
    }

    /// <summary>It counts here at once, or two who join together would be given the same.</summary>
    public void SetColorIndex(RoomPlayer player, int index)
    {
        player.ColorIndex = index;
        _connection.SetProperty(player.ActorNumber, NetworkConst.PropPlayerColor, index);
    }

    internal void Flush()
    {
        if (_unsent.Count > 0 && _players.Count > 1)
        {
            _connection.Relay(_unsentTarget, RoomMessage.Pack([.. _unsent]));
        }

        _unsent.Clear();
    }

    internal void Hear(RoomNotice notice, double cameAt)
    {
        if (notice.Seat != _seat)
        {
            return;
        }

        if (notice.Kind == RoomNotice.Kinds.Entered)
        {
            _players[notice.Actor] = new RoomPlayer(notice.Member!);
        }

        var player = _players[notice.Actor];
        switch (notice.Kind)
        {
            case RoomNotice.Kinds.Entered:
                EventManager<Multiplayer.PlayerEnteredEvent>.Invoke(new(player));
                break;
            case RoomNotice.Kinds.Left:
                _players.Remove(notice.Actor);
                EventManager<Multiplayer.PlayerLeftEvent>.Invoke(new(player));
                break;
            case RoomNotice.Kinds.PropertiesChanged:
                (player.NickName, player.ColorIndex) = (notice.Member!.NickName, RoomPlayer.ColorOf(notice.Member));
                EventManager<Multiplayer.PropertiesChangedEvent>.Invoke(new(player));
                break;
            case RoomNotice.Kinds.Relayed:
                Unpack(player, notice.Parcel!, cameAt);
                break;
        }
    }

    /// <summary>Members may send messages about their own units only, and not so many that this game would stutter.</summary>
    private void Unpack(RoomPlayer sender, byte[] parcel, double cameAt)
    {
        if (!_allowances.TryGetValue(sender.UserId, out var allowance))
        {
            _allowances[sender.UserId] = allowance = new Allowance(perSecond: 200, most: 3000);
        }

        foreach (var message in RoomMessage.Unpack(parcel).Where(message => OwnerOf(message.ViewId) == sender))
        {
            var cost = message switch
            {
                RoomMessage.Spawn => 30,
                RoomMessage.RemoteCall call => 3 + (3 * (call.Texts?.Length ?? 0)),
                _ => 1,
            };
            if (allowance.TrySpend(cost, cameAt))
            {
                EventManager<Multiplayer.MessageEvent>.Invoke(new(sender, message));
            }
        }
    }
}
