using Skelmoor.SaveGame;

namespace Skelmoor;

/// <param name="Rewards">for each rank, from 1; the last holds for all higher ones</param>
public sealed record TimeBox(string ID, TimeSpan Duration, IReadOnlyList<QuestReward> Rewards);

/// <summary>A box of the player's, which opens when its time is over, and then begins again.</summary>
public sealed class TimeBoxInfo(TimeBox box)
{
    /// <summary>When the box began to open; none until it has.</summary>
    DateTime startDate;
    int openingRank = RankStorage.DefaultPlayerLevel;

    public TimeSpan Duration => box.Duration;
    public bool HasStarted => startDate != DateTime.MinValue;
    public bool IsReady => TimeRemaining == TimeSpan.Zero;

    /// <summary>That of the rank which the player had when it began.</summary>
    public QuestReward Reward
    {
        get
        {
            var reward = box.Rewards[Math.Clamp(openingRank, 1, box.Rewards.Count) - 1].Clone();
            // nothing that the player can't use yet, as in the shop's boxes
            if (!Belongings.Instance.HasBuffs)
                reward.RandomBuffs = 0;
            return reward;
        }
    }

    public TimeSpan TimeRemaining
    {
        get
        {
            var now = Now;
            var left = (HasStarted ? StoredDate.Begin(ref startDate, now) : now) + Duration - now;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    static DateTime Now => TimeBoxes.Instance.Now();

    string StartItem => $"TimeBox1.{box.ID}.StartDate";
    string RankItem => $"TimeBox1.{box.ID}.openingRank";

    public void Start() => (startDate, openingRank) = (Now, RankStorage.Instance.PlayerLevel);

    public void ForceEnd() => startDate = Now - Duration;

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
