using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

/// <summary>
/// The table of possible rewards for a box, a wheel or the seller's stock, with their weights. A generator picks rows, and a resolver
/// turns them into actual rewards.
/// </summary>
/// <param name="name">the prefix of the rows' names, before "_" and a number</param>
/// <param name="kind">one of the <see cref="TextKinds"/></param>
public sealed class PossibleRewards(string name, PossibleRewards.IGenerator generator, string kind = TextKinds.Reward)
    : CommonReader(name + "_")
{
    public sealed class ConfigData(int id, QuestReward reward, int weight, bool guaranteed)
    {
        /// <summary>The row's number in the table, counted from 1.</summary>
        public int ID { get; } = id;
        public int Weight { get; } = weight;

        /// <summary>Whether every box contains the row.</summary>
        public bool Guaranteed { get; } = guaranteed;

        /// <summary>The row's reward, as a new copy each time.</summary>
        public QuestReward Reward => reward.Clone();
    }

    public interface IGenerator
    {
        /// <summary>Picks this number of random rows; fewer if there aren't enough, more if more are guaranteed.</summary>
        List<ConfigData> PickRows(IReadOnlyList<ConfigData> rows, int count, Seed seed);
    }

    readonly List<ConfigData> data = [];

    public IReadOnlyList<ConfigData> Data => data;

    /// <summary>A new copy of each row's reward.</summary>
    public IEnumerable<QuestReward> QuestRewardsClone => data.Select(row => row.Reward);

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (number, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            var reward = row.GetReward("Reward", kind: kind);
            bool isGuaranteed = row.GetBool("Guaranteed", false);
            // any other row needs a weight to be picked
            int weight = row.GetInt("Weight", 1, min: isGuaranteed ? 0 : 1);
            data.Add(new ConfigData(number, reward, weight, isGuaranteed));
        }

        foreach (var duplicate in data.Where(IsDuplicate))
            dict.ReportFault($"{ItemPrefix}{duplicate.ID}", "duplicate reward: add its weight to the other row", isFatal: false);

        // An entry picked more than half of the time would look like a bug to the player, except in a short table.
        int total = data.Sum(row => row.Weight);
        if (data.Count > 3 && data.Find(row => row.Weight * 2 > total) is { } dominantRow)
            dict.ReportFault($"{ItemPrefix}{dominantRow.ID}", "its weight is more than half of the total", isFatal: false);

        return true;
    }

    /// <summary>Whether an earlier row has the same reward. Rewards are compared by their contents.</summary>
    bool IsDuplicate(ConfigData row) => data.Find(other => other.Reward == row.Reward) != row;

    public override void ClearLoadedItems() => data.Clear();

    public List<ConfigData> GenerateList(int count, Seed seed) => generator.PickRows(data, count, seed);

    public ConfigData GenerateOne(Seed seed) => GenerateList(1, seed)[0];

    /// <summary>Decides the random parts of the rows. Random paints are never repeated.</summary>
    /// <param name="avoidRepeatedItems">avoids repeated items and parts too, as long as there are others</param>
    public static List<QuestReward> Resolve(IEnumerable<ConfigData> rows, Seed seed, bool avoidRepeatedItems = false)
    {
        var resolvedRewards = new List<QuestReward>();
        foreach (var reward in rows.Select(row => row.Reward))
        {
            bool avoidsRepetition = avoidRepeatedItems || reward.RandomPaints > 0;
            reward.Resolve(seed, avoidsRepetition ? resolvedRewards : null);
            resolvedRewards.Add(reward);
        }

        return resolvedRewards;
    }
}
