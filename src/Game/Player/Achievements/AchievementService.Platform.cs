using Skelmoor.Leaderboards;

namespace Skelmoor;

/// <summary>Synchronizes the profile with the platform's achievements. For each one the higher count wins.</summary>
public sealed partial class AchievementService
{
    /// <summary>The smallest difference that counts, because the platform rounds.</summary>
    const float MinLeadPercent = 0.1f;

    /// <summary>Whether the platform's achievements are known. Before that, <see cref="Post"/> doesn't report progress.</summary>
    bool didLoadAchs;

    /// <summary>Whether an account was synced at the last check.</summary>
    bool isInSync;

    /// <summary>The latest request; answers to earlier ones are ignored.</summary>
    object? latestLoad;

    internal INativeAchievements NativeAchievements { get; set; } = new AchievementsStub();

    static bool IsSignedIn => LeaderboardService.Instance.IsAuthenticated;

    /// <summary>Loads the platform's achievements when an account is synced, and clears them when there is none.</summary>
    public void CheckIfNeedLoadAchievements()
    {
        bool wasInSync = isInSync;
        isInSync = IsFeatureEnabled && SyncManager.Instance.IsLoggedInAndSynced;
        if (isInSync == wasInSync)
            return;

        didLoadAchs = false;
        latestLoad = null;

        if (isInSync)
            Load();
    }

    /// <summary>Loads the platform's achievements, then synchronizes them with the profile.</summary>
    public void Load()
    {
        if (!SyncManager.Instance.IsLoggedInAndSynced)
            return;

        Log.Info("nativeAchs.LoadAll");

        object load = new();
        latestLoad = load;

        if (NativeAchievements.IsAchievementsInPercents())
            NativeAchievements.LoadAllAsPercents(remote => OnAchievementsLoaded(load, remote, MergePercent));
        else
            NativeAchievements.LoadAllAsSteps(remote => OnAchievementsLoaded(load, remote, MergeSteps));
    }

    /// <param name="merge">raises the profile's count to the platform's, and returns whether the profile is ahead</param>
    void OnAchievementsLoaded<T>(object load, IReadOnlyDictionary<string, T> remote, Func<AchInfo, T, bool> merge)
        where T : struct
    {
        if (load != latestLoad || !IsFeatureEnabled || !IsSignedIn)
            return;

        Log.Info("LogLoadedAchs: " + string.Join(';', remote.Select(it => $"{it.Key}:{it.Value}")));
        didLoadAchs = true;
        AchInfo[] achsAhead = [.. achs.Where(it => merge(it, remote.GetValueOrDefault(it.ID)))];
        DoPost(achsAhead);
    }

    /// <returns>whether the profile is ahead, so that its progress must be posted</returns>
    static bool MergePercent(AchInfo ach, float remote)
    {
        // A complete achievement is posted even if the difference is small.
        bool isClearlyAhead = ach.Percent >= remote + MinLeadPercent;
        bool isOnlyCompleteHere = ach.IsComplete && ach.Percent > remote;
        if (isClearlyAhead || isOnlyCompleteHere)
            return true;

        RaiseSteps(ach, (int)MathF.Round(remote * 0.01f * ach.TargetSteps, MidpointRounding.AwayFromZero));
        return false;
    }

    /// <returns>whether the profile is ahead, so that its progress must be posted</returns>
    static bool MergeSteps(AchInfo ach, int remote)
    {
        RaiseSteps(ach, remote);
        return ach.CurrentSteps > remote;
    }

    static void RaiseSteps(AchInfo ach, int remote)
    {
        if (remote > ach.CurrentSteps)
            ach.SetSteps(remote);
    }

    void DoPost(AchInfo[] changed)
    {
        if (!IsSignedIn || changed.Length == 0)
            return;

        if (NativeAchievements.IsAchievementsInPercents())
            NativeAchievements.PostAsPercents(CollectProgress(it => it.Percent));
        else
            // -1 completes an achievement that has a single step.
            NativeAchievements.PostAsSteps(CollectProgress(it => it.IsIncremental ? it.CurrentSteps : -1));

        Dictionary<string, T> CollectProgress<T>(Func<AchInfo, T> progress)
        {
            Log.Info("Posting achs: " + string.Join(';', changed.Select(it => $"{it.Type}:{progress(it)}")));
            return changed.ToDictionary(it => it.ID, progress);
        }
    }

    /// <summary>Completes all achievements, for developers.</summary>
    public void PostAll()
    {
        if (!IsSignedIn)
        {
            WarningMessageManager.ShowMessage("Not signed in", showTime: 0.5f);
            return;
        }

        foreach (var ach in achs)
            ach.Complete();

        DoPost(achs);
    }

    /// <summary>Resets all achievements, for developers.</summary>
    public void ResetAll()
    {
        CleanupBeforeOnLoad();
        if (IsSignedIn)
            NativeAchievements.ResetAll();
    }

    /// <returns>false if the player isn't signed in to the platform</returns>
    public bool Show()
    {
        Log.Info("AchievementService.Show");
        if (IsSignedIn)
            NativeAchievements.Show();

        return IsSignedIn;
    }
}
