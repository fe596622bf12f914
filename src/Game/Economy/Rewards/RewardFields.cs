namespace Skelmoor;

/// <summary>Rewards in the configuration.</summary>
public static class RewardFields
{
    /// <summary>Reads a reward text. Errors are reported with their row and field.</summary>
    /// <param name="kind">the additional check, because prices are also written as rewards</param>
    public static QuestReward Reward(this ConfigValues row, string name, string? orElse = null, string kind = TextKinds.Reward) =>
        row.Parsed(name, text => QuestReward.Parse(text, fault => row.Note(name, fault, isFatal: false)), orElse, kind)
        ?? new QuestReward();
}
