using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>
/// Recognises players of earlier versions by the old database. They keep their user id, and are owed the boxes that they had bought
/// according to a list, but at least one.
/// </summary>
public sealed class Migration : ISaveable
{
    public const string CognitoFilenamePre110 = "aws_cognito_cache.db";

    internal const string PacksFile = "migration/packs.txt";

    const string UserIdKey = "SyncManager.userId", PacksKey = "Migration.PacksToRefund", PayingKey = "Migration.IsPayingUser";

    bool hasRead;

    public static Migration Instance { get; } = new();

    internal static uint PacksFileXorKey => SettingsFile.GetUInt("keys.packs");

    /// <summary>The old player's user id; null after the first load, when <see cref="SyncManager"/> has taken it over.</summary>
    public string? UserIdPre110 { get; private set; }

    /// <summary>The number of boxes that the player is still owed.</summary>
    public int PacksToRefund { get; private set; }

    public bool IsPayingUser { get; private set; }

    /// <summary>Looks for an old player's database, unless a current one exists. Call this before the first load.</summary>
    public void ReadData()
    {
        if (hasRead)
            return;

        hasRead = true;
        if (File.Exists(Path.Combine(DataFolder.Path, SyncManager.StorageName)))
            return;

        string? userId = ReadOldUserId();
        if (string.IsNullOrEmpty(userId))
            return;

        int boughtPacks = GetPacksCountToRefund(ReadPackList(), userId);
        UserIdPre110 = userId;
        IsPayingUser = boughtPacks > 0;
        PacksToRefund = Math.Max(boughtPacks, 1);
        Log.Info($"UserId {userId}, will refund {PacksToRefund} packs");
    }

    static string? ReadOldUserId()
    {
        try
        {
            string path = Path.Combine(DataFolder.Path, CognitoFilenamePre110);
            if (!Path.Exists(path))
            {
                Log.Info("database not found");
                return null;
            }

            var oldDatabase = new DatasetStore(path);
            // The only record that the old versions wrote.
            string? record = oldDatabase.Get(identity: "unknown", dataset: "tev", key: "json");
            if (record == null)
                return null;

            if (LenientJson.Parse(record) is JsonObject profile
                && profile[UserIdKey] is JsonValue id && id.TryGetValue(out string? userId))
                return userId;

            Log.Warning("failed to get token");
        }
        catch (Exception error) when (error is JsonException or IOException or InvalidDataException)
        {
            Log.Warning(error.Message);
        }

        return null;
    }

    static string ReadPackList()
    {
        try
        {
            return CryptUtils.DecryptString(Encoding.UTF8.GetString(Assets.ReadBytes(PacksFile)), PacksFileXorKey);
        }
        catch (Exception error) when (error is FormatException or IOException or InvalidDataException)
        {
            Log.Warning($"FAILED to read file {PacksFile}\n{error}");
            return "";
        }
    }

    /// <param name="list">lines of "id,count", read up to the first malformed one; a player's last line counts</param>
    internal static int GetPacksCountToRefund(string list, string userId)
    {
        int count = 0;
        var lines = list.Split('\n').Select(line => line.Split(',')).TakeWhile(fields => fields.Length == 2);
        foreach (string[] fields in lines)
        {
            if (fields[0] != userId)
                continue;

            // a malformed number sets the count to 0
            if (!int.TryParse(fields[1], CultureInfo.InvariantCulture, out count))
                break;
        }

        return count;
    }

    /// <summary>Returns how many boxes the caller must give, and resets the number. Throws if none are owed.</summary>
    public int ClaimPacks()
    {
        if (PacksToRefund == 0)
            throw new InvalidOperationException("No packs are owed.");

        int packCount = PacksToRefund;
        PacksToRefund = 0;
        return packCount;
    }

    /// <summary>Clears the old user id after the first load, because a profile loaded later belongs to another player.</summary>
    public void ClearUserIdPre110() => UserIdPre110 = null;

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        if (PacksToRefund == 0)
            return;

        saverServer.SaveItem(PacksKey, PacksToRefund);
        saverServer.SaveItem(PayingKey, IsPayingUser);
    }

    public void CleanupBeforeOnLoad() { }

    /// <summary>
    /// Loads the number of boxes owed. For an old player without a saved profile, <see cref="ReadData"/> has already set it.
    /// </summary>
    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        bool isSavedProfile = !string.IsNullOrEmpty(loaderServer.LoadItem(UserIdKey, ""));
        if (UserIdPre110 != null && !isSavedProfile)
            return;

        PacksToRefund = Math.Max(0, loaderServer.LoadItem(PacksKey, 0));
        IsPayingUser = PacksToRefund > 0 && loaderServer.LoadItem(PayingKey, false);
    }
}
