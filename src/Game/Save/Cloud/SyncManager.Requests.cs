using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Starts and finishes syncs.</summary>
public sealed partial class SyncManager
{
    /// <summary>Stages 1 and 2 sign the player in, 3 looks for another profile, and 4 saves and exchanges the progress.</summary>
    public enum SyncState { Idle, Stage1, Stage2, Stage3, Stage4, Ok, Failed }

    public enum SyncResult { Success, Failed, Canceled }

    /// <summary>How a sign-in has changed the player's cloud id. Unassigned means that he hadn't any.</summary>
    public enum IdentityIdChange { NotChanged, FromUnassigned, BetweenAssigned }

    /// <summary>What a sync may do to the current progress. Each value allows more than the previous one.</summary>
    public enum SyncPolicy { SyncDisabled, OnlyAccountSwitchFromUnassignedAllowed, AllAllowed }

    static readonly TimeSpan syncInterval = TimeSpan.FromSeconds(10), quitTimeout = TimeSpan.FromSeconds(5);

    /// <summary>The running sync; null if there is none.</summary>
    Context? context;
    DateTime lastSyncTime = DateTime.MinValue;
    RoutineHandle? delayedSync;

    /// <summary>Whether to sync again as soon as the running sync has finished.</summary>
    bool needRetrySync;

    /// <summary>Raised when the player has to wait for a sync, and when that is over.</summary>
    public event Action<bool> UIBlockRequested = delegate { };

    public event Action<SyncState> SyncStateChanged = delegate { };
    public event Action<SyncState> SyncFinished = delegate { };
    public event Action<Account> AccountSwitched = delegate { };

    public SyncPolicy Policy { get; set; }
    public Context? LastSuccessContext { get; private set; }
    public bool IsInProgress => context != null;

    /// <summary>The screens that a sync needs. While this is null, no sync starts.</summary>
    public ISyncScreens? Screens { get; set; }

    public SyncState State
    {
        get;
        private set
        {
            field = value;
            Log.SafeInvoke(SyncStateChanged, value);
            if (value is SyncState.Ok or SyncState.Failed)
                Log.SafeInvoke(SyncFinished, value);
        }
    }

