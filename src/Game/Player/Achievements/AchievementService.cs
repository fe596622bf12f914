/*
 * Keeps one step count per achievement in a fixed array and moves these counts between gameplay,
 * the save and the platform. Post adds steps and reports a change at once if the platform's counts
 * have been merged; until then the change waits in the array, and the merge sends it if the
 * profile is ahead. Init validates the array and subscribes to the sync and load events, so it
 * must run before they are raised.
 */
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.Achievement;

namespace Skelmoor;

/// <summary>All achievements. Saves contain their counts in this order.</summary>
public enum Achievement
{
    /// <summary>
    /// The values index achs, so a new one belongs right before Count, with its entry last in the
    /// array. Inserted earlier, it would shift the counts of existing saves to the wrong
    /// achievements.
    /// </summary>
    Invalid = -1, Win3Stars, BarrelKill, FirstUpgrade, Kill100Zombies, UseXRay,
    OpenMilitaryPack, BuyFromSeller, KillUndeadMolotov, Find20Items,
    MeetRobber, Freeze3Zombies, Rank12, Count,
}

/// <summary>
/// Counts the player's achievements on the one platform that supports them. On other platforms it only preserves the profile's counts.
/// </summary>
public sealed partial class AchievementService : ISaveable
{
    /// <param name="id">the platform's id of the achievement</param>
    public sealed class AchInfo(Achievement type, string id, int targetSteps = 1)
    {
        public Achievement Type => type;
        public string ID => id;
        public int TargetSteps => targetSteps;
        public int CurrentSteps { get; private set; }

        /// <summary>
        /// The cast comes before the division, or 25 of 100 steps would give 0 instead of 25.
        /// </summary>
        public float Percent => (float)CurrentSteps / TargetSteps * 100;
        /// <summary>
        /// Equality is enough because neither AddSteps nor SetSteps lets the count exceed the
        /// target.
        /// </summary>
        public bool IsComplete => CurrentSteps == TargetSteps;
        public bool IsIncremental => TargetSteps > 1;

        /// <returns>whether the count has changed</returns>
        public bool AddSteps(int steps)
        {
            // Only the missing steps are added: at 95 of 100, adding 10 counts as 5. A complete
            // achievement gets 0 and returns false, so Post doesn't report it again.
            int addedSteps = Math.Min(RequireNotNegative(steps), TargetSteps - CurrentSteps);
            CurrentSteps += addedSteps;
            return addedSteps > 0;
        }

        /// <summary>
        /// Unlike AddSteps, this can lower the count, which cleanup and loading rely on.
        /// </summary>
        public void SetSteps(int steps) => CurrentSteps = Math.Min(RequireNotNegative(steps), TargetSteps);

        public void Complete() => CurrentSteps = TargetSteps;

        static int RequireNotNegative(int steps) => steps >= 0 ? steps : throw new ArgumentException("steps < 0");
    }

    const string ProgressKey = "achs.progress";

    const int RobberMissionId = 301;

    /// <summary>Profiles up to this version didn't count the robber and the three stars.</summary>
    const int LastVersionWithMissingProgress = 20999;

    readonly AchInfo[] achs =
    [
        new(Win3Stars, "win_3stars"),
        new(BarrelKill, "barrel_kill"),
        new(FirstUpgrade, "first_upgrade"),
        new(Kill100Zombies, "100_zombies_kill", 100),
        new(UseXRay, "use_x_ray"),
        new(OpenMilitaryPack, "open_miltary_kit"),
        new(BuyFromSeller, "buy_from_seller"),
        new(KillUndeadMolotov, "kill_undead_with_molotov"),
        new(Find20Items, "find_20_items", 20),
        new(MeetRobber, "meet_b_cap"),
        new(Freeze3Zombies, "freeze_3_zombies"),
        new(Rank12, "achievement_12_rank"),
    ];

    public static AchievementService Instance { get; } = new();

    public bool IsFeatureEnabled => Utils.Platform.IsIOS;

    public AchInfo this[Achievement achievement] => achs[(int)achievement];

    public void Init()
    {
        // The length is checked first, because the next check uses the indexer, which fails on a
        // type beyond the array's end.
        if (achs.Length != (int)Count)
            throw new InvalidOperationException("invalid achievement count");
        if (achs.Any(it => this[it.Type] != it))
            throw new InvalidOperationException("invalid achs order");

        SyncManager.Instance.IsLoggedInAndSyncedChanged += _ => CheckIfNeedLoadAchievements();
        SaveGameService.Instance.LoadedMultiple += MigrateOldProfile;
    }

    /// <summary>Adds progress to an achievement, and reports it to the platform.</summary>
    public void Post(Achievement achievement, int steps)
    {
        if (!IsFeatureEnabled || !this[achievement].AddSteps(steps))
            return;

        Log.Info($"AchievementService.Post {achievement} steps:{steps}");
        if (didLoadAchs)
            DoPost([this[achievement]]);
    }

    /// <summary>
    /// Reads the missions, so they must be loaded before this runs. It only sets counts; the
    /// platform learns of them through a later merge or post.
    /// </summary>
    void MigrateOldProfile(ILoader profile)
    {
        if (profile.LoadedVersion > LastVersionWithMissingProgress)
            return;

        var missions = MissionsStorage.Instance;
        if (missions.GetMissionData(RobberMissionId) is { Attempts: > 0 })
            this[MeetRobber].Complete();
        if (missions.AllMissionsData.Any(it => it.Stars == MissionsStorage.MaxStars))
            this[Win3Stars].Complete();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) =>
        saverServer.SaveItem(ProgressKey, SavedLists.ToJson(achs.Select(it => it.CurrentSteps)));

    public void CleanupBeforeOnLoad()
    {
        foreach (var ach in achs)
            ach.SetSteps(0);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // Zip stops at the shorter list. If a save holds 10 counts, the last two achievements keep
        // what they had, so CleanupBeforeOnLoad must have zeroed them first.
        foreach (var (ach, savedSteps) in achs.Zip(loaderServer.LoadItem(ProgressKey, new JsonArray()) ?? []))
        {
            // An entry that isn't a whole number counts as 0, and so does a negative one, on which
            // SetSteps would throw.
            int steps = 0;
            if (savedSteps is JsonValue value)
                value.TryGetValue(out steps);

            ach.SetSteps(Math.Max(steps, 0));
        }
    }
}
