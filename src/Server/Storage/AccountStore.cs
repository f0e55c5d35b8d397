using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Bramblemane.Server;

/// <summary>
/// Finds and stores accounts. Call it inside <see cref="Database.Write{T}"/>. An account that a fault of the disk has changed, if only by
/// a bit, is not found: the player's save holds all of it, and knows better.
/// </summary>
internal sealed class AccountStore(Database database)
{
    private const string Columns = "id, player, friend_code, state";

    /// <summary>So many answered requests are remembered for each player; a game repeats only its latest.</summary>
    private const int RememberedRequests = 200;

    public Account? FindByDevice(string deviceKey) => Find("device", Hash(deviceKey));

    public Account? FindByToken(string token) =>
        token.Length == 0 ? null : Find("id", database.Value<long>("SELECT account FROM sessions WHERE token = $1", Hash(token)));

    public Account? FindByFriendCode(string code) => Find("friend_code", code);

    public Account? Find(long id) => Find("id", id);

    /// <summary>The device's damaged account, if it has one, gives up its place; the friends and the friend code stay.</summary>
    public Account Create(string deviceKey, DateTime now)
    {
        database.Execute(
            """
            INSERT INTO accounts (device, player, state, checksum) VALUES ($1, $2, $3, sha256($3))
            ON CONFLICT (device) DO UPDATE SET player = excluded.player, state = excluded.state, checksum = excluded.checksum
            """,
            Hash(deviceKey), NewId(), JsonSerializer.Serialize(new Account { EntityId = NewId(), Created = now }));
        return FindByDevice(deviceKey)!;
    }

    public void Save(Account account) => database.Execute(
        "UPDATE accounts SET state = $1, checksum = sha256($1), friend_code = $2 WHERE id = $3",
        JsonSerializer.Serialize(account), account.FriendCode.Length == 0 ? null : account.FriendCode, account.Id);

    /// <summary>Opens the player's one session; an earlier one ends, and with it every request still on its way.</summary>
    public string OpenSession(Account account)
    {
        var token = NewToken();
        database.Execute("INSERT OR REPLACE INTO sessions (token, account) VALUES ($1, $2)", Hash(token), account.Id);
        return token;
    }

    /// <summary>Makes the one token by which the rooms of that application know the player.</summary>
    public string OpenRooms(Account account, string application)
    {
        var token = NewToken();
        database.Execute("INSERT OR REPLACE INTO room_tokens (account, application, token) VALUES ($1, $2, $3)", account.Id, application, Hash(token));
        return token;
    }

    public Account? FindByRoomToken(string token, string application) =>
        Find("id", database.Value<long>("SELECT account FROM room_tokens WHERE token = $1 AND application = $2", Hash(token), application));

    /// <summary>The player ids of those who have both asked and been asked.</summary>
    public List<string> FriendsOf(long account) => database.Rows(
        """
        SELECT other.player FROM friends AS asked
        JOIN friends AS back ON back.account = asked.friend AND back.friend = asked.account
        JOIN accounts AS other ON other.id = asked.friend
        WHERE asked.account = $1
        """,
        row => row.GetString(0),
        account);

    public Dictionary<string, string> RecordsOf(Account account) => database
        .Rows("SELECT key, text FROM records WHERE account = $1", row => (Key: row.GetString(0), Text: row.GetString(1)), account.Id)
        .ToDictionary(record => record.Key, record => record.Text);

    public long CountRecords(Account account) => database.Value<long>("SELECT count(*) FROM records WHERE account = $1", account.Id);

    public void SaveRecord(Account account, string key, string text) =>
        database.Execute("INSERT OR REPLACE INTO records (account, key, text) VALUES ($1, $2, $3)", account.Id, key, text);

    public void DropRecords(Account account) => database.Execute("DELETE FROM records WHERE account = $1", account.Id);

    public string? FindReply(Account account, string requestNumber) => database.Value<string>(
        "SELECT reply FROM requests WHERE account = $1 AND number = $2", account.Id, requestNumber);

    /// <summary>The numbers of the latest requests that were carried out.</summary>
    public HashSet<string> AnsweredRequests(Account account) =>
        [.. database.Rows("SELECT number FROM requests WHERE account = $1", row => row.GetString(0), account.Id)];

    public void RememberReply(Account account, string requestNumber, string reply)
    {
        database.Execute("INSERT INTO requests (account, number, reply) VALUES ($1, $2, $3)", account.Id, requestNumber, reply);
        database.Execute(
            """
            DELETE FROM requests WHERE account = $1 AND id <=
                (SELECT id FROM requests WHERE account = $1 ORDER BY id DESC LIMIT 1 OFFSET $2)
            """,
            account.Id, RememberedRequests);
    }

    private static string NewId() => Convert.ToHexString(RandomNumberGenerator.GetBytes(8));

    private static string NewToken() => Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));

    /// <summary>Keys and tokens are kept as hashes only: a copied database opens no account.</summary>
    private static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));

    private static Account Read(SqliteDataReader row)
    {
        var account = JsonSerializer.Deserialize<Account>(row.GetString(3))!;
        account.Id = row.GetInt64(0);
        account.PlayerId = row.GetString(1);
        account.FriendCode = row.IsDBNull(2) ? "" : row.GetString(2);
        return account;
    }

    private Account? Find(string column, object value) =>
        database.Rows($"SELECT {Columns} FROM accounts WHERE {column} = $1 AND checksum = sha256(state)", Read, value).SingleOrDefault();
}
