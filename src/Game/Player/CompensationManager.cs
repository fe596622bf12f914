using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Unclaimed compensation: for levels that a later version removed, and for rewards that it added to a part of the stars road that the
/// player had already passed.
/// </summary>
public sealed class CompensationManager : ISaveable
{
    /// <summary>Why the player is owed something. MaxBusLevelDecrease also covers the removed levels of units.</summary>
    public enum CompensationReason { None, StarsRoad, MaxBusLevelDecrease }

    const string KeyUnclaimed = "CompensationManager.Unclaimed";

    /// <summary>The highest level that remains, for units as well as for the bus.</summary>
    internal const int BusRankCap = 13;

    /// <summary>The version that removed the higher levels.</summary>
    internal const int BusRankCapVersion = 29200;

    const int MaxItemLevel = 3;

    /// <summary>The compensation in coins for a bus or a unit at each former level from 14. Higher levels get the last value.</summary>
    static readonly int[] busCoins = [5087, 12505, 23389, 39429, 63145, 98294], unitCoins = [3654, 9015, 16915, 28596, 45908, 71610];

    readonly OrderedDictionary<CompensationReason, QuestReward> unclaimedRewards = [];

    public static CompensationManager Instance { get; } = new();

    public void Init() =>
        SaveGameService.Instance.LoadedMultiple += _ => Add(CompensationReason.StarsRoad, StarsManager.Instance.TakeCompensation());

    public void Add(CompensationReason reason, QuestReward reward)
    {
        if (!reward.IsEmpty)
            unclaimedRewards[reason] = unclaimedRewards.TryGetValue(reason, out var before) ? before + reward : reward;
    }

    /// <summary>Returns the first unclaimed compensation; its reward is null if there is none.</summary>
    public (CompensationReason Reason, QuestReward? Reward) Get() =>
        unclaimedRewards.Count == 0 ? default : (unclaimedRewards.GetAt(0).Key, unclaimedRewards.GetAt(0).Value);

    public void Remove(CompensationReason reason) => unclaimedRewards.Remove(reason);

    public void CompensateMaxBusLevelDecrease(int level) =>
        Add(CompensationReason.MaxBusLevelDecrease, CreateCoinReward(busCoins, [level]));

    /// <param name="totalDowngradedItemValues">
    /// the stats lost with the levels, which are returned as items: one number for each UpgradeType
    /// </param>
    public void CompensateMaxUnitRanksDecrease(IEnumerable<int> downgradedRanks, IReadOnlyList<int>? totalDowngradedItemValues)
    {
        var reward = CreateCoinReward(unitCoins, downgradedRanks);
        foreach (var (stat, value) in (totalDowngradedItemValues ?? []).Index())
        {
            // An item restores as much as its level.
            for (int remainingValue = value; remainingValue > 0; remainingValue -= MaxItemLevel)
            {
                var item = ItemStorage.Instance.GetAbstractItem(
                    (UnitUpgradeManager.UpgradeType)stat, Math.Min(remainingValue, MaxItemLevel), throwIfUnknown: false);
                if (item != null)
                    reward.Items[item] = reward.Items.GetValueOrDefault(item) + 1;
            }
        }

        // The same reason as for the bus, so that the player gets both together.
        Add(CompensationReason.MaxBusLevelDecrease, reward);
    }

    static QuestReward CreateCoinReward(int[] table, IEnumerable<int> levels)
    {
        int coins = 0;
        foreach (int level in levels.Where(level => level > BusRankCap))
        {
            int index = Math.Min(level - BusRankCap, table.Length) - 1;
            coins += table[index];
        }

        return QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, coins);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        if (unclaimedRewards.Count == 0)
            return;

        var savedRewards = new JsonObject();
        foreach (var (reason, reward) in unclaimedRewards)
            savedRewards[$"{(int)reason}"] = reward.ToString();

        saverServer.SaveItem(KeyUnclaimed, savedRewards);
    }

    public void CleanupBeforeOnLoad() => unclaimedRewards.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (name, text) in loaderServer.LoadItem(KeyUnclaimed, (JsonObject?)null) ?? [])
        {
            if (int.TryParse(name, out int number) && number > 0 && Enum.IsDefined((CompensationReason)number))
                Add((CompensationReason)number, QuestReward.Parse($"{text}"));
            else
                Log.Warning($"Compensation dropped, unknown reason: \"{name}\"");
        }
    }
}
