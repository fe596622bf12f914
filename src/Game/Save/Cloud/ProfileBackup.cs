using System.Globalization;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>
/// Backs up a profile that the player gave up, or that can't be read, in the data folder. The backup is a database: if it replaces the
/// game's own, the player gets the same choice again.
/// </summary>
static class ProfileBackup
{
    public const string Abandoned = "given-up", Unreadable = "unreadable";

    /// <returns>the name of the file</returns>
    /// <exception cref="IOException">the backup can't be written</exception>
    public static string Save(string reason, string identityId, string dataset, DatasetRecord record)
    {
        string day = Clock.UtcNow.ToLocalTime().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        string name = $"progress-{reason}-{day}.db";
        for (int number = 2; File.Exists(GetPath(name)); number++)
            name = $"progress-{reason}-{day}-{number}.db";

        new DatasetStore(GetPath(name)).PutRecords(identityId, dataset,
            [record with { SyncCount = 0, IsModified = true }], lastSyncCount: 0);
        Log.Info($"Backed up the profile as {name}");
        return name;
    }

    static string GetPath(string name) => Path.Combine(DataFolder.Path, name);
}
