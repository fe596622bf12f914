namespace Skelmoor;

/// <summary>Rewards in the configuration.</summary>
public static class RewardFields
{
    /// <summary>Reads a reward text. Whatever is wrong in it is reported with its row and field.</summary>
    /// <param name="kind">what else the check asks of it; a price is written as a reward, too</param>
    public static QuestReward Reward(this ConfigValues row, string name, string? orElse = null, string kind = TextKinds.Reward) =>
        row.Parsed(name, text => QuestReward.Parse(text, fault => row.Note(name, fault, isFatal: false)), orElse, kind)
        ?? new QuestReward();
}
