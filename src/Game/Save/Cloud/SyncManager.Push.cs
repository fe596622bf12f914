using System.Net;
using System.Text.Json;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Sends the progress to the cloud, in the last stage of a sync and as the game quits.</summary>
public sealed partial class SyncManager
{
    /// <summary>The last push, which the cloud may have accepted although its response never arrived.</summary>
    sealed record LastPutRecordsInfo(long SyncCount, DateTime? DeviceLastModifiedDate);

    const int SlowSyncSeconds = 8, PushPauseSeconds = 10, LastPushTimeoutSeconds = 2;

    /// <summary>
    /// For developers: if set, the next push pauses before it records the cloud's response, so that the game can be killed there. Called
    /// with the length of the pause in seconds, and with 0 at its end.
    /// </summary>
    public Action<int>? PushPaused { get; set; }

    static string LastPutPath => Path.Combine(DataFolder.Path, "LastPutRecordsInfo.txt");

    /// <summary>Sends the profile to the cloud if it has changed. A failure doesn't fail the sync: the next one tries again.</summary>
    IEnumerator<float> CoPush(Context run)
    {
        if (run.NeedReload)
            yield break;

        long listedSyncCount = run.ListUpdatesResult.SyncCount;
        DatasetRecord? change = null;
        yield return Timing.WaitFor(run.CoRunTask(() => change = PreparePush(run.Dataset, listedSyncCount)));
        if (change == null)
            yield break;

        DatasetUpdates? acceptedUpdates = null;
        RawResponse? response = null;
        yield return Timing.WaitFor(run.CoRequestCloud(listedSyncCount, [change], (updates, raw) =>
        {
            acceptedUpdates = updates;
            response = raw;
        }));

        if (response?.Code == (int)HttpStatusCode.Conflict)
        {
            // Go back to the record's own count, so that the next sync receives the conflicting change.
            long knownSyncCount = change.SyncCount <= listedSyncCount ? change.SyncCount : 0;
            yield return Timing.WaitFor(run.CoRunTask(() => run.Dataset.SaveToLocal(knownSyncCount, record: null)));
        }

        if (acceptedUpdates == null)
        {
            run.End(SyncResult.Success, run.Error ?? response?.Error);
            yield break;
        }

        yield return Timing.WaitFor(CoDelayForDevelopers());

        yield return Timing.WaitFor(run.CoRunTask(() => RecordPush(run.Dataset, acceptedUpdates)));
    }

    /// <summary>
    /// Sends the profile while the game quits, if it has changed since the last sync. Otherwise the player would continue without these
    /// changes on his other machine, and then have to choose between the two. If he has already played there, the cloud refuses them.
    /// </summary>
    void PushLastChanges()
    {
        var dataset = CurrentAccount.Dataset;
        if (developerToken is not { } token || token.IdentityId != dataset.IdentityIdNonEmpty)
            return;

        try
        {
            if (File.Exists(LastPutPath))
            {
                // The last push may still be on its way. If it takes too long, keep the file, by which the next sync recognizes that push.
                if (context?.Request is { } lastRequest && Task.WaitAny([lastRequest], TimeSpan.FromSeconds(LastPushTimeoutSeconds)) < 0)
                    return;

                // The cloud may have accepted it, although its response was lost.
                if (RequestAndWait(changes: null) is not { } updates)
                    return;

                if (Array.Exists(updates.Records, IsOwnLastPush))
                    RecordPush(dataset, updates);
            }

            if (PreparePush(dataset, dataset.LastSyncCount) is { } change && RequestAndWait([change]) is { } acceptedUpdates)
                RecordPush(dataset, acceptedUpdates);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ServiceException)
        {
            Log.Warning("SyncManager: " + error.Message);
        }

        // Returns null if the cloud refuses or doesn't answer in time.
        DatasetUpdates? RequestAndWait(DatasetRecord[]? changes)
        {
            using var request = DeveloperAuthenticatedCredentials.CreateRequest(changes == null ? "datasets/list" : "datasets/put");
            request.TimeoutSeconds = LastPushTimeoutSeconds;
            request.SetJson(JsonSerializer.Serialize(
                new CloudService.DatasetRequest(token.IdentityId, token.Token, DatasetName, dataset.LastSyncCount, changes)));
            var response = request.SendAndWait();
            return response.Code == (int)HttpStatusCode.OK ? Context.ReadUpdates(response.Body) : null;
        }
    }

    static bool IsOwnLastPush(DatasetRecord remote)
    {
        try
        {
            var lastPush = JsonSerializer.Deserialize<LastPutRecordsInfo>(BusyFile.Retry(() => File.ReadAllText(LastPutPath)));
            if (lastPush?.DeviceLastModifiedDate == null || lastPush.DeviceLastModifiedDate != remote.DeviceLastModifiedDate)
                return false;

            // The cloud chooses the count of a first push itself.
            bool isFirstPush = lastPush.SyncCount == 0;
            return isFirstPush || lastPush.SyncCount == remote.SyncCount - 1;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return false;
        }
    }

    static void RecordPush(MyDataset dataset, DatasetUpdates acceptedUpdates)
    {
        dataset.MarkPushed(acceptedUpdates);
        ChangeLastPutFile(() => File.Delete(LastPutPath));
    }

    /// <summary>
    /// Returns the record to push, and records the attempt; null if there is nothing to push. If the cloud has lost its copy, even an
    /// unchanged record is pushed.
    /// </summary>
    static DatasetRecord? PreparePush(MyDataset dataset, long listedSyncCount)
    {
        var record = dataset.GetRecord(ProfileKey);
        bool hasCloudCopy = listedSyncCount > 0;
        if (record == null || (!record.IsModified && hasCloudCopy))
            return null;

        var attempt = new LastPutRecordsInfo(record.SyncCount, record.DeviceLastModifiedDate);
        ChangeLastPutFile(() => AtomicFile.Write(LastPutPath, JsonSerializer.SerializeToUtf8Bytes(attempt)));
        return record;
    }

    /// <summary>
    /// Writes or deletes the record of the last push. A failure doesn't end the sync: without this file, the player may only be asked an
    /// unnecessary question.
    /// </summary>
    static void ChangeLastPutFile(Action change)
    {
        try
        {
            change();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning("SyncManager: " + error.Message);
        }
    }

    IEnumerator<float> CoDelayForDevelopers()
    {
        if (PushPaused is { } notify)
        {
            notify(PushPauseSeconds);
            yield return Timing.WaitForSeconds(PushPauseSeconds);
            PushPaused = null;
            notify(0);
        }

        if (!Settings.Instance.LocalSave.FakeSlowSync)
            yield break;

        Log.Info("FakingSlowSync...");
        yield return Timing.WaitForSeconds(SlowSyncSeconds);
    }
}
