using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using static Skelmoor.DeveloperAuthenticatedCredentials;

namespace Skelmoor;

/// <summary>
/// Stores the player's profile, with everything he has earned, in his current account. The local file names that account. The other parts
/// of this class sync the profile with the cloud.
/// </summary>
public sealed partial class SyncManager : ISaveable
{
    internal const string StorageName = "aws_cognito_sync.db";

    /// <summary>The names of the dataset and the record that contain the profile.</summary>
    const string DatasetName = "tev", ProfileKey = "json";

    const string IdentityKey = "AWSCognito.IdentityId", TokenKey = "SyncManager.DevAuthToken", UserIdKey = "SyncManager.userId",
        ContinuedVersionKey = "SyncManager.continuedVersionDate";

    /// <summary>The id of the account that is opened at the start; null until the first load.</summary>
    string? initialIdentityId;

    /// <summary>The id of the account before this session's last switch; empty if there was none.</summary>
    string identityIdBeforeSwitch = "";

    /// <summary>The player's token for the cloud; null if a new one must be requested.</summary>
    DeveloperAuthToken? developerToken;

    /// <summary>
    /// When another machine stored the version of the profile with which the player continued here; <see cref="DateTime.MinValue"/> if he
    /// never did. By this date, that machine recognizes its version, even if it never learned that the cloud has received it.
    /// </summary>
    DateTime continuedVersionDate;

    /// <summary>The profile as it was last stored.</summary>
    JsonObject storedProfile = [];

    public static SyncManager Instance { get; internal set; } = new();

    /// <summary>The account in which the profile is stored. Opened by the first load.</summary>
    public Account CurrentAccount { get; private set; } = null!;

    /// <summary>The player's permanent id. His identity in the cloud may change.</summary>
    public string UserId { get; private set; } = "";
    public DateTime InstallDate { get; private set; }

    /// <summary>The version of the game that wrote the loaded profile.</summary>
    public string LoadedAppVersion { get; private set; } = "";

    /// <summary>The profile's previous identity in the cloud.</summary>
    public string PrevIdentityIdOrEmpty { get; private set; } = "";

    public event Action<bool> IsLoggedInAndSyncedChanged = delegate { };

    /// <summary>Raised when the progress on this machine can't be read, with the name of its backup file.</summary>
    public event Action<string> ProgressUnreadable = delegate { };

    /// <summary>Whether a player is signed in, and the profile is known to be his.</summary>
    public bool IsLoggedInAndSynced
    {
        get;
        internal set
        {
            if (field == value)
                return;

            field = value;
            Log.SafeInvoke(IsLoggedInAndSyncedChanged, value);
        }
    }

    static DatasetStore LocalStorage => new(Path.Combine(DataFolder.Path, StorageName));

    /// <summary>Chooses the account and loads all managers from its profile.</summary>
    /// <returns>the reader of that profile</returns>
    public ILoader InitialOpenAccount()
    {
        var loader = OpenLastProfile();
        Saves.LoadInitialInternal(loader);
        return loader;
    }

    /// <summary>
    /// Opens the last account's profile. A database that can't be read is renamed, and the next sync downloads the cloud's copy.
    /// </summary>
    ILoader OpenLastProfile()
    {
        try
        {
            OpenLastAccount();
            return OpenProfile();
        }
        catch (InvalidDataException error)
        {
            Log.Warning(error.Message);
            string name = LocalStorage.RenameUnreadable();
            OpenLastAccount();

            var loader = OpenProfile();
            Log.SafeInvoke(ProgressUnreadable, name);
            return loader;
        }
    }

    /// <summary>
    /// Opens the account named in the local file. If that is missing or out of date, opens the one that was played last.
    /// </summary>
    void OpenLastAccount()
    {
        initialIdentityId ??= SaveGameService.Instance.LocalLoader.LoadItem(IdentityKey, (string?)null);
        if (initialIdentityId == null || !DatasetExistsInDb(initialIdentityId))
        {
            string foundIdentityId = LocalStorage.FindLastChangedIdentity(DatasetName, ProfileKey) ?? CognitoUtils.UnassignedIdentityId;
            Log.Info($"Dataset for IdentityId {initialIdentityId} not found, opening {foundIdentityId}");
            initialIdentityId = GetDataset(foundIdentityId).IdentityIdOrEmpty;
        }

        CurrentAccount = Account.FromDataset(GetDataset(initialIdentityId));
    }

    ILoader OpenProfile()
    {
        storedProfile = ReadCurrentProfile();
        return SaveGameJsonLoader.FromServerJsonObject(storedProfile);
    }

    /// <summary>
    /// Reads the current account's profile. An unreadable record is backed up and deleted, so that the next sync downloads it again.
    /// </summary>
    /// <exception cref="InvalidDataException">the database isn't empty, but this profile is</exception>
    JsonObject ReadCurrentProfile()
    {
        var dataset = CurrentAccount.Dataset;
        try
        {
            var profile = ReadProfile(dataset);
            if (profile.Count == 0 && !LocalStorage.IsEmpty)
                throw new InvalidDataException("Save data is empty.");

            return profile;
        }
        catch (InvalidOperationException error)
        {
            Log.Warning(error.Message);
            string name =
                ProfileBackup.Save(ProfileBackup.Unreadable, dataset.IdentityIdNonEmpty, DatasetName, dataset.GetRecord(ProfileKey)!);
            dataset.PurgeDataset();
            Log.SafeInvoke(ProgressUnreadable, name);
            return [];
        }
    }

