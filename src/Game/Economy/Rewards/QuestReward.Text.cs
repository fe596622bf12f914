namespace Skelmoor;

public sealed partial class QuestReward
{
    /// <summary>Reads a reward text, such as "Coins 100;unit h_cop".</summary>
    /// <param name="logFail">hears of each token that was left out; without it, the log does</param>
    /// <exception cref="FormatException">no bundle can be made of it</exception>
    public static QuestReward Parse(string? s, Action<string>? logFail = null) =>
        new RewardTextReader(logFail ?? Log.Warning).Read(s ?? "");
}
