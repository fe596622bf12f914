namespace Skelmoor;

/// <summary>What each league pays. Leagues count from 1. For an unknown league, rewards are empty and numbers are -1.</summary>
public sealed class PVPRewards() : CommonReader("PVPLeague_")
{
    public enum RewardType
    {
        /// <summary>Paid for a promotion.</summary>
        CoolReward,

        /// <summary>Paid after a period without a promotion.</summary>
        SimpleReward,

        /// <summary>Paid after a fight, for each defeated rival whose dog tag is new.</summary>
        EndBattleReward,

        /// <summary>What a rival's units may drop.</summary>
        InBattleReward,
        SeasonReward,
    }

    sealed record League(QuestReward[] Rewards, int InBattleRewardChance, int MaxInBattleRewards, int SeasonLeagueReset);

    readonly List<League> leagues = [];

    public static PVPRewards Instance { get; } = new();

    public override void ClearLoadedItems() => leagues.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        leagues.Clear();

        foreach (var (league, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            leagues.Add(new League(
                [.. Enum.GetNames<RewardType>().Select(name => row.GetReward(name))],
                row.GetInt(nameof(League.InBattleRewardChance), min: 0, max: 100),
                row.GetInt(nameof(League.MaxInBattleRewards), min: 0), row.GetInt(nameof(League.SeasonLeagueReset), min: 1, max: league)));
        }

        if (leagues.Count != PVPManager.TotalLeaguesCount)
            dict.ReportFault(ItemPrefix + leagues.Count,
                $"expected {PVPManager.TotalLeaguesCount} leagues, found {leagues.Count}", isFatal: false);

        return true;
    }

    League? Find(int league) => leagues.ElementAtOrDefault(league - 1);

    /// <summary>
    /// Returns what a league pays, and what its coins add to the safe. Paints and people that the player already owns are left out.
    /// </summary>
    public QuestReward GetReward(RewardType rewardType, int league)
    {
        if (Find(league)?.Rewards[(int)rewardType] is not { } baseReward)
            return new QuestReward();

        int coins = baseReward.Currencies.GetValueOrDefault(InGameCurrencies.Coins);
        var reward = baseReward + SafeManager.CalculateSafeCoinsReward(coins);
        reward.Paints.RemoveAll(RewardServices.Instance.HasPaint);
        reward.Units.RemoveAll(RewardServices.Instance.HasUnit);
        return reward;
    }

    /// <summary>Returns the chance of an item in a fight, in percent; -1 if there is no such league.</summary>
    public int GetChance(int league) => Find(league)?.InBattleRewardChance ?? -1;

    public int GetMaxItemsNumber(int league) => Find(league)?.MaxInBattleRewards ?? -1;

    /// <summary>Returns the league in which a player of this one starts the next season.</summary>
    public int GetSeasonLeaguesReset(int league) => Find(league)?.SeasonLeagueReset ?? -1;
}
