namespace Skelmoor;

/// <summary>Rewards in the configuration.</summary>
public static class RewardFields
{
    /// <summary>Reads a reward text. Errors are reported with their row and field.</summary>
    /// <param name="kind">one of the <see cref="TextKinds"/>, because prices are also written as rewards</param>
    public static QuestReward GetReward(this ConfigValues row, string name, string? defaultValue = null, string kind = TextKinds.Reward) =>
        row.GetParsed(name, text => QuestReward.Parse(text, fault => row.ReportFault(name, fault, isFatal: false)), defaultValue, kind)
        ?? new QuestReward();
}
