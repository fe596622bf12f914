using System.Collections.Concurrent;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Percentage points that one buff per fight adds to wins and third stars. It should help, but not decide. The player's cards are one
/// level lower, so that he loses often enough for a buff to matter.
/// </summary>
/// <param name="IsImmediate">whether the buff is used in the first second, and not when the fight gets hard</param>
sealed record BuffTrial(BuffManager.Type Buff, bool IsImmediate, Metric Wins, Metric ThirdStars)
{
    const int LevelReduction = 1, Seeds = 12;

    static readonly Band winsTarget = new(double.NegativeInfinity, 10), thirdStarsTarget = new(double.NegativeInfinity, 15);

    public static async Task<BuffTrial[]> Measure(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        if (missions.Count == 0)
            return [];

        // measured once for all buffs
        var scoresWithoutBuff = new ConcurrentDictionary<int, Task<Score[]>>();
        var trials = new List<Task<BuffTrial>>();
        foreach (bool isImmediate in (bool[])[true, false])
        {
            foreach (var buff in BuffManager.All)
            {
                trials.Add(MarginOfError.MeasureWithRetry(
                    factor => Evaluate(buff, isImmediate, factor), it => it.Wins.IsMet && it.ThirdStars.IsMet));
            }
        }

        return await Task.WhenAll(trials);

        async Task<BuffTrial> Evaluate(BuffManager.Type buff, bool isImmediate, int factor)
        {
            var before = await scoresWithoutBuff.GetOrAdd(factor, _ => Fight(BuffManager.Type.None, isImmediate, factor));
            var after = await Fight(buff, isImmediate, factor);
            return new BuffTrial(buff, isImmediate, WinShare.From(after).GetLead(WinShare.From(before), winsTarget),
                WinShare.FromThirdStars(after).GetLead(WinShare.FromThirdStars(before), thirdStarsTarget));
        }

        Task<Score[]> Fight(BuffManager.Type buff, bool isImmediate, int factor) => Task.WhenAll(missions.Select(it =>
        {
            var plan = MissionPlan.ForKnownMission(it).Weaken(LevelReduction) with { Buff = buff, UsesBuffImmediately = isImmediate };
            return Score.Measure(pool, it, plan, CardPlayer.Policy.Ordinary, firstSeed, Seeds * factor);
        }));
    }
}
