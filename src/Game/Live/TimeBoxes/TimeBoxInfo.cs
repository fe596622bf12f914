using Skelmoor.SaveGame;

namespace Skelmoor;

/// <param name="Rewards">the reward for each rank, from 1; higher ranks get the last one</param>
public sealed record TimeBox(string ID, TimeSpan Duration, IReadOnlyList<QuestReward> Rewards);

/// <summary>The state of one of the player's time boxes. It can be opened when its time is up, and then restarts.</summary>
public sealed class TimeBoxInfo(TimeBox box)
{
    /// <summary>When the box's time began; DateTime.MinValue if it hasn't started.</summary>
    DateTime startDate;

    /// <summary>The player's rank when the box's time began.</summary>
    int openingRank = RankStorage.DefaultPlayerLevel;

    public TimeSpan Duration => box.Duration;
    public bool HasStarted => startDate != DateTime.MinValue;
    public bool IsReady => TimeRemaining == TimeSpan.Zero;

    /// <summary>The box's contents, based on the player's rank when its time began.</summary>
    public QuestReward Reward
    {
        get
        {
            int index = Math.Clamp(openingRank, 1, box.Rewards.Count) - 1;
            var reward = box.Rewards[index].Clone();
            if (!RewardServices.Instance.AreBuffsUnlocked)
                ReplaceBuffs(reward);

            return reward;
        }
    }

    public TimeSpan TimeRemaining
    {
        get
        {
            var now = Now;
            var start = HasStarted ? StoredDate.CorrectFutureStart(ref startDate, now) : now;
            var remaining = start + Duration - now;
            return remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
        }
    }

    static DateTime Now => TimeBoxes.Instance.Now();

    string StartKey => $"TimeBox1.{box.ID}.StartDate";
    string RankKey => $"TimeBox1.{box.ID}.openingRank";

    public void Start()
    {
        startDate = Now;
        openingRank = RankStorage.Instance.PlayerLevel;
    }

    public void ForceEnd() => startDate = Now - Duration;

    /// <summary>Replaces buffs with rare items while the player can't use buffs yet, as in the shop's boxes.</summary>
    static void ReplaceBuffs(QuestReward reward)
    {
        if (reward.RandomBuffs == 0)
            return;

        new QuestReward.RandomElement(QuestReward.RandomElement.Category.Item, [ItemType.RareItem], reward.RandomBuffs)
            .AddToList(reward.RandomItems);
        reward.RandomBuffs = 0;
    }

    public void OnSave(ISaver saver)
    {
        saver.SaveItem(StartKey, startDate);
        saver.SaveItem(RankKey, openingRank);
    }

    public void OnLoad(ILoader loader)
    {
        startDate = loader.LoadItem(StartKey, DateTime.MinValue);
        openingRank = loader.LoadItem(RankKey, RankStorage.Instance.PlayerLevel);
    }
}
