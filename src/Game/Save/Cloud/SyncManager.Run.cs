using System.Net;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The stages of a sync, in order. The game can be killed at any point without losing progress.</summary>
public sealed partial class SyncManager
{
    /// <summary>Whether the cloud has refused the last token. It gets only one retry.</summary>
    bool isTokenRefused;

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

        while (run is { Token: null, IsFinished: false })
            yield return Timing.WaitForFrame;

        if (run.IsFinished)
            yield break;

        State = SyncState.Stage2;

        bool isSameIdentity = run.Token!.IdentityId == run.OldAccount.IdentityIdOrEmpty;
        run.NewAccount = isSameIdentity ? run.OldAccount : Account.FromDataset(GetDataset(run.Token.IdentityId));
    }

    /// <summary>
    /// Looks for a profile that could replace the current one. If there is one on this machine, the cloud has to wait for the next sync.
    /// </summary>
    IEnumerator<float> CoFindOtherProfile(Context run)
    {
        State = SyncState.Stage3;

        long knownSyncCount = 0;
        yield return Timing.WaitFor(run.CoRunTask(() =>
        {
            run.IsCurrentMissing = FindProfile(run.OldAccount.Dataset) == null;
            run.OtherRecord = run.IdentityIdChange == IdentityIdChange.NotChanged ? null : FindProfile(run.Dataset);
            run.NewIdExistsInLocalStorage = run.OtherRecord != null;
            // Request everything from a different identity, since this machine may have lost its records.
            knownSyncCount = run.IdentityIdChange == IdentityIdChange.NotChanged ? run.Dataset.LastSyncCount : 0;
        }));

        if (!run.NewIdExistsInLocalStorage)
        {
            yield return Timing.WaitFor(run.CoRequestCloud(
                knownSyncCount, changes: null, (updates, response) => OnListResponse(run, updates, response)));
        }

        yield return Timing.WaitFor(run.CoRunTask(
            () => run.OtherProfile = CognitoUtils.GetJObject(run.OtherRecord?.Value, Game.IsProduction)));
        if (run.IsFinished)
            yield break;

        // The stored profile, which is compared below, is out of date until then.
        yield return Timing.WaitFor(Saves.CoFinishSaving());

        // A player with no progress to lose may even be taken out of the first battle.
        var required = Screens!.HasProgress(storedProfile) ? SyncPolicy.AllAllowed : SyncPolicy.OnlyAccountSwitchFromUnassignedAllowed;
        yield return Timing.WaitFor(CoSaveCurrentProgress(run, isChangingLocalData: run.OtherRecord != null, required));
        if (run.IsFinished)
            yield break;

        int version = SaveGameJsonLoader.FromServerJsonObject(run.OtherProfile).LoadItem(SaveGameService.SaverVersionKey, 0);
        if (run is { NewIdExistsInLocalStorage: false, ListUpdatesResult.IsDeleted: true })
            OnRemoteDeleted(run);
        else if (version > SaveGameJsonSaver.Version && !Settings.Instance.LocalSave.IgnoreRequiredUpdate)
            OnGameUpdateRequired(run, version);
    }

    /// <summary>Returns the profile's record; null if it is missing, blank or unreadable.</summary>
    static DatasetRecord? FindProfile(MyDataset dataset)
    {
        try
        {
            return ReadProfile(dataset).Count > 0 ? dataset.GetRecord(ProfileKey) : null;
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    void OnListResponse(Context run, DatasetUpdates? updates, RawResponse response)
    {
        run.ListUpdatesResult = updates!;
        run.OtherRecord = Array.Find(updates?.Records ?? [], record => record.Key == ProfileKey);

        if (updates != null)
        {
            isTokenRefused = false;
            return;
        }

        // Responses aren't read while the game quits, so this isn't a failure.
        if (!Game.IsQuitting)
            Log.Warning($"ListUpdates failed: {response.Code} {response.Error}");

        if (response.Code == (int)HttpStatusCode.Unauthorized)
        {
            // If the cloud has lost its data, it rejects old tokens. Retry once with a new one.
            needRetrySync |= !isTokenRefused;
            developerToken = null;
            isTokenRefused = true;
        }

        run.End(SyncResult.Failed, response.Error);
    }

    /// <summary>
    /// Saves the current progress. If another profile may replace it, also blocks input and further saves, or ends the sync if the policy
    /// forbids that.
    /// </summary>
    IEnumerator<float> CoSaveCurrentProgress(Context run, bool isChangingLocalData, SyncPolicy required)
    {
        if (isChangingLocalData && Policy < required)
        {
            run.End(SyncResult.Canceled, $"CheckIfLocalDataChangeIsRestricted, {Policy} < {required}");
            yield break;
        }

        State = SyncState.Stage4;
        IsUIBlocked = isChangingLocalData;

        bool isUnsaved = Saves.HasProfileFailed || run.IsCurrentMissing
            || SaveGameService.FindChanges(storedProfile, Saves.CollectProfile()).Length > 0;
        if (isUnsaved || run.IdentityIdChange != IdentityIdChange.NotChanged)
            yield return Timing.WaitFor(Saves.CoSaveUserData("SyncManager, ListUpdates done", SaveGameService.SaveMode.OnlyServer));

        if (Saves.HasProfileFailed)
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

        // A game that counts as crashed saves nothing.
        Game.Instance.IsCrashed = true;

        NativeAlert.Instance.Show(Texts.Get("sync.identityDeleted"), _ =>
        {
            Log.Warning("PurgeDataset " + run.Dataset.IdentityIdNonEmpty);
            run.Dataset.PurgeDataset();
            Game.QuitWithoutSaving();
        }, Texts.Get("sync.quit"));
    }

    static void OnGameUpdateRequired(Context run, int version)
    {
        string text = Texts.Format("sync.gameUpdateRequired", version);
        run.End(SyncResult.Failed, text);

        NativeAlert.Instance.Show(text, _ =>
        {
            if (PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadKORV))
                NativeSettings.OpenUrl(PlatformConstants.DownloadKORV);

            Game.QuitWithoutSaving();
        });
    }

    /// <summary>
    /// Decides which profile to continue with if the player has a new identity or has played on another machine. Asks him only if he could
    /// lose progress.
    /// </summary>
    IEnumerator<float> CoChooseProgress(Context run)
    {
        if (run is { OtherRecord: null, IdentityIdChange: IdentityIdChange.NotChanged })
            yield break;

        DatasetRecord? currentRecord = null;
        bool isOwnPush = false;
        yield return Timing.WaitFor(run.CoRunTask(() =>
        {
            currentRecord = run.OldAccount.Dataset.GetRecord(ProfileKey);
            isOwnPush = run.OtherRecord != null && IsOwnLastPush(run.OtherRecord);
        }));

        if (run.IsFinished)
            yield break;

        bool? takesOther = DecideAutomatically(run, currentRecord, isOwnPush);
        if (takesOther == null)
        {
            yield return Timing.WaitFor(CoAskPlayer(run, answer => takesOther = answer));
            if (takesOther == null)
            {
                run.End(SyncResult.Canceled, "The player postponed the choice.");
                yield break;
            }

            var abandonedRecord = takesOther == true ? currentRecord! : run.OtherRecord!;
            yield return Timing.WaitFor(run.CoRunTask(() => BackUpAbandoned(run, abandonedRecord)));
        }

        if (!run.IsFinished)
            yield return Timing.WaitFor(takesOther == true ? CoUseOther(run) : CoKeepCurrent(run, currentRecord));
    }

    /// <summary>Chooses a profile automatically if the player can't lose anything.</summary>
    /// <returns>whether to take the other profile; null if the player must choose</returns>
    bool? DecideAutomatically(Context run, DatasetRecord? currentRecord, bool isOwnPush)
    {
        if (!Screens!.HasProgress(run.OtherProfile))
            return false;
        if (!Screens.HasProgress(storedProfile))
            return true;

        bool isSamePlayer = run.IdentityIdChange == IdentityIdChange.NotChanged && HasSameUserId(run.OtherProfile);
        bool hasUnsentChanges = currentRecord != null && currentRecord.IsModified && !IsContinuedIn(run.OtherProfile, currentRecord);
        if (isSamePlayer && !hasUnsentChanges)
            return true;

        // The current profile already contains what this machine has sent.
        if (isSamePlayer && isOwnPush)
            return false;

        // If nothing here would be lost, take the other profile, because it may have more, such as pumpkins.
        return Saves.HasChangedSince(run.OtherProfile) ? null : true;
    }

    /// <summary>Whether the profile is from another machine, on which the player has continued with this record.</summary>
    static bool IsContinuedIn(JsonObject profile, DatasetRecord record) =>
        SaveGameJsonLoader.FromServerJsonObject(profile).LoadItem(ContinuedVersionKey, DateTime.MinValue) == record.DeviceLastModifiedDate;

    /// <summary>
    /// Whether the profile has the current user id. If not, the player has started over on one of the machines after a loss.
    /// </summary>
    bool HasSameUserId(JsonObject profile) => SaveGameJsonLoader.FromServerJsonObject(profile).LoadItem(UserIdKey, UserId) == UserId;

    IEnumerator<float> CoAskPlayer(Context run, Action<bool?> onAnswer)
    {
        bool isAnswered = false;

        // The question itself blocks all other input.
        IsUIBlocked = false;
        Screens!.AskToReplace(run.OtherProfile, answer =>
        {
            isAnswered = true;
            IsUIBlocked = answer == true;
            onAnswer(answer);
        });

        while (!isAnswered)
            yield return Timing.WaitForFrame;
    }

    static void BackUpAbandoned(Context run, DatasetRecord record)
    {
        var owner = ReferenceEquals(record, run.OtherRecord) ? run.NewAccount : run.OldAccount;
        ProfileBackup.Save(ProfileBackup.Abandoned, owner.IdentityIdNonEmpty, DatasetName, record);
    }

    static IEnumerator<float> CoUseOther(Context run)
    {
        if (!run.NewIdExistsInLocalStorage)
            yield return Timing.WaitFor(run.CoRunTask(() => run.Dataset.SaveToLocal(run.ListUpdatesResult.SyncCount, run.OtherRecord)));

        // If the profile couldn't be saved, the sync has already ended.
        run.NeedReload = !run.IsFinished;
    }

    /// <summary>Keeps the current profile, and marks it as a change to the cloud's copy.</summary>
    IEnumerator<float> CoKeepCurrent(Context run, DatasetRecord? currentRecord)
    {
        if (run.IdentityIdChange == IdentityIdChange.NotChanged)
        {
            var change = currentRecord == null ? null : currentRecord with { SyncCount = run.OtherRecord!.SyncCount, IsModified = true };
            yield return Timing.WaitFor(run.CoRunTask(() => run.Dataset.SaveToLocal(run.ListUpdatesResult.SyncCount, change)));
        }
        else
        {
            yield return Timing.WaitFor(CoMoveProgress(run));
        }

        IsUIBlocked = false;
        Saves.IsServerModeSaveBlocked = false;
    }

    /// <summary>
    /// Moves the current progress to the new identity, where the next start finds it even if the local file is out of date.
    /// </summary>
    IEnumerator<float> CoMoveProgress(Context run)
    {
        // Otherwise the next line would halt the picture until the running save has ended.
        yield return Timing.WaitFor(Saves.CoFinishSaving());
        Saves.IsServerModeSaveBlocked = true;

        yield return Timing.WaitFor(run.CoRunTask(() =>
        {
            if (!run.NewIdExistsInLocalStorage)
                run.Dataset.SaveToLocal(run.ListUpdatesResult.SyncCount, run.OtherRecord);

            run.OldAccount.Dataset.MoveTo(run.Dataset);
        }));

        if (run.IsFinished)
            yield break;

        SwitchAccount(run);
        yield return Timing.WaitFor(Saves.CoSaveUserData("SyncManager, account switched", SaveGameService.SaveMode.OnlyLocal));
        Log.SafeInvoke(AccountSwitched, CurrentAccount);

        if (!run.NewIdExistsInLocalStorage)
            yield break;

        // The cloud hasn't been asked yet, and gets the moved progress from the next sync.
        needRetrySync = true;
        run.End(SyncResult.Success);
    }
}
