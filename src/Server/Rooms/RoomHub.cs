using Microsoft.AspNetCore.SignalR;

namespace Bramblemane.Server;

/// <summary>
/// Receives the calls of the games in rooms. Those of one game arrive one after the other; a game that sends too much is
/// disconnected.
/// </summary>
internal sealed class RoomHub(RoomDirectory directory, GameServices services) : Hub, IRoomService
{
    private const int BytesThatCostOne = 256;

    /// <summary>What a call costs the sender's allowance that reads the database.</summary>
    private const int DearCall = 20;

    private Guest Guest => (Guest)Context.Items[typeof(Guest)]!;

    public override Task OnConnectedAsync()
    {
        var pass = Context.GetHttpContext()!.Features.Get<RoomPass>()!;
        var guest = new Guest(pass, directory.Allowances.GetOrAdd(pass.PlayerId, _ => Guest.NewAllowance()), Context, Clients.Caller);
        Context.Items[typeof(Guest)] = guest;

        // A game that was killed and started again may still have its old connection open: that one is closed.
        directory.Guests.AddOrUpdate(guest.Pass.PlayerId, guest, (_, earlier) =>
        {
            earlier.SendAway();
            return guest;
        });
        return Task.CompletedTask;
    }

    public override Task OnDisconnectedAsync(Exception? exception)
    {
        Leave();
        directory.Guests.TryRemove(KeyValuePair.Create(Guest.Pass.PlayerId, Guest));
        return Task.CompletedTask;
    }

    public RoomSeat? Create()
    {
        var room = new Room(Guest.Pass.Version);
        var seat = Enter(room);
        if (seat is not null)
        {
            directory.Rooms[room.Name] = room;
        }

        return seat;
    }

    public RoomSeat? Join(string room) => Enter(directory.Rooms.GetValueOrDefault(room ?? ""));

    public void Leave()
    {
        if (Guest.Room is { } room && !room.Leave(Guest))
        {
            directory.Rooms.TryRemove(room.Name, out _);
        }

        Guest.Room = null;
    }

    public FriendInfo[] FindFriends(string[] playerIds)
    {
        if (!MaySend(DearCall))
        {
            return [];
        }

        var friends = services.Database.Write(() => services.Accounts.FriendsOf(Guest.Pass.Account));
        return [.. (playerIds ?? []).Intersect(friends).Select(id => directory.Guests.GetValueOrDefault(id) is { } friend && friend.Pass.Version == Guest.Pass.Version
            ? new FriendInfo(id, IsOnline: true, friend.Room?.Name ?? "")
            : new FriendInfo(id, IsOnline: false, ""))];
    }

    public void SetProperty(int actor, string key, int value)
    {
        if (MaySend(1))
        {
            Guest.Room?.SetProperty(Guest, actor, key, value);
        }
    }

    public void Relay(int targetActor, byte[] parcel)
    {
        if (MaySend(1 + ((parcel?.Length ?? 0) / BytesThatCostOne)) && parcel is not null)
        {
            Guest.Room?.Relay(Guest, targetActor, parcel);
        }
    }

    private RoomSeat? Enter(Room? room)
    {
        if (!MaySend(DearCall) || room is null || Guest.Room is not null)
        {
            return null;
        }

        var seat = room.Enter(Guest, services.Database.Write(() => services.Accounts.Find(Guest.Pass.Account)!.DisplayName));
        Guest.Room = seat is null ? null : room;
        return seat;
    }

    /// <summary>Dropping some of what a game says would leave the others with a wrong picture of it, so it has to go.</summary>
    private bool MaySend(int cost)
    {
        var isAllowed = Guest.Allowance.TrySpend(cost, new TimeSpan(services.Clock.UtcNow.Ticks).TotalSeconds);
        if (!isAllowed)
        {
            Guest.SendAway();
        }

        return isAllowed;
    }
}
