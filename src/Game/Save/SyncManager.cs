using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>
/// Keeps the player's profile, which is all that he earned, as a record of his current account. The local file says which
/// account that is.
/// </summary>
public sealed class SyncManager : ISaveable
{
    internal const string StorageName = "aws_cognito_sync.db";

    const string DatasetName = "tev", ProfileKey = "json";
    const string IdentityItem = "AWSCognito.IdentityId";

    string? lastIdentityId;

    public static SyncManager Instance { get; internal set; } = new();

    /// <summary>Takes every save of the profile. Opened by the first load.</summary>
    public Account CurrentAccount { get; private set; } = null!;

    /// <summary>Stays the same for a player's life.</summary>
    public string UserId { get; private set; } = "";
    public DateTime InstallDate { get; private set; }

    /// <summary>The version of the game that wrote the loaded profile.</summary>
    public string LoadedAppVersion { get; private set; } = "";

    /// <summary>The identity that the profile had before this one.</summary>
    public string PrevIdentityIdOrEmpty { get; private set; } = "";

    public event Action<bool> IsLoggedInAndSyncedChanged = delegate { };

    /// <summary>A player is signed in, and the profile is known to be his.</summary>
    public bool IsLoggedInAndSynced
    {
        get;
        internal set
        {
            if (field == value)
                return;
            field = value;
            Log.Guard(IsLoggedInAndSyncedChanged, value);
        }
    }

    static DatasetStore LocalStorage => new(Path.Combine(DataFolder.Path, StorageName));

    /// <summary>Chooses the account and loads all managers from its profile.</summary>
    /// <returns>the reader of that profile</returns>
    public ILoader InitialOpenAccount()
    {
        lastIdentityId ??= SaveGameService.Instance.LocalLoader.LoadItem(IdentityItem, "") ?? "";
        if (lastIdentityId != "" && !DatasetExistsInDb(lastIdentityId))
        {
            Log.Line($"Dataset for IdentityId {lastIdentityId} not found, reverting to unassigned account");
            lastIdentityId = "";
        }
        var dataset = GetDataset(lastIdentityId);
        CurrentAccount = Account.FromDataset(dataset);
        var loader = CreateServerProfileLoader(dataset);
        SaveGameService.Instance.LoadInitialInternal(loader);
        return loader;
    }

    public static ILoader CreateServerProfileLoader(MyDataset dataset) =>
        SaveGameJsonLoader.FromServerJsonObject(CognitoUtils.GetJObject(dataset.Get(ProfileKey), Game.IsProduction));

    public static MyDataset GetDataset(string identityId) =>
        new(DatasetName, CognitoUtils.ConvertToNonNullIdentityId(identityId), LocalStorage);

    public static bool DatasetExistsInDb(string identityId) => LocalStorage.Has(CognitoUtils.ConvertToNonNullIdentityId(identityId));

    /// <exception cref="IOException">the old profile stands as it was</exception>
    public void SaveToDataset(JsonObject json) =>
        CurrentAccount.Dataset.Put(ProfileKey, CognitoUtils.ConvertJsonToRecordValue(json, Game.IsProduction));

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        string identityId = CurrentAccount.IdentityIdOrEmpty;
        saverLocal.SaveItem(IdentityItem, identityId);
        saverServer.SaveItem(IdentityItem, identityId);
        saverServer.SaveItem("AWSCognito.IdentityIdPrev", PrevIdentityIdOrEmpty);
        saverServer.SaveItem("Application.version", Game.ApplicationVersionShort);
        saverServer.SaveItem("SyncManager.userId", UserId);
        saverServer.SaveItem("SyncManager.installDate", InstallDate);
        saverLocal.SaveItem("SyncManager.lastUserId", UserId);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        PrevIdentityIdOrEmpty = loaderServer.LoadItem("AWSCognito.IdentityIdPrev", "") ?? "";
        LoadedAppVersion = loaderServer.LoadItem("Application.version", Game.ApplicationVersionShort) ?? "";
        UserId = loaderServer.LoadItem("SyncManager.userId", "") ?? "";
        if (UserId == "")
            UserId = Migration.Instance.UserIdPre110 ?? Guid.NewGuid().ToString();
        InstallDate = loaderServer.LoadItem("SyncManager.installDate", DateTime.UtcNow);
    }

    /// <summary>Forgets all accounts of this machine.</summary>
    public void Wipe() => LocalStorage.Wipe();
}
