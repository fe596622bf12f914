using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The player's XP and rank, and the next rank reward to collect.</summary>
public sealed class RankStorage : CommonReader, IPlayerProgress
{
    /// <param name="RequiredXP">the total XP at which the rank begins</param>
    public sealed record RankInfo(int Id, int RequiredXP, QuestReward Reward);

    public const int DefaultPlayerLevel = 1;
    public const string XPKey = "RankStorage.xp";
    const string LevelToTakeRewardKey = "RankStorage.LevelToTakeReward";

    readonly StashedAmount xp;

    /// <summary>All ranks in order. Rank 1 has index 0, so ranks[level] is the rank after that level.</summary>
    readonly List<RankInfo> ranks = [];

    public static RankStorage Instance { get; } = new();

    /// <summary>Raised when the displayed XP change, with the new total and the gain.</summary>
    public event StashedAmount.ChangedDelegate ExpGained = delegate { };

    /// <summary>Raised when the displayed rank goes up.</summary>
    public event Action LevelGained = delegate { };
    public event Action RewardTaken = delegate { };

    public int MaxPlayerLevel => Math.Min(WebConfigParams.Instance.MaxPlayerRank, ranks.Count);
    public int MaxXP => ranks[MaxPlayerLevel - 1].RequiredXP;

    /// <summary>Whether the player has reached the last rank, at which he can't gain any more XP.</summary>
    public bool IsFull => xp.IsFull;

    /// <summary>The displayed XP, without those still carried by flying icons.</summary>
    public int XP => xp.Visual;
    public int PlayerLevel => GetPlayerLevel(XP);

    /// <summary>The total XP at which the next rank begins; at the last rank, the player's own.</summary>
    public int RequiredXP => PlayerLevel == MaxPlayerLevel ? XP : ranks[PlayerLevel].RequiredXP;

    /// <summary>The text on bars: the XP gained since the current rank began, and those needed for the next one.</summary>
    public string Progress
    {
        get
        {
            int start = PlayerLevel == MaxPlayerLevel ? 0 : ranks[PlayerLevel - 1].RequiredXP;
            return $"{XP - start}/{RequiredXP - start}";
        }
    }

    /// <summary>The progress to the next rank, from 0 to 1.</summary>
    public float PlayerExpPercentToNextRank => GetPlayerXpInfo(XP).Percent;

    /// <summary>The rank whose reward is collected next. The first rank has none.</summary>
    public int LevelToTakeReward { get; set; } = DefaultPlayerLevel + 1;

    /// <summary>Whether the player has reached a rank whose reward he hasn't claimed yet.</summary>
    public bool NeedTakeReward => PlayerLevel >= LevelToTakeReward;
    public QuestReward Reward => ranks[LevelToTakeReward - 1].Reward.Clone();

    public RankStorage() : base("rank_")
    {
        ClearLoadedItems();
        xp = new StashedAmount("XP", "RankStorage.AddXPFromStash", () => MaxXP);
        xp.VisualChanged += OnVisualChanged;
    }

    public void Init() => xp.RevealOnSceneChange();

    public override bool LoadItems(ConfigValues dict)
    {
        ranks.Clear();

        foreach (var (rank, row) in GetValuesByIncrement(dict, DefaultPlayerLevel))
        {
            int minXP = ranks.Count > 0 ? ranks[^1].RequiredXP + 1 : 0;
            int required = row.GetInt("XP", min: minXP, max: 500_000);
            // Only the first rank may have no reward.
            string? defaultReward = rank == DefaultPlayerLevel ? "" : null;
            ranks.Add(new RankInfo(rank, required, row.GetReward("reward", defaultReward)));
        }

        if (ranks.Count == 0)
        {
            dict.ReportFault(ItemPrefix + DefaultPlayerLevel, ConfigFault.Missing);
            ClearLoadedItems();
            return true;
        }

        int maxRank = WebConfigParams.Instance.MaxPlayerRank;
        if (ranks.Count != maxRank)
            dict.ReportFault(ItemPrefix + ranks.Count, $"there are {ranks.Count} ranks, and MaxPlayerRank is {maxRank}", isFatal: false);

        return true;
    }

    /// <summary>Removes all ranks but the first, which always exists.</summary>
    public override void ClearLoadedItems()
    {
        ranks.Clear();
        ranks.Add(new RankInfo(DefaultPlayerLevel, 0, new QuestReward()));
    }

    public int GetPlayerLevel(int valueXP) => ranks.LastOrDefault(rank => rank.RequiredXP <= valueXP)?.Id ?? DefaultPlayerLevel;

    /// <summary>Returns the rank for this XP, and the progress to the next one; 1 at the last rank.</summary>
    public (float Percent, int Level) GetPlayerXpInfo(int xp)
    {
        int level = GetPlayerLevel(xp);
        if (level >= MaxPlayerLevel)
            return (1, level);

        int start = ranks[level - 1].RequiredXP;
        int end = ranks[level].RequiredXP;
        return ((float)(xp - start) / (end - start), level);
    }

    /// <summary>Adds XP, unless the last rank is reached.</summary>
    public void AddXP(int value)
    {
        if (value > 0 && PlayerLevel < MaxPlayerLevel)
            xp.Add(value);

        CheckAchievement();
    }

    /// <inheritdoc cref="StashedAmount.AddToStash"/>
    public void AddXPToStash(int value)
    {
        xp.AddToStash(value);
        CheckAchievement();
    }

    void CheckAchievement()
    {
        if (GetPlayerLevel(xp.Actual) >= 12)
            AchievementService.Instance.Post(Achievement.Rank12, 1);
    }

    /// <inheritdoc cref="StashedAmount.Reveal"/>
    public void AddXPFromStash(int value) => xp.Reveal(value);

    /// <summary>Moves on to the next rank's reward. The caller has already given <see cref="Reward"/>. Throws if none was due.</summary>
    public void TakeReward()
    {
        if (!NeedTakeReward)
            throw new InvalidOperationException("Can not take reward for new rank");

        LevelToTakeReward++;
        Log.SafeInvoke(RewardTaken);
    }

    public bool IsLevelReachedAndRewardTaken(int level) => level <= PlayerLevel && level < LevelToTakeReward;

    void OnVisualChanged(int current, int delta)
    {
        ExpGained(current, delta);
        if (GetPlayerLevel(current) > GetPlayerLevel(current - delta))
            LevelGained();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(XPKey, xp.Actual);
        saverServer.SaveItem(LevelToTakeRewardKey, LevelToTakeReward);
    }

    public void CleanupBeforeOnLoad() => xp.Load(0);

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // The configuration may have fewer ranks than when the game was saved.
        xp.Load(Math.Min(loaderServer.LoadItem(XPKey, 0), MaxXP));
        LevelToTakeReward = Math.Min(loaderServer.LoadItem(LevelToTakeRewardKey, DefaultPlayerLevel + 1), PlayerLevel + 1);
    }
}
