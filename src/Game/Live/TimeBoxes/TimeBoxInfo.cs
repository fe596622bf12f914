using Skelmoor.SaveGame;

namespace Skelmoor;

/// <param name="Rewards">the reward for each rank, from 1; the last one also for all higher ranks</param>
public sealed record TimeBox(string ID, TimeSpan Duration, IReadOnlyList<QuestReward> Rewards);

/// <summary>A time box of the player's. It can be opened when its time is over, and then begins again.</summary>
public sealed class TimeBoxInfo(TimeBox box)
{
    /// <summary>When the box's time began; the smallest date if it hasn't yet.</summary>
    DateTime startDate;
    int openingRank = RankStorage.DefaultPlayerLevel;

    public TimeSpan Duration => box.Duration;
    public bool HasStarted => startDate != DateTime.MinValue;
    public bool IsReady => TimeRemaining == TimeSpan.Zero;

    /// <summary>What lies in the box, by the rank that the player had when its time began.</summary>
    public QuestReward Reward
    {
        get
        {
            var reward = box.Rewards[Math.Clamp(openingRank, 1, box.Rewards.Count) - 1].Clone();
            if (!Belongings.Instance.HasBuffs)
                ReplaceBuffs(reward);
            return reward;
        }
    }

    public TimeSpan TimeRemaining
    {
        get
        {
            var now = Now;
            var start = HasStarted ? StoredDate.Begin(ref startDate, now) : now;
            var left = start + Duration - now;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    static DateTime Now => TimeBoxes.Instance.Now();

    string StartItem => $"TimeBox1.{box.ID}.StartDate";
    string RankItem => $"TimeBox1.{box.ID}.openingRank";

    public void Start()
    {
        startDate = Now;
        openingRank = RankStorage.Instance.PlayerLevel;
    }

    public void ForceEnd() => startDate = Now - Duration;

    /// <summary>Puts rare items in place of buffs. As in the shop's boxes, there is nothing that the player can't use yet.</summary>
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
        saver.SaveItem(StartItem, startDate);
        saver.SaveItem(RankItem, openingRank);
    }

    public void OnLoad(ILoader loader)
    {
        startDate = loader.LoadItem(StartItem, DateTime.MinValue);
        openingRank = loader.LoadItem(RankItem, RankStorage.Instance.PlayerLevel);
    }
}
