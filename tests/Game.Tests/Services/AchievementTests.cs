using Skelmoor.Leaderboards;
using static Skelmoor.Achievement;

namespace Skelmoor.Tests;

public sealed class AchievementTests : SaveTest
{
    /// <summary>A platform that knows the progress of one achievement, and answers only when a test calls Answer.</summary>
    sealed class Platform(bool inPercents, float knownProgress) : INativeAchievements
    {
        const string Id = "100_zombies_kill";

        public Action Answer { get; private set; } = delegate { };
        public List<float> PostedValues { get; } = [];

        public event Action<bool> ResetAllCompleted = delegate { };

        public void LoadAllAsPercents(Action<IReadOnlyDictionary<string, float>> callback) =>
            Answer = () => callback(new Dictionary<string, float> { [Id] = knownProgress });

        public void LoadAllAsSteps(Action<IReadOnlyDictionary<string, int>> callback) =>
            Answer = () => callback(new Dictionary<string, int> { [Id] = (int)knownProgress });

        public void PostAsPercents(IReadOnlyDictionary<string, float> achs) => PostedValues.AddRange(achs.Values);

        public void PostAsSteps(IReadOnlyDictionary<string, int> achs) => PostedValues.AddRange(achs.Values.Select(it => (float)it));

        public void ResetAll() => ResetAllCompleted(true);

        public void Show() { }

        public bool IsAchievementsInPercents() => inPercents;
    }

    static AchievementService Service => AchievementService.Instance;

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 20)]
    public void Progress_only_counts_on_platforms_with_achievements_and_is_saved(bool hasAchievements, int steps)
    {
        FreshStart.LoadPlayer();
        Utils.Platform.IsIOS = hasAchievements;

        // the achievement needs only 20
        ItemStorage.Instance.AddItem(ItemStorage.Instance.AllItems.First().Id, 25);
        RankStorage.Instance.AddXPToStash(RankStorage.Instance.MaxXP);
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        Assert.Equal((steps, hasAchievements, false),
            (Service[Find20Items].CurrentSteps, Service[Rank12].IsComplete, Service[MeetRobber].IsComplete));
    }

    /// <param name="local">the game's own count</param>
    /// <param name="remote">the platform's count, or its percentage</param>
    [Theory]
    [InlineData(false, 5, 8, 8, false)]
    [InlineData(false, 9, 8, 9, true)]
    [InlineData(true, 50, 62.5f, 63, false)]
    [InlineData(true, 100, 99.95f, 100, true)]
    public void Achievements_merge_to_the_higher_of_both_counts(bool inPercents, int local, float remote, int merged, bool isPosted)
    {
        var platform = SetUpPlatform(new Platform(inPercents, remote));
        Service.Post(Kill100Zombies, local);
        Assert.Empty(platform.PostedValues);
        platform.Answer();
        Assert.Equal(merged, Service[Kill100Zombies].CurrentSteps);
        Assert.Equal(isPosted ? [local] : [], platform.PostedValues);
    }

    [Fact]
    public void An_answer_that_comes_after_the_sync_was_lost_is_ignored()
    {
        var platform = SetUpPlatform(new Platform(inPercents: false, knownProgress: 40));
        SyncManager.Instance.IsLoggedInAndSynced = false;
        platform.Answer();
        Assert.Equal(0, Service[Kill100Zombies].CurrentSteps);
    }

    static Platform SetUpPlatform(Platform platform)
    {
        Utils.Platform.IsIOS = true;
        LeaderboardService.Instance.Init();
        Service.NativeAchievements = platform;
        Service.Init();
        SyncManager.Instance.IsLoggedInAndSynced = true;
        return platform;
    }
}