    /// <summary>
    /// Remembers the loaded profile as this version saves it. Otherwise everything that an update has added, such as missions and people,
    /// would count as the player's changes.
    /// </summary>
    internal void OnProfileLoaded()
    {
        // Without a stored profile, everything still has to be sent to the cloud.
        if (storedProfile.Count > 0)
            storedProfile = Saves.CollectProfile();
    }

    static JsonObject ReadProfile(MyDataset dataset) => CognitoUtils.GetJObject(dataset.Get(ProfileKey), Game.IsProduction);

    public static ILoader CreateServerProfileLoader(MyDataset dataset) => SaveGameJsonLoader.FromServerJsonObject(ReadProfile(dataset));

    public static MyDataset GetDataset(string identityId) =>
        new(DatasetName, CognitoUtils.ConvertToNonNullIdentityId(identityId), LocalStorage);

    public static bool DatasetExistsInDb(string identityId) => LocalStorage.Has(CognitoUtils.ConvertToNonNullIdentityId(identityId));

    /// <summary>Whether the player has gained or lost something, or changed his name, since the profile was last stored.</summary>
    internal bool HasChanges => Saves.HasChangedSince(storedProfile) || Settings.Instance.IsRenamedSince(storedProfile);

    /// <param name="needsUpload">whether to send it to the cloud; uploading an unchanged profile could only cause conflicts</param>
    /// <exception cref="IOException">the profile can't be saved; the old one is unchanged</exception>
    public void SaveToDataset(JsonObject json, bool needsUpload = true)
    {
        CurrentAccount.Dataset.Put(ProfileKey, CognitoUtils.ConvertJsonToRecordValue(json, Game.IsProduction), needsUpload);
        storedProfile = json;
    }

    /// <summary>Calls back with the last token if it is still valid, or requests a new one.</summary>
    public void GetCognitoDeveloperToken(Action<AuthService.AuthResult, DeveloperAuthToken?, string?> callback)
    {
        bool isTokenValid = developerToken != null && developerToken.GameCenterId == LeaderboardService.Instance.PlayerId
            && !developerToken.IsExpired(ConfigAndDateLoader.BestKnownDate);
        if (isTokenValid)
        {
            callback(AuthService.AuthResult.Success, developerToken, null);
            return;
        }

        AuthService.Instance.GetAuth(AuthProvider.GameCenter, (result, auth, error) =>
        {
            if (auth == null)
                callback(result, null, error);
            else
                RequestDeveloperAuthToken(auth, OnTokenReceived);
        });

        void OnTokenReceived(DeveloperAuthToken? newToken, string? error)
        {
            developerToken = newToken;
            callback(newToken == null ? AuthService.AuthResult.Error : AuthService.AuthResult.Success, newToken, error);
        }
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        string identityId = CurrentAccount.IdentityIdOrEmpty;
        saverLocal.SaveItem(IdentityKey, identityId);
        saverServer.SaveItem(IdentityKey, identityId);

        bool hasSwitched = identityIdBeforeSwitch != "" && identityIdBeforeSwitch != identityId;
        saverServer.SaveItem("AWSCognito.IdentityIdPrev", hasSwitched ? identityIdBeforeSwitch : PrevIdentityIdOrEmpty);
        saverLocal.SaveItem(TokenKey, JsonSerializer.SerializeToNode(developerToken) as JsonObject);
        saverServer.SaveItem("Application.version", Game.ApplicationVersionShort);
        saverServer.SaveItem(UserIdKey, UserId);
        saverServer.SaveItem("SyncManager.installDate", InstallDate);
        saverServer.SaveItem(ContinuedVersionKey, continuedVersionDate);
        saverLocal.SaveItem("SyncManager.lastUserId", UserId);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        PrevIdentityIdOrEmpty = loaderServer.LoadItem("AWSCognito.IdentityIdPrev", "") ?? "";
        LoadedAppVersion = loaderServer.LoadItem("Application.version", Game.ApplicationVersionShort) ?? "";
        UserId = loaderServer.LoadItem(UserIdKey, "") ?? "";
        if (UserId == "")
            UserId = Migration.Instance.UserIdPre110 ?? Guid.NewGuid().ToString();

        InstallDate = loaderServer.LoadItem("SyncManager.installDate", Clock.UtcNow);
        continuedVersionDate = loaderServer.LoadItem(ContinuedVersionKey, DateTime.MinValue);
        developerToken = ReadToken(loaderLocal.LoadItem(TokenKey, (JsonObject?)null));
    }

    static DeveloperAuthToken? ReadToken(JsonObject? storedToken)
    {
        try
        {
            return storedToken == null ? null : ServiceJson.Read<DeveloperAuthToken>(storedToken);
        }
        catch (ServiceException)
        {
            return null;
        }
    }

    /// <summary>Deletes all accounts on this machine.</summary>
    public void Wipe()
    {
        // Wait for a running sync, which could write its progress again. Whether its work fails doesn't matter.
        context?.Work?.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        LocalStorage.Wipe();
    }
}
