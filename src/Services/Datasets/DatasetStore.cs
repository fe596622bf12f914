using Microsoft.Data.Sqlite;

namespace Skelmoor.Services.Datasets;

/// <summary>
/// The player's progress on this machine: texts by identity, dataset and key, in a small database that is made by the first
/// write. A write is there as a whole or not at all, whatever ends the program. Nothing stays open between two calls, so
/// nothing needs to be closed.
/// </summary>
public sealed class DatasetStore(string path)
{
    /// <summary>Errors of the database that mean: this file is damaged, or is something else.</summary>
    const int Corrupt = 11, NotADatabase = 26;

    /// <summary>Marks a database that has our table.</summary>
    const long Layout = 1;

    const string CreateTable = """
        CREATE TABLE IF NOT EXISTS records (
            identity TEXT NOT NULL,
            dataset TEXT NOT NULL,
            key TEXT NOT NULL,
            value TEXT,
            sync_count INTEGER NOT NULL DEFAULT 0,
            modified INTEGER NOT NULL DEFAULT 1,
            PRIMARY KEY (identity, dataset, key));
        PRAGMA user_version = 1
        """;

    /// <summary>A record whose value stays the same doesn't become a modified one.</summary>
    const string PutRecord = """
        INSERT INTO records (identity, dataset, key, value) VALUES ($identity, $dataset, $key, $value)
        ON CONFLICT DO UPDATE SET value = excluded.value, modified = 1 WHERE value IS NOT excluded.value
        """;

    public bool Has(string identity) => File.Exists(path) && Use(connection =>
        HasTable(connection)
        && Command(connection, "SELECT 1 FROM records WHERE identity = $identity", ("$identity", identity)).ExecuteScalar() != null);

    public IReadOnlyList<DatasetRecord> Read(string identity, string dataset) => !File.Exists(path) ? [] : Use(connection =>
    {
        var records = new List<DatasetRecord>();
        if (!HasTable(connection))
            return records;
        using var rows = Command(connection,
            "SELECT key, value, sync_count, modified FROM records WHERE identity = $identity AND dataset = $dataset ORDER BY key",
            ("$identity", identity), ("$dataset", dataset)).ExecuteReader();
        while (rows.Read())
            records.Add(new DatasetRecord(rows.GetString(0), rows.IsDBNull(1) ? null : rows.GetString(1), rows.GetInt64(2), rows.GetBoolean(3)));
        return records;
    });

    /// <summary>Stores all these values together; one that is null deletes its record but leaves a mark of that.</summary>
    public void Put(string identity, string dataset, IReadOnlyDictionary<string, string?> values) => Use(connection =>
    {
        using var transaction = connection.BeginTransaction();
        if (!HasTable(connection))
            Command(connection, CreateTable).ExecuteNonQuery();
        foreach (var (key, value) in values)
        {
            Command(connection, PutRecord, ("$identity", identity), ("$dataset", dataset), ("$key", key), ("$value", value))
                .ExecuteNonQuery();
        }
        transaction.Commit();
        return true;
    });

    /// <summary>Forgets everybody.</summary>
    public void Wipe()
    {
        // the journal first: left alone, it would be played into the next database of that name
        File.Delete(path + "-journal");
        File.Delete(path);
    }

    static bool HasTable(SqliteConnection connection) => Command(connection, "PRAGMA user_version").ExecuteScalar() is Layout;

    /// <exception cref="InvalidDataException">the file is damaged, or no database</exception>
    /// <exception cref="IOException">the disk is full, the folder can't be written to ...</exception>
    T Use<T>(Func<SqliteConnection, T> work)
    {
        try
        {
            using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
            connection.Open();
            return work(connection);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            throw new InvalidDataException($"{path} is damaged: {error.Message}", error);
        }
        catch (SqliteException error)
        {
            throw new IOException($"{path}: {error.Message}", error);
        }
    }

    static SqliteCommand Command(SqliteConnection connection, string text, params ReadOnlySpan<(string Name, string? Value)> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;
        foreach (var (name, value) in values)
            command.Parameters.AddWithValue(name, (object?)value ?? DBNull.Value);
        return command;
    }
}

/// <summary>A stored text. Without a value it is a deleted one, which the cloud must still hear of.</summary>
/// <param name="SyncCount">how often the cloud has taken a new value of it</param>
/// <param name="IsModified">the cloud doesn't know this value yet</param>
public sealed record DatasetRecord(string Key, string? Value, long SyncCount, bool IsModified);
