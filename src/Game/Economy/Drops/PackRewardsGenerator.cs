using Row = Skelmoor.PossibleRewards.ConfigData;

namespace Skelmoor;

/// <summary>
/// Fills a shop box. Skips rows whose contents the player already has or can't use, picks no more random paints than are left, and always
/// includes the guaranteed rows.
/// </summary>
public sealed class PackRewardsGenerator : PossibleRewards.IGenerator
{
    public List<Row> PickRows(IReadOnlyList<Row> rows, int count, DropManager.RandomSeed seed)
    {
        var eligibleRows = rows.Where(CheckReward).ToList();
        if (eligibleRows.Count == 0)
            throw new InvalidOperationException("Rewards generation for packs failed because all rewards were removed by filters");
        if (eligibleRows.Exists(row => row.Reward.RandomPaints > 1))
            throw new InvalidOperationException("Reward with RandomPaints > 1 unavailable");

        var pickedRows = new List<Row>();
        for (int i = 0; i < count; i++)
        {
            int pickedPaintCount = pickedRows.Sum(it => it.Reward.RandomPaints);
            if (pickedPaintCount >= RewardServices.Instance.PaintsLeft)
                eligibleRows.RemoveAll(it => it.Reward.RandomPaints > 0);

            if (!eligibleRows.Exists(it => it.Weight > 0))
                break;

            var row = DropManager.Instance.GenerateBySeed(eligibleRows.Count, it => eligibleRows[it], it => eligibleRows[it].Weight, seed)!;
            pickedRows.Add(row);

            if (IsUnique(row.Reward))
                eligibleRows.Remove(row);
        }

        var missingRows = eligibleRows.Where(row => row.Guaranteed && !pickedRows.Contains(row)).ToList();
        EnsureGuaranteedRewards(pickedRows, missingRows, count, seed);
        return pickedRows;
    }

    static bool IsUnique(QuestReward reward) =>
        reward.Paints.Count + reward.Units.Count + reward.UnitSkins.Count + reward.RandomUnitTypes.Count > 0;

    /// <summary>Whether the player can use everything in a row, and has none of its paints, people and skins yet.</summary>
    public static bool CheckReward(Row row)
    {
        var reward = row.Reward;
        var player = RewardServices.Instance;
        if (reward.TotalBuffs != 0 && !player.AreBuffsUnlocked)
            return false;
        if (reward.RandomUnitTypes.Count > 0 && !player.GetWinnableUnits(reward.RandomUnitTypes).Any())
            return false;
        if (reward.Paints.Exists(player.HasPaint))
            return false;

        // A unit that the player already has may come with a new skin.
        if (reward.Units.Exists(unit => player.HasUnit(unit) && GetSkins(unit).All(player.HasSkin)))
            return false;

        bool hasUnitForEachSkin = reward.UnitSkins.Keys.All(unit => player.HasUnit(unit) || reward.Units.Contains(unit));
        bool hasAnySkin = reward.UnitSkins.Keys.SelectMany(GetSkins).Any(player.HasSkin);
        return hasUnitForEachSkin && !hasAnySkin;

        IEnumerable<SkinnedCreature> GetSkins(CreatureType unit) =>
            reward.UnitSkins.GetValueOrDefault(unit, []).Select(skin => new SkinnedCreature(unit, skin));
    }

    /// <summary>Returns each row's chance of being picked, in percent.</summary>
    public static List<float> GetRewardsChances(IReadOnlyList<Row> rows)
    {
        var weights = rows.Select(row => CheckReward(row) ? row.Weight : 0).ToList();
        int total = Math.Max(1, weights.Sum());
        return [.. weights.Select(weight => weight * 100f / total)];
    }

    /// <summary>
    /// Adds the missing guaranteed rows. In a full box they replace random items first, then other rows that aren't guaranteed. If there
    /// are none, the box grows.
    /// </summary>
    static void EnsureGuaranteedRewards(List<Row> pickedRows, List<Row> missingRows, int count, DropManager.RandomSeed seed)
    {
        var randomItemIndices = FindIndices(pickedRows, row => !row.Guaranteed && row.Reward.TotalRandomItems > 0);
        foreach (var row in missingRows)
        {
            var replaceableIndices = randomItemIndices.Count > 0 ? randomItemIndices : FindIndices(pickedRows, it => !it.Guaranteed);
            if (pickedRows.Count < count || replaceableIndices.Count == 0)
            {
                pickedRows.Add(row);
                continue;
            }

            int randomIndex = DropManager.Instance.RandomInt(0, replaceableIndices.Count, seed);
            pickedRows[replaceableIndices[randomIndex]] = row;
            replaceableIndices.RemoveAt(randomIndex);
        }
    }

    static List<int> FindIndices(List<Row> rows, Predicate<Row> predicate) =>
        [.. Enumerable.Range(0, rows.Count).Where(index => predicate(rows[index]))];
}
