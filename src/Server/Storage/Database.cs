using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Bramblemane.Server;

/// <summary>
/// The one database of the server. Work is done one piece after the other and reaches the disk before its result
/// leaves <see cref="Write{T}"/>; an older database is brought up to date when it is opened.
/// </summary>
internal sealed class Database : IDisposable
{
    private readonly Lock _gate = new();
    private readonly SqliteConnection _connection;

    private Database(SqliteConnection connection) => _connection = connection;

    public string Folder => Path.GetDirectoryName(_connection.DataSource)!;

    public static Database Open(string folder)
    {
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, "accounts.db");
        var backup = file + ".backup";
        var hadAccounts = File.Exists(backup);
        var database = hadAccounts && !File.Exists(file) ? null : TryOpen(file, hadAccounts);
        var isSetBack = database is null;
        if (database is null)
        {
            // The copy of the last start is the best that is left.
            PutAside(file);
            if (hadAccounts)
            {
                File.Copy(backup, file);
            }

            database = TryOpen(file, hadAccounts: false);
        }

        if (database is null)
        {
            // Players lose nothing by an empty one: their saves can stand in for their accounts.
            PutAside(file);
            database = TryOpen(file, hadAccounts: false) ?? throw new IOException($"The accounts in {folder} cannot be read.");
        }

        database.Upgrade();
        if (isSetBack)
        {
            // Accounts get new ids, by which each game notices that its own save is newer than the account. One that plays still goes by the
            // old id, so it has to log in again.
            database.Write(() => database.Execute("UPDATE accounts SET player = hex(randomblob(8)); DELETE FROM sessions"));
        }

        database.BackUp(backup);
        return database;
    }

    public void Dispose() => _connection.Dispose();

    /// <summary>Runs <paramref name="work"/> as one change: all of it is stored, or nothing.</summary>
    public T Write<T>(Func<T> work)
    {
        lock (_gate)
        {
            using var transaction = _connection.BeginTransaction(deferred: false);
            var result = work();
            transaction.Commit();
            return result;
        }
    }

    public int Execute(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>The first column of the first row, or the default when there is none.</summary>
    public T? Value<T>(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Command(sql, values);
        using var reader = command.ExecuteReader();
        return reader.Read() && !reader.IsDBNull(0) ? reader.GetFieldValue<T>(0) : default;
    }

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using var command = Command(sql, values);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
        {
            rows.Add(read(reader));
        }

        return rows;
    }

    /// <summary>A damaged file is never thrown away.</summary>
    private static void PutAside(string file)
    {
        var aside = FormattableString.Invariant($"{file}.damaged-{DateTime.UtcNow:yyyyMMddHHmmssfffffff}");
        foreach (var part in new[] { "", "-wal" }.Where(part => File.Exists(file + part)))
        {
            File.Move(file + part, aside + part);
        }

        File.Delete(file + "-shm");
    }

    /// <summary>A file that was cut down to nothing opens like a new one; only <paramref name="hadAccounts"/> tells them apart.</summary>
    private static Database? TryOpen(string file, bool hadAccounts)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            connection.CreateFunction("sha256", (string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text)));
            var database = new Database(connection);
            database.Execute("PRAGMA journal_mode = WAL");
            database.Execute("PRAGMA synchronous = FULL");

            // What was answered is in the file itself: losing the one beside it costs nobody anything.
            database.Execute("PRAGMA wal_autocheckpoint = 1");
            if (database.Value<string>("PRAGMA integrity_check(1)") == "ok" && (!hadAccounts || database.Value<long>("PRAGMA user_version") > 0))
            {
                return database;
            }
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB)
        {
            Console.Error.WriteLine(exception.Message);
        }

        connection.Dispose();
        return null;
    }

    private void Upgrade()
    {
        for (var version = (int)Value<long>("PRAGMA user_version"); version < Schema.Steps.Count; version++)
        {
            var step = version;
            Write(() => Execute(Schema.Steps[step]) + Execute($"PRAGMA user_version = {step + 1}"));
        }
    }

    private void BackUp(string file)
    {
        var fresh = file + ".new";
        SafeFile.WhenFree(() => File.Delete(fresh));
        try
        {
            Execute("VACUUM INTO $1", fresh);
            SafeFile.Replace(fresh, file);
        }
        catch (Exception exception) when (exception is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } || SafeFile.IsFailure(exception))
        {
            // One can play all the same; the copy of an earlier start stays.
            File.Delete(fresh);
        }
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<object?> values)
    {
        var command = _connection.CreateCommand();
        command.CommandText = sql;
        for (var index = 0; index < values.Length; index++)
        {
            command.Parameters.AddWithValue($"${index + 1}", values[index] ?? DBNull.Value);
        }

        return command;
    }
}
