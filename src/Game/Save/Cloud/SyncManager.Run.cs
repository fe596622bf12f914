using System.Net;
using System.Text.Json;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The stages of a run, in their order. The program may end between any two of their lines without a loss.</summary>
public sealed partial class SyncManager
{
    /// <summary>A push that the cloud may have taken without this machine's hearing of it.</summary>
    sealed record LastPutRecordsInfo(long SyncCount, DateTime? DeviceLastModifiedDate);

    const int SlowSyncSeconds = 8, ConflictWindowSeconds = 10;

    /// <summary>
    /// For developers: the next push waits between the cloud's answer and its own bookkeeping, for the game to be ended. It is told the
    /// seconds for that, and 0 when they are over.
    /// </summary>
    public Action<int>? ConflictWindowOpened { get; set; }

    static string LastPutPath => Path.Combine(DataFolder.Path, "LastPutRecordsInfo.txt");

    IEnumerator<float> CoSignIn(Context run)
    {
        AuthService.Instance.GetAuthsForSync((result, auths, error) =>
        {
            if (result == AuthService.AuthResult.Success)
                run.Token = auths![0].CognitoDeveloperToken!;
            else if (result == AuthService.AuthResult.Error)
                run.End(SyncResult.Failed, "Sync Failed: Auth: " + error);
            else
                run.End(SyncResult.Canceled, "Sync Failed: not logged in");
        });
        while (run is { Token: null, IsOver: false })
            yield return Timing.WaitForFrame;
        if (run.IsOver)
            yield break;
        State = SyncState.Stage2;
        bool isSame = run.Token!.IdentityId == run.OldAccount.IdentityIdOrEmpty;
        run.NewAccount = isSame ? run.OldAccount : Account.FromDataset(GetDataset(run.Token.IdentityId));
    }

    IEnumerator<float> CoListUpdates(Context run)
    {
        State = SyncState.Stage3;
        long seen = 0;
        yield return Timing.WaitFor(run.CoWork(() => seen = run.Dataset.LastSyncCount));
        if (seen > 0 && run.IdentityIdChange != IdentityIdChange.NotChanged)
        {
            yield return Timing.WaitFor(CoSwitchToExistingLocalAccount(run));
            yield break;
        }
        yield return Timing.WaitFor(run.CoAskCloud(seen, null, (updates, answer) => OnListed(run, updates, answer)));
        yield return Timing.WaitFor(run.CoWork(() => run.RemoteJObject = CognitoUtils.GetJObject(run.RemoteRecord?.Value, Game.IsProduction)));
        if (run.IsOver)
            yield break;
        bool isChangingLocalData = run.RemoteRecord != null || run.IdentityIdChange == IdentityIdChange.BetweenAssigned;
        bool isFirst = run.IdentityIdChange == IdentityIdChange.FromUnassigned;
        var required = isFirst ? SyncPolicy.OnlyAccountSwitchFromUnassignedAllowed : SyncPolicy.AllAllowed;
        yield return Timing.WaitFor(CoBeginStage4(run, isChangingLocalData, required));
        if (run.IsOver)
            yield break;
        int version = SaveGameJsonLoader.FromServerJsonObject(run.RemoteJObject).LoadItem(SaveGameService.SaverVersionKey, 0);
        if (run.ListUpdatesResult.IsDeleted)
            OnRemoteDeleted(run);
        else if (version > SaveGameJsonSaver.Version && !Settings.Instance.LocalSave.IgnoreRequiredUpdate)
            OnRemoteIsNewer(run, version);
    }

    void OnListed(Context run, DatasetUpdates? updates, ServiceAnswer answer)
    {
        run.ListUpdatesResult = updates!;
        if (updates != null)
            return;
        // a game that quits no longer reads what it was answered
        if (!Game.IsQuitting)
            Log.Warning($"ListUpdates failed: {answer.Code} {answer.Error}");
        if (answer.Code == (int)HttpStatusCode.Unauthorized)
            developerToken = null;
        run.End(SyncResult.Failed, answer.Error);
    }

