using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>The records of one identity: the player as the store of this machine knows him.</summary>
public sealed class MyDataset(string datasetName, string identityId, DatasetStore localStorage)
{
    /// <summary>Who has no identity yet has a placeholder.</summary>
    public string IdentityIdNonEmpty => identityId;

    public string IdentityIdOrEmpty => identityId == CognitoUtils.UnassignedIdentityId ? "" : identityId;

    /// <summary>Null if there is no such record.</summary>
    public string? Get(string key) => localStorage.Get(identityId, datasetName, key);

    public void Put(string key, string value) => localStorage.Put(identityId, datasetName, key, value);
}
