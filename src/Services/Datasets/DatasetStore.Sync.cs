using Microsoft.Data.Sqlite;
using Skelmoor.Engine;

namespace Skelmoor.Services.Datasets;

/// <summary>Tracks what has been synced with the cloud.</summary>
public sealed partial class DatasetStore
{
    /// <summary>
    /// Extends the tables of the first version. The number in "user_version" stays the same, so that games of any version can read the
    /// progress.
    /// </summary>
    const string AddSyncStateSql = """
        ALTER TABLE records ADD COLUMN device_modified INTEGER;
        CREATE TABLE datasets (
            identity TEXT NOT NULL,
            dataset TEXT NOT NULL,
            last_sync_count INTEGER NOT NULL,
            PRIMARY KEY (identity, dataset))
        """;

    const string DatasetCondition = "identity = $identity AND dataset = $dataset";

    /// <summary>Creates a command in which $identity and $dataset are defined.</summary>
    delegate SqliteCommand CommandFactory(string text, params (string, object?)[] values);

    /// <summary>Runs the work in one transaction, after creating or updating the tables.</summary>
    T RunTransaction<T>(string identity, string dataset, Func<CommandFactory, T> work) => Use(connection =>
    {
        using var transaction = connection.BeginTransaction();
        if (!HasTable(connection))
            CreateCommand(connection, CreateTableSql).ExecuteNonQuery();
        if (CreateCommand(connection, "SELECT 1 FROM sqlite_master WHERE name = 'datasets'").ExecuteScalar() == null)
            CreateCommand(connection, AddSyncStateSql).ExecuteNonQuery();

        var result = work((text, values) => CreateCommand(connection, text, [("$identity", identity), ("$dataset", dataset), .. values]));
        transaction.Commit();
        return result;
    });

    void RunTransaction(string identity, string dataset, Action<CommandFactory> work) => RunTransaction(identity, dataset, createCommand =>
    {
        work(createCommand);
        return true;
    });

    public List<DatasetRecord> GetRecords(string identity, string dataset) => RunTransaction(identity, dataset, createCommand =>
    {
        using var row = createCommand($"SELECT key, value, sync_count, device_modified, modified FROM records WHERE {DatasetCondition}")
            .ExecuteReader();

        List<DatasetRecord> records = [];
        while (row.Read())
        {
            string value = row.IsDBNull(1) ? "" : row.GetString(1);
            var modifiedDate = ReadDate(row, column: 3);
            records.Add(new DatasetRecord(row.GetString(0), value, row.GetInt64(2), modifiedDate, row.GetBoolean(4)));
        }

        return records;
    });

    /// <summary>Returns null for a missing or impossible date.</summary>
    static DateTime? ReadDate(SqliteDataReader row, int column)
    {
        long ticks = row.IsDBNull(column) ? 0 : row.GetInt64(column);
        bool isPossible = ticks > 0 && ticks <= DateTime.MaxValue.Ticks;
        return isPossible ? new DateTime(ticks, DateTimeKind.Utc) : null;
    }

    /// <summary>Returns the cloud's count up to which this machine has seen all changes; 0 before the first sync.</summary>
    public long GetLastSyncCount(string identity, string dataset) =>
        RunTransaction(identity, dataset, createCommand =>
            createCommand($"SELECT last_sync_count FROM datasets WHERE {DatasetCondition}").ExecuteScalar() as long? ?? 0);

    /// <summary>Writes the records unchanged, together with the count, in one transaction.</summary>
    public void PutRecords(string identity, string dataset, IEnumerable<DatasetRecord> records, long lastSyncCount) =>
        RunTransaction(identity, dataset, createCommand =>
        {
            foreach (var record in records)
            {
                createCommand("""
                    REPLACE INTO records (identity, dataset, key, value, sync_count, modified, device_modified)
                    VALUES ($identity, $dataset, $key, $value, $count, $modified, $date)
                    """, GetParameters(record)).ExecuteNonQuery();
            }

            SetLastSyncCount(createCommand, lastSyncCount);
        });

    /// <summary>
    /// Marks these records as accepted by the cloud. If one has been changed in the meantime, it keeps its newer value and stays modified.
    /// </summary>
    public void MarkPushed(string identity, string dataset, IEnumerable<DatasetRecord> acceptedRecords, long lastSyncCount) =>
        RunTransaction(identity, dataset, createCommand =>
        {
            foreach (var record in acceptedRecords)
            {
                // The date differs if the record has been changed in the meantime.
                createCommand("UPDATE records SET sync_count = $count, modified = device_modified IS NOT $date"
                    + $" WHERE {DatasetCondition} AND key = $key",
                    GetParameters(record)).ExecuteNonQuery();
            }

            SetLastSyncCount(createCommand, lastSyncCount);
        });

    public void Purge(string identity, string dataset)
    {
        const string deletion = $"DELETE FROM records WHERE {DatasetCondition}; DELETE FROM datasets WHERE {DatasetCondition}";
        RunTransaction(identity, dataset, createCommand => createCommand(deletion).ExecuteNonQuery());
    }

    /// <summary>Moves the records to the player's new identity in one transaction, and marks them as modified.</summary>
    public void Move(string identity, string dataset, string newIdentity)
    {
        const string move = $"""
            INSERT INTO records (identity, dataset, key, value, modified, device_modified)
                SELECT $new, dataset, key, value, 1, $date FROM records WHERE {DatasetCondition}
                ON CONFLICT DO UPDATE SET value = excluded.value, modified = 1, device_modified = excluded.device_modified;
            DELETE FROM records WHERE {DatasetCondition};
            DELETE FROM datasets WHERE {DatasetCondition}
            """;
        RunTransaction(identity, dataset, createCommand =>
            createCommand(move, ("$new", newIdentity), ("$date", Clock.UtcNow.Ticks)).ExecuteNonQuery());
    }

    /// <summary>
    /// Returns the identity with the most recently changed record of this key; null if there is none. Records that were never synced come
    /// last: on a second machine, that is the new game which began before the player's progress arrived.
    /// </summary>
    public string? FindLastChangedIdentity(string dataset, string key)
    {
        if (!Path.Exists(path))
            return null;

        const string query = $"""
            SELECT identity FROM records WHERE dataset = $dataset AND key = $key AND {NotBlankCondition}
            ORDER BY sync_count = 0, device_modified DESC
            """;
        // The query searches all identities, so it needs none.
        return RunTransaction(identity: "", dataset, createCommand => createCommand(query, ("$key", key)).ExecuteScalar() as string);
    }

    static void SetLastSyncCount(CommandFactory createCommand, long count) =>
        createCommand("REPLACE INTO datasets VALUES ($identity, $dataset, $count)", ("$count", count)).ExecuteNonQuery();

    static (string, object?)[] GetParameters(DatasetRecord record) =>
    [
        ("$key", record.Key), ("$value", record.Value), ("$count", record.SyncCount), ("$modified", record.IsModified),
        ("$date", record.DeviceLastModifiedDate?.Ticks),
    ];
}
