namespace Skelmoor;

/// <summary>Rewards in the configuration.</summary>
public static class RewardFields
{
    /// <summary>A reward text. Whatever is wrong in it is reported with its row and field.</summary>
    public static QuestReward Reward(this ConfigValues row, string name, string? orElse = null) =>
        row.Parsed(name, text => QuestReward.Parse(text, fault => row.Note(name, fault, isFatal: false)), orElse, TextKinds.Reward)
        ?? new QuestReward();
}
