namespace Skelmoor;

public sealed partial class QuestReward
{
    /// <summary>Reads a reward text, such as "Coins 100;unit h_cop".</summary>
    /// <param name="logFail">called for each skipped token; null writes to the log</param>
    /// <exception cref="FormatException">the text is invalid</exception>
    public static QuestReward Parse(string? s, Action<string>? logFail = null) =>
        new RewardTextReader(logFail ?? Log.Warning).Read(s ?? "");
}