    /// <summary>What was played until now is saved. If something else may replace it, nothing more is played or saved.</summary>
    IEnumerator<float> CoBeginStage4(Context run, bool isChangingLocalData, SyncPolicy required)
    {
        if (isChangingLocalData && Policy < required)
        {
            run.End(SyncResult.Canceled, $"CheckIfLocalDataChangeIsRestricted, {Policy} < {required}");
            yield break;
        }
        State = SyncState.Stage4;
        IsUIBlocked = isChangingLocalData;
        bool isUnsaved = Saves.HasFailed || SaveGameService.FindChanges(storedProfile, Saves.CollectProfile()).Length > 0;
        if (isUnsaved || run.IdentityIdChange != IdentityIdChange.NotChanged)
            yield return Timing.WaitFor(Saves.CoSaveUserData("SyncManager, ListUpdates done", SaveGameService.SaveMode.OnlyServer));
        if (Saves.HasFailed)
            run.End(SyncResult.Failed, "The progress can't be saved.");
        else
            Saves.IsServerModeSaveBlocked = isChangingLocalData;
    }

    void OnRemoteDeleted(Context run)
    {
        developerToken = null;
        run.End(SyncResult.Failed, "Dataset was deleted on remote");
        if (run.IdentityIdChange != IdentityIdChange.NotChanged)
            return;
        Game.Instance.IsCrashed = true;
        NativeAlert.Instance.Show(Localize("sync.identityDeleted"), _ =>
        {
            Log.Warning("PurgeDataset " + run.Dataset.IdentityIdNonEmpty);
            run.Dataset.PurgeDataset();
            Game.QuitWithoutSaving();
        }, Localize("sync.quit"));
    }