    bool IsUIBlocked
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Log.SafeInvoke(UIBlockRequested, value);
        }
    }

    static SaveGameService Saves => SaveGameService.Instance;

    static bool IsSwitchedOn => Settings.Instance.LocalSave.IsSyncOn && SettingsFile.IsOn("services.sync");

    public void Init()
    {
        DeveloperAuthenticatedCredentials.WarmUp();
        LeaderboardService.Instance.AuthenticationChanged += OnGameCenterOrGoogleAuthenticationChanged;
        Game.Instance.ApplicationResumed += () => Synchronize(force: false);
        Game.Instance.ApplicationQuitting += FinishQuit;
    }

    void OnGameCenterOrGoogleAuthenticationChanged()
    {
        if (!LeaderboardService.Instance.IsAuthenticated)
            IsLoggedInAndSynced = false;

        Synchronize(force: true);
    }

    /// <summary>Waits a few seconds at most for pending disk work, and sends what the player has done since the last sync.</summary>
    void FinishQuit()
    {
        // WaitAny doesn't throw if the work has failed
        if (context?.Work is { } work && Task.WaitAny([work], quitTimeout) < 0)
            Log.Error("mreThreadsStopped timed out");

        bool hasSynced = LastSuccessContext != null && LeaderboardService.Instance.IsAuthenticated;
        // Even during a sync: closing a window in the background focuses it, which starts one. A sync that may replace the progress
        // blocks saving.
        bool canPush = hasSynced && IsSwitchedOn && !Saves.IsServerModeSaveBlocked && !Game.Instance.IsCrashed;
        if (canPush)
            PushLastChanges();
    }

    /// <summary>Syncs with the cloud if possible. Within ten seconds of the last sync, this is delayed.</summary>
    /// <param name="force">skips the delay, and repeats a sync that is already running</param>
    public void Synchronize(bool force)
    {
        if (!PrepareToStartSync(force) || !AuthService.Instance.HasAnyLoggedInAuthForSync())
            return;

        Timing.KillAndNull(ref delayedSync);
        context = new Context(CurrentAccount);
        State = SyncState.Stage1;
        Game.Instance.RunRoutineOnSceneObject(CoRun(context), Segment.Realtime);
    }

    bool PrepareToStartSync(bool force)
    {
        bool isPossible = Screens != null && Policy != SyncPolicy.SyncDisabled
            && Saves.IsLoaded && !Game.Instance.IsCrashed && !Game.IsQuitting;
        if (!isPossible || !IsSwitchedOn)
            return false;

        if (IsInProgress)
        {
            needRetrySync |= force;
            return false;
        }

        var remaining = syncInterval - (Clock.UtcNow - lastSyncTime);
        bool wasClockSetBack = remaining > syncInterval;
        if (force || remaining <= TimeSpan.Zero || wasClockSetBack)
            return true;

        // A little later than necessary, so that the interval is surely over.
        delayedSync ??= Game.Instance.RunRoutineOnSceneObject(CoEnqueueSync((float)remaining.TotalSeconds + 0.1f), Segment.Realtime);
        return false;
    }

    IEnumerator<float> CoEnqueueSync(float delay)
    {
        yield return Timing.WaitForSeconds(delay);
        delayedSync = null;
        Synchronize(force: false);
    }

    IEnumerator<float> CoRun(Context run)
    {
        Func<Context, IEnumerator<float>>[] stages = [CoSignIn, CoFindOtherProfile, CoChooseProgress, CoPush];
        foreach (var stage in stages)
        {
            if (run.IsFinished)
                break;

            yield return Timing.WaitFor(stage(run));
            if (Game.IsQuitting || Game.Instance.IsCrashed)
                yield break;
        }

        lastSyncTime = Clock.UtcNow;
        if (run.Error != null)
            Log.Info($"SyncManager, {run.SyncResult}: {run.Error}");

        // Until the other profile is loaded, the sync counts as running and the old profile isn't saved.
        if (run.NeedReload)
            Screens!.ReloadMap(() => OnSyncFinished(run));
        else
            OnSyncFinished(run);
    }

    void OnSyncFinished(Context run)
    {
        if (run.NeedReload)
            LoadOtherProgress(run);

        IsUIBlocked = false;
        Saves.IsServerModeSaveBlocked = false;

        run.NeedRetrySync = needRetrySync && !run.NeedReload;
        context = null;
        needRetrySync = false;

        bool isSuccess = run.SyncResult == SyncResult.Success;
        if (isSuccess)
            LastSuccessContext = run;

        State = isSuccess ? SyncState.Ok : SyncState.Failed;

        if (run.NeedRetrySync)
            Synchronize(force: true);
        else if (isSuccess && !run.NeedReload)
            IsLoggedInAndSynced = LeaderboardService.Instance.IsAuthenticated;
    }

    void LoadOtherProgress(Context run)
    {
        if (run.IdentityIdChange == IdentityIdChange.NotChanged)
            Saves.SaveUserData("SyncManager.ActionBeforeLoadMapScene", SaveGameService.SaveMode.OnlyLocal);
        else
        {
            SwitchAccount(run);
            Saves.SaveUserData("SyncManager, account switched", SaveGameService.SaveMode.OnlyLocal);
            Log.SafeInvoke(AccountSwitched, CurrentAccount);
        }

        Saves.LoadWithCustomServerLoader(OpenProfile());
        continuedVersionDate = run.OtherRecord?.DeviceLastModifiedDate ?? DateTime.MinValue;
    }

    /// <summary>Makes the new account the current one. The next local save stores its id.</summary>
    void SwitchAccount(Context run)
    {
        CurrentAccount = run.NewAccount;
        if (run.OldAccount.IdentityIdOrEmpty != "")
            identityIdBeforeSwitch = run.OldAccount.IdentityIdOrEmpty;
    }
}
