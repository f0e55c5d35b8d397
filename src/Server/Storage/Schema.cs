namespace Bramblemane.Server;

/// <summary>
/// The steps that lead from an empty database to today's. Steps are only ever added, at the end. One that changes the state of accounts
/// gives each a new checksum, but leaves out those whose checksum is wrong.
/// </summary>
internal static class Schema
{
    public static IReadOnlyList<string> Steps { get; } =
    [
        """
        CREATE TABLE accounts (
            id INTEGER PRIMARY KEY,
            device BLOB NOT NULL UNIQUE,
            player TEXT NOT NULL UNIQUE,
            friend_code TEXT UNIQUE,
            state TEXT NOT NULL);
        CREATE TABLE sessions (
            token BLOB PRIMARY KEY,
            account INTEGER NOT NULL UNIQUE REFERENCES accounts);
        CREATE TABLE requests (
            id INTEGER PRIMARY KEY,
            account INTEGER NOT NULL REFERENCES accounts,
            number TEXT NOT NULL,
            reply TEXT NOT NULL,
            UNIQUE (account, number));
        CREATE TABLE files (
            account INTEGER NOT NULL REFERENCES accounts,
            name TEXT NOT NULL,
            text BLOB,
            upload TEXT,
            uploaded BLOB,
            PRIMARY KEY (account, name));
        CREATE TABLE friends (
            account INTEGER NOT NULL REFERENCES accounts,
            friend INTEGER NOT NULL REFERENCES accounts,
            PRIMARY KEY (account, friend));
        CREATE TABLE reports (
            id INTEGER PRIMARY KEY,
            account INTEGER NOT NULL REFERENCES accounts,
            time INTEGER NOT NULL,
            kind TEXT NOT NULL,
            content TEXT NOT NULL);
        CREATE TABLE clock (last INTEGER NOT NULL);
        INSERT INTO clock VALUES (0);
        """,
        """
        CREATE TABLE room_tokens (
            account INTEGER PRIMARY KEY REFERENCES accounts,
            application TEXT NOT NULL,
            token BLOB NOT NULL UNIQUE);
        """,
        "ALTER TABLE clock ADD COLUMN lead INTEGER NOT NULL DEFAULT 0;",

        // Every call reads and writes the state of an account, so what is large and seldom asked for lies beside it.
        """
        CREATE TABLE records (
            account INTEGER NOT NULL REFERENCES accounts,
            key TEXT NOT NULL,
            text TEXT NOT NULL,
            PRIMARY KEY (account, key)) WITHOUT ROWID;
        INSERT INTO records SELECT accounts.id, record.key, record.value FROM accounts, json_each(accounts.state, '$.Data') AS record;
        UPDATE accounts SET state = json_remove(state, '$.Data');
        """,

        // Pocket money became a record that the game is told of: how many cents, and when the last came.
        """
        UPDATE accounts SET state = json_remove(json_set(state, '$.ReadOnlyData.pocket_money', (state ->> '$.Balances.RM') || ' ' ||
            strftime('%Y-%m-%dT%H:%M:%SZ', state ->> '$.Created', (7 * (state ->> '$.WeeksOfPocketMoney') - 7) || ' days')), '$.Balances.RM')
        WHERE state ->> '$.WeeksOfPocketMoney' > 0;
        """,
        """
        ALTER TABLE accounts ADD COLUMN checksum BLOB;
        UPDATE accounts SET checksum = sha256(state) WHERE json_valid(state);
        """,
    ];
}
