namespace Skelmoor;

/// <summary>Picks random rows by weight. The same row can be picked repeatedly.</summary>
public sealed class SimpleRewardGenerator : PossibleRewards.IGenerator
{
    public List<PossibleRewards.ConfigData> PickRows(IReadOnlyList<PossibleRewards.ConfigData> rows, int count, DropManager.RandomSeed seed)
    {
        if (rows.Any(row => row.Guaranteed))
            throw new InvalidOperationException("Generator does not support guaranteed rewards");

        var pickedRows = new List<PossibleRewards.ConfigData>();
        for (int i = 0; i < count && rows.Count > 0; i++)
            pickedRows.Add(DropManager.Instance.GenerateBySeed(rows.Count, it => rows[it], it => rows[it].Weight, seed)!);

        return pickedRows;
    }
}
