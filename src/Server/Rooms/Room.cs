/*
 * Seats the guests of one room and passes notices between them. The public methods that touch the
 * seats work under one lock and also queue their notices there, so all members hear of changes in
 * the same order. Guest.Tell only puts a notice into a queue, so the lock is not held while
 * anything is sent. RoomHub calls Enter first and drops the room from the directory once Leave
 * answers false.
 */
using System.Security.Cryptography;

namespace Bramblemane.Server;

/// <summary>Up to ten games of one version that hear each other. It has a lock of its own and needs nothing of any other room.</summary>
internal sealed class Room(string version)
{
    private readonly Lock _gate = new();
    /// <summary>
    /// In order of entering: the first seat belongs to the member who has been there longest, and
    /// SetProperty obeys only that one.
    /// </summary>
    private readonly List<Seat> _seats = [];
    /// <summary>
    /// The highest number given out so far. Numbers start at 1 and are not used again after a
    /// member leaves.
    /// </summary>
    private int _lastActor;

    public string Name { get; } = RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>Null when it is full, or has ended with its last member.</summary>
    public RoomSeat? Enter(Guest guest, string nickName)
    {
        lock (_gate)
        {
            // A new room is empty too, but its last actor is still 0, so the first guest gets in.
            // Once somebody has been there, an empty room stays shut; otherwise a guest who looked
            // it up just before its removal would sit in a room that nobody can find.
            if (_seats.Count == NetworkConst.MaxPlayers || (_lastActor > 0 && _seats.Count == 0) || guest.Pass.Version != version)
            {
                return null;
            }

            var seat = new Seat(guest, Random.Shared.NextInt64(), new RoomMember(++_lastActor, guest.Pass.PlayerId, nickName, []));
            // The others are told before the seat is added, so the newcomer gets no notice about
            // itself and finds itself in the returned list instead.
            _seats.ForEach(other => other.Tell(RoomNotice.Kinds.Entered, seat.Member.Actor, seat.Member));
            _seats.Add(seat);
            return new RoomSeat(seat.Id, Name, seat.Member.Actor, [.. _seats.Select(each => each.Member)]);
        }
    }

    /// <summary>Answers whether anybody is left.</summary>
    public bool Leave(Guest guest)
    {
        lock (_gate)
        {
            if (SeatOf(guest) is { } seat)
            {
                _seats.Remove(seat);
                _seats.ForEach(other => other.Tell(RoomNotice.Kinds.Left, seat.Member.Actor));
            }

            return _seats.Count > 0;
        }
    }

    public void SetProperty(Guest setter, int actor, string key, int value)
    {
        lock (_gate)
        {
            if (key != NetworkConst.PropPlayerColor || _seats.FirstOrDefault()?.Guest != setter || _seats.Find(seat => seat.Member.Actor == actor) is not { } meant)
            {
                return;
            }

            // The properties are copied because notices that still wait in a queue hold the
            // earlier member, and changing its dictionary in place would change them too.
            Change(meant, meant.Member with { Properties = new(meant.Member.Properties) { [key] = value } });
        }
    }

    public void Rename(Guest guest, string nickName)
    {
        lock (_gate)
        {
            if (SeatOf(guest) is { } seat)
            {
                Change(seat, seat.Member with { NickName = nickName });
            }
        }
    }

    public void Relay(Guest sender, int targetActor, byte[] parcel)
    {
        lock (_gate)
        {
            if (SeatOf(sender) is not { } from)
            {
                return;
            }

            // Target 0 means everybody but the sender, which no actor number can clash with. A
            // parcel to the sender's own number, or to one who has left, reaches nobody.
            foreach (var seat in _seats.Where(seat => seat != from && (targetActor == 0 || seat.Member.Actor == targetActor)))
            {
                seat.Tell(RoomNotice.Kinds.Relayed, from.Member.Actor, parcel: parcel);
            }
        }
    }

    private void Change(Seat changed, RoomMember member)
    {
        changed.Member = member;
        _seats.ForEach(seat => seat.Tell(RoomNotice.Kinds.PropertiesChanged, member.Actor, member));
    }

    private Seat? SeatOf(Guest guest) => _seats.Find(seat => seat.Guest == guest);

    private sealed class Seat(Guest guest, long id, RoomMember member)
    {
        public Guest Guest => guest;

        public long Id => id;

        public RoomMember Member { get; set; } = member;

        /// <summary>
        /// The id is that of the receiver's seat, while the actor names the member it is about. A
        /// guest who changes rooms gets a new id, which tells late notices of the old room apart.
        /// </summary>
        public void Tell(RoomNotice.Kinds kind, int actor, RoomMember? about = null, byte[]? parcel = null) => guest.Tell(new RoomNotice(id, kind, actor, about, parcel));
    }
}
