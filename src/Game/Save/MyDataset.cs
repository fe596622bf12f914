using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>The records of one identity: the player as the store of this machine knows him.</summary>
public sealed class MyDataset(string datasetName, string identityId, DatasetStore localStorage)
{
    /// <summary>Never empty: who has no identity yet has a placeholder.</summary>
    public string IdentityIdNonEmpty => identityId;

    public string IdentityIdOrEmpty => identityId == CognitoUtils.UnassignedIdentityId ? "" : identityId;

    public IReadOnlyList<DatasetRecord> Records => localStorage.Read(identityId, datasetName);

    /// <summary>Without the deleted ones.</summary>
    public IReadOnlyDictionary<string, string> ActiveRecords =>
        Records.Where(record => record.Value != null).ToDictionary(record => record.Key, record => record.Value!);

    public string? Get(string key) => ActiveRecords.GetValueOrDefault(key);

    /// <summary>Stores all values together. Those that are new to the store are marked for the cloud; null deletes.</summary>
    public void PutAll(IReadOnlyDictionary<string, string?> values) => localStorage.Put(identityId, datasetName, values);
}