    static void OnRemoteIsNewer(Context run, int version)
    {
        string text = string.Format(Localize("sync.gameUpdateRequired"), version);
        run.End(SyncResult.Failed, text);
        NativeAlert.Instance.Show(text, static _ =>
        {
            if (PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadKORV))
                NativeSettings.OpenAddress(PlatformConstants.DownloadKORV);
            Game.QuitWithoutSaving();
        });
    }

    static string Localize(string key) => LocalizationManager.Instance.Get(key);

    /// <summary>Somebody who has played here before is back. What the cloud has of him is the next run's business.</summary>
    IEnumerator<float> CoSwitchToExistingLocalAccount(Context run)
    {
        yield return Timing.WaitFor(run.CoWork(() => run.RemoteJObject = ReadProfile(run.Dataset)));
        if (!run.IsOver)
            yield return Timing.WaitFor(CoBeginStage4(run, isChangingLocalData: true, SyncPolicy.OnlyAccountSwitchFromUnassignedAllowed));
        if (!run.IsOver)
            yield return Timing.WaitFor(CoAskToSwitch(run, keep: null));
    }

    IEnumerator<float> CoSwitchAccount(Context run)
    {
        if (run.IdentityIdChange == IdentityIdChange.FromUnassigned && run.RemoteRecord == null)
        {
            yield return Timing.WaitFor(CoAdoptUnassignedProgress(run));
        }
        else if (run.IdentityIdChange != IdentityIdChange.NotChanged)
        {
            yield return Timing.WaitFor(CoAskToSwitch(run, () =>
            {
                run.Dataset.PurgeDataset();
                run.Dataset.SaveToLocal(run.ListUpdatesResult.SyncCount, run.RemoteRecord);
            }));
        }
    }

    /// <summary>The old record goes only when the new one is there and the local file names it.</summary>
    IEnumerator<float> CoAdoptUnassignedProgress(Context run)
    {
        Saves.IsServerModeSaveBlocked = true;
        var unassigned = run.OldAccount.Dataset;
        yield return Timing.WaitFor(run.CoWork(() => run.Dataset.Put(ProfileKey, unassigned.Get(ProfileKey) ?? "")));
        if (!run.IsOver)
        {
            SwitchAccount(run);
            yield return Timing.WaitFor(Saves.CoSaveUserData("SyncManager, account switched", SaveGameService.SaveMode.OnlyLocal));
            Log.Guard(AccountSwitched, CurrentAccount);
        }
        Saves.IsServerModeSaveBlocked = false;
        if (Saves.LocalLoader.LoadItem(IdentityItem, "") == run.NewAccount.IdentityIdOrEmpty)
            yield return Timing.WaitFor(run.CoWork(unassigned.PurgeDataset));
    }

    /// <param name="keep">stores the other progress on this machine, unless it is there</param>
    IEnumerator<float> CoAskToSwitch(Context run, Action? keep)
    {
        bool? takesOther = null;
        yield return Timing.WaitFor(CoAsk(run, isConflict: false, answer => takesOther = answer));
        if (takesOther != true)
            run.End(SyncResult.Canceled, "Switch cancelled");
        else if (keep != null)
            yield return Timing.WaitFor(run.CoWork(keep));
        if (run.IsOver)
            yield break;
        run.NeedReload = true;
        run.End(SyncResult.Success);
    }

    IEnumerator<float> CoAsk(Context run, bool isConflict, Action<bool?> answered)
    {
        bool isAnswered = false;
        // The question keeps the player from everything else.
        IsUIBlocked = false;
        Screens!.AskToTake(run.RemoteJObject, isConflict, LeaderboardName, answer =>
        {
            isAnswered = true;
            IsUIBlocked = answer == true;
            answered(answer);
        });
        while (!isAnswered)
            yield return Timing.WaitForFrame;
    }

    static string LeaderboardName => Leaderboards.LeaderboardService.Instance.PlayerAlias;

    /// <summary>The cloud's record is taken if nothing happened here meanwhile. Otherwise the player says which one holds.</summary>
    IEnumerator<float> CoMeetRemoteRecord(Context run)
    {
        if (run.RemoteRecord is not { } remote)
            yield break;
        DatasetRecord? local = null;
        bool? takesRemote = null;
        yield return Timing.WaitFor(run.CoWork(() =>
        {
            local = run.Dataset.GetRecord(ProfileKey);
            takesRemote = local is not { IsModified: true } ? true : IsOwnLastPush(remote) ? false : null;
        }));
        if (takesRemote == null && !run.IsOver)
            yield return Timing.WaitFor(CoAsk(run, isConflict: true, answer => takesRemote = answer));
        if (takesRemote == null && !run.IsOver)
            run.End(SyncResult.Canceled, "Conflict left open");
        yield return Timing.WaitFor(run.CoWork(
            () => run.Dataset.SaveToLocal(run.ListUpdatesResult.SyncCount, takesRemote == true ? remote : local! with { SyncCount = remote.SyncCount })));
        run.NeedReload = takesRemote == true && !run.IsOver;
        if (!run.NeedReload)
            Saves.IsServerModeSaveBlocked = IsUIBlocked = false;
    }

    static bool IsOwnLastPush(DatasetRecord remote)
    {
        try
        {
            var pushed = JsonSerializer.Deserialize<LastPutRecordsInfo>(File.ReadAllText(LastPutPath));
            return remote.DeviceLastModifiedDate != null && pushed == new LastPutRecordsInfo(remote.SyncCount - 1, remote.DeviceLastModifiedDate);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return false;
        }
    }

    /// <summary>One that fails doesn't fail the run: the record stays marked for the next one.</summary>
    IEnumerator<float> CoPush(Context run)
    {
        if (run.NeedReload)
            yield break;
        long listed = run.ListUpdatesResult.SyncCount;
        DatasetRecord? change = null;
        yield return Timing.WaitFor(run.CoWork(() => change = PreparePush(run.Dataset, listed)));
        if (change == null)
            yield break;
        (DatasetUpdates? Taken, ServiceAnswer? Answer) push = default;
        yield return Timing.WaitFor(run.CoAskCloud(listed, [change], (taken, answer) => push = (taken, answer)));
        // Listed from the record's own count on, whatever stood in its way shows up next time.
        if (push.Answer?.Code == (int)HttpStatusCode.Conflict)
            yield return Timing.WaitFor(run.CoWork(() => run.Dataset.SaveToLocal(Math.Clamp(change.SyncCount, 1, Math.Max(1, listed)), null)));
        if (push.Taken == null)
        {
            run.End(SyncResult.Success, run.Error ?? push.Answer?.Error);
            yield break;
        }
        yield return Timing.WaitFor(CoDawdleForDevelopers());
        yield return Timing.WaitFor(run.CoWork(() =>
        {
            run.Dataset.MarkPushed(push.Taken);
            File.Delete(LastPutPath);
        }));
    }

    /// <summary>A cloud that has lost its copy gets one even if nothing has changed.</summary>
    static DatasetRecord? PreparePush(MyDataset dataset, long listedCount)
    {
        if (dataset.GetRecord(ProfileKey) is not { } record || !record.IsModified && listedCount > 0)
            return null;
        SafeFile.Write(LastPutPath, JsonSerializer.SerializeToUtf8Bytes(new LastPutRecordsInfo(record.SyncCount, record.DeviceLastModifiedDate)));
        return record;
    }

    IEnumerator<float> CoDawdleForDevelopers()
    {
        if (ConflictWindowOpened is { } tell)
        {
            tell(ConflictWindowSeconds);
            yield return Timing.WaitForSeconds(ConflictWindowSeconds);
            ConflictWindowOpened = null;
            tell(0);
        }
        if (!Settings.Instance.LocalSave.FakeSlowSync)
            yield break;
        Log.Line("FakingSlowSync...");
        yield return Timing.WaitForSeconds(SlowSyncSeconds);
    }
}
