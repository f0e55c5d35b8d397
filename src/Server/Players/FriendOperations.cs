/*
 * Gives players their friend codes, keeps display names and links accounts as friends. A request
 * is one row in friends that points from the asker to the other, and a friendship is two rows that
 * point both ways. AddFriend only ever writes the caller's own row, so nobody becomes a friend
 * without having asked too. GetFriends reads both directions and works out the state from them, as
 * none is stored.
 */
using System.Globalization;
using System.Security.Cryptography;

namespace Bramblemane.Server;

/// <summary>
/// Friends find each other by a short code. One who enters a code asks; when the other enters the asker's code too,
/// both are friends.
/// </summary>
internal static class FriendOperations
{
    private const int MostFriends = 200;

    public static void AddTo(Operations operations, RoomDirectory rooms)
    {
        operations.Add<Request.CreateOrGetFriendPlayerId>((call, _) =>
        {
            // An account that has a code skips the loop and keeps it. Otherwise codes are drawn
            // until one is free; the upper bound is exclusive, so each has eight digits, from
            // 10000000 to 99999999.
            while (call.Account.FriendCode.Length == 0)
            {
                var code = RandomNumberGenerator.GetInt32(10_000_000, 100_000_000).ToString(CultureInfo.InvariantCulture);
                if (call.Services.Accounts.FindByFriendCode(code) is null)
                {
                    call.Account.FriendCode = code;
                    call.Services.Accounts.Save(call.Account);
                }
            }

            return new { friendPlayerId = call.Account.FriendCode };
        });
        operations.Add<Request.UpdateDisplayName>((call, request) =>
        {
            call.Account.DisplayName = request.DisplayName;
            // Someone who is connected may sit in a room, whose members hear of the new name at
            // once. For all others there is no guest and nothing to tell.
            rooms.Guests.GetValueOrDefault(call.Account.PlayerId)?.Rename(request.DisplayName);
            return new object();
        });
        operations.Add<Request.AddFriend>((call, request) =>
        {
            var code = request.FriendPlayerId;
            if (call.Services.Accounts.FindByFriendCode(code) is not { } other || other.Id == call.Account.Id)
            {
                throw new ServiceException(ServiceErrorCode.PlayerNotFound, "No other player has this code.");
            }

            // Counts the rows that the caller has asked for, answered or not. Requests from others
            // do not use up the caller's places.
            if (call.Services.Database.Value<long>("SELECT count(*) FROM friends WHERE account = $1", call.Account.Id) >= MostFriends)
            {
                throw new ServiceException(ServiceErrorCode.TooMuch, "You have as many friends as you can have.");
            }

            // Two rows mean that both have asked. With one row the call goes on: if it is the
            // other's, the insert below completes the friendship; if it is the caller's own, the
            // insert is ignored and the call still succeeds.
            if (call.Services.Database.Value<long>(
                "SELECT count(*) FROM friends WHERE (account = $1 AND friend = $2) OR (account = $2 AND friend = $1)", call.Account.Id, other.Id) == 2)
            {
                throw new ServiceException(ServiceErrorCode.InvalidRequest, "You are friends already.");
            }

            call.Services.Database.Execute("INSERT OR IGNORE INTO friends (account, friend) VALUES ($1, $2)", call.Account.Id, other.Id);
            return new object();
        });
        operations.Add<Request.GetRealtimeToken>((call, request) => new TokenReply(call.Services.Accounts.OpenRooms(call.Account, request.ApplicationId)));
        // The state is seen from the caller's side. If A has entered B's code and B has not
        // answered, A's list shows B as "Requestee" and B's list shows A as "Requester". The WHERE
        // clause drops accounts with neither row, so the last case of the switch can only mean
        // that the caller alone has asked.
        operations.AddQuestion<Request.GetFriends>((call, _) => call.Services.Database
            .Rows(
                """
                SELECT other.id, asked.account IS NOT NULL, asking.account IS NOT NULL
                FROM accounts AS other
                LEFT JOIN friends AS asked ON asked.account = $1 AND asked.friend = other.id
                LEFT JOIN friends AS asking ON asking.account = other.id AND asking.friend = $1
                WHERE asked.account IS NOT NULL OR asking.account IS NOT NULL
                """,
                row => (Id: row.GetInt64(0), HasAsked: row.GetBoolean(1), IsAsking: row.GetBoolean(2)),
                call.Account.Id)
            .Select(row => call.Services.Accounts.Find(row.Id) is not { } other ? null : new FriendEntry(other.PlayerId, other.DisplayName, [row switch
            {
                { HasAsked: true, IsAsking: true } => "Complete",
                { IsAsking: true } => "Requester",
                _ => "Requestee",
            }]))
            .OfType<FriendEntry>()
            .ToArray());
    }
}
