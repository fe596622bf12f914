using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>The records of one identity on this machine. Any thread may use them.</summary>
public sealed class MyDataset(string datasetName, string identityId, DatasetStore localStorage)
{
    /// <summary>The player's id; a placeholder if he has none.</summary>
    public string IdentityIdNonEmpty => identityId;

    public string IdentityIdOrEmpty => identityId == CognitoUtils.UnassignedIdentityId ? "" : identityId;

    public List<DatasetRecord> Records => localStorage.GetRecords(identityId, datasetName);

    public long LastSyncCount => localStorage.GetLastSyncCount(identityId, datasetName);

    public string? Get(string key) => localStorage.Get(identityId, datasetName, key);

    public DatasetRecord? GetRecord(string key) => Records.Find(record => record.Key == key);

    /// <inheritdoc cref="DatasetStore.Put"/>
    public void Put(string key, string value, bool needsUpload = true) =>
        localStorage.Put(identityId, datasetName, key, value, needsUpload);

    /// <summary>Stores a record unchanged, and marks the cloud's changes up to this count as seen.</summary>
    public void SaveToLocal(long syncCount, DatasetRecord? record) =>
        localStorage.PutRecords(identityId, datasetName, record == null ? [] : [record], syncCount);

    public void MarkPushed(DatasetUpdates acceptedUpdates) =>
        localStorage.MarkPushed(identityId, datasetName, acceptedUpdates.Records, acceptedUpdates.SyncCount);

    /// <inheritdoc cref="DatasetStore.Move"/>
    public void MoveTo(MyDataset other) => localStorage.Move(identityId, datasetName, other.IdentityIdNonEmpty);

    public void PurgeDataset() => localStorage.Purge(identityId, datasetName);
}
