using Microsoft.Data.Sqlite;
using Skelmoor.Engine;

namespace Skelmoor.Services.Datasets;

/// <summary>
/// The player's progress on this machine: texts by identity, dataset and key, in a small database that is created by the first write.
/// Writes are atomic, even if the program is killed. The file is only open during a call.
/// </summary>
public sealed partial class DatasetStore(string path)
{
    /// <summary>Error codes which mean that the file is damaged or isn't our database.</summary>
    const int OtherTables = 1, Corrupt = 11, NotADatabase = 26;

    /// <summary>Error codes which mean that the file can't be opened, or only for reading.</summary>
    const int ReadOnly = 8, CannotOpen = 14;

    /// <summary>The value of "user_version" in a database that has our table.</summary>
    const long Layout = 1;

    /// <summary>Seconds to wait if another program has locked the file. Short, because nothing is shown at the start.</summary>
    const int TimeoutSeconds = 2;

    /// <summary>The last two columns are for the cloud: its count of changes, and whether the value still has to be sent.</summary>
    const string CreateTableSql = """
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

    /// <summary>If the value is unchanged, the record isn't marked as modified.</summary>
    const string PutRecordSql = """
        INSERT INTO records (identity, dataset, key, value, device_modified) VALUES ($identity, $dataset, $key, $value, $date)
        ON CONFLICT DO UPDATE SET
            value = excluded.value,
            modified = modified OR $needsUpload,
            device_modified = IIF($needsUpload, $date, device_modified)
        WHERE value IS NOT excluded.value
        """;

    const string NotBlankCondition = "trim(value) <> ''";

    /// <summary>Only one thread may use the database at a time. Its own lock would sleep much longer than a write takes.</summary>
    static readonly Lock databaseLock = new();

    /// <summary>Whether there are no records, not even blank ones.</summary>
    public bool IsEmpty => Find("SELECT 1 FROM records") == null;

    /// <summary>Whether this identity has a record that isn't blank.</summary>
    public bool Has(string identity) =>
        Find($"SELECT 1 FROM records WHERE identity = $identity AND {NotBlankCondition}", ("$identity", identity)) != null;

    /// <summary>Returns the text of a record; null if there is none.</summary>
    public string? Get(string identity, string dataset, string key) =>
        Find("SELECT value FROM records WHERE identity = $identity AND dataset = $dataset AND key = $key",
            ("$identity", identity), ("$dataset", dataset), ("$key", key)) as string;

    /// <param name="needsUpload">whether the new value must be sent to the cloud</param>
    public void Put(string identity, string dataset, string key, string value, bool needsUpload = true)
    {
        (string, object?)[] values = [("$key", key), ("$value", value), ("$needsUpload", needsUpload), ("$date", Clock.UtcNow.Ticks)];
        RunTransaction(identity, dataset, createCommand => createCommand(PutRecordSql, values).ExecuteNonQuery());
    }

    /// <summary>Renames the damaged database. The next write creates a new one.</summary>
    /// <returns>the new name, or the old one if renaming failed</returns>
    public string RenameUnreadable()
    {
        AtomicFile.RenameUnreadable(path + "-journal");
        return AtomicFile.RenameUnreadable(path);
    }

    /// <summary>Deletes the records of all identities.</summary>
    public void Wipe()
    {
        using var lockScope = databaseLock.EnterScope();
        // Delete the journal first, because it would be applied to the next database with this name.
        File.Delete(path + "-journal");
        File.Delete(path);
    }

    object? Find(string text, params (string, object?)[] values)
    {
        if (!Path.Exists(path))
            return null;

        return Use(connection => HasTable(connection) ? CreateCommand(connection, text, values).ExecuteScalar() : null);
    }

    static bool HasTable(SqliteConnection connection) => CreateCommand(connection, "PRAGMA user_version").ExecuteScalar() is Layout;

    /// <exception cref="InvalidDataException">the file is damaged, or isn't a database</exception>
    /// <exception cref="IOException">for example because the disk is full or read-only</exception>
    T Use<T>(Func<SqliteConnection, T> work)
    {
        try
        {
            return BusyFile.Retry(() => UseOnce(work));
        }
        catch (SqliteException error) when (error.SqliteErrorCode is OtherTables or Corrupt or NotADatabase || Directory.Exists(path))
        {
            throw new InvalidDataException($"Save data is corrupted. {path}: {error.Message}", error);
        }
        catch (SqliteException error)
        {
            throw new IOException($"{path}: {error.Message}", error);
        }
    }

    /// <summary>Opens the database for this work. Doesn't try again if that fails.</summary>
    /// <exception cref="IOException">the file can't be opened, perhaps only because another program is using it</exception>
    T UseOnce<T>(Func<SqliteConnection, T> work)
    {
        using var lockScope = databaseLock.EnterScope();
        try
        {
            using var connection = new SqliteConnection(
                new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = TimeoutSeconds }.ToString());
            connection.Open();
            return work(connection);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is ReadOnly or CannotOpen && !Directory.Exists(path))
        {
            throw new IOException($"{path}: {error.Message}", error);
        }
    }

    static SqliteCommand CreateCommand(SqliteConnection connection, string text, params ReadOnlySpan<(string Name, object? Value)> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;

        foreach (var (name, value) in values)
            command.Parameters.AddWithValue(name, value ?? DBNull.Value);

        return command;
    }
}
