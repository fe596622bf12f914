using System.Collections.Concurrent;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Percentage points that one flask per fight adds to wins and third stars. It should help, but not decide. The player's cards are one
/// level lower, so that he loses often enough for a flask to matter.
/// </summary>
/// <param name="IsImmediate">whether the flask is used in the first second, and not when the fight gets hard</param>
sealed record FlaskTrial(BuffManager.Type Flask, bool IsImmediate, Metric Wins, Metric ThirdStars)
{
    const int LevelReduction = 1, Seeds = 12;

    static readonly Band wins = new(double.NegativeInfinity, 10), thirdStars = new(double.NegativeInfinity, 15);

    public static async Task<FlaskTrial[]> Measure(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        if (missions.Count == 0)
            return [];

        // measured once for all flasks
        var without = new ConcurrentDictionary<int, Task<Score[]>>();
        var trials = new List<Task<FlaskTrial>>();
        foreach (bool isImmediate in (bool[])[true, false])
        {
            foreach (var flask in BuffManager.All)
            {
                trials.Add(MarginOfError.MeasureWithRetry(
                    times => Evaluate(flask, isImmediate, times), it => it.Wins.IsMet && it.ThirdStars.IsMet));
            }
        }

        return await Task.WhenAll(trials);

        async Task<FlaskTrial> Evaluate(BuffManager.Type flask, bool isImmediate, int times)
        {
            var before = await without.GetOrAdd(times, _ => Fight(BuffManager.Type.None, isImmediate, times));
            var with = await Fight(flask, isImmediate, times);
            return new FlaskTrial(flask, isImmediate, WinShare.From(with).GetLead(WinShare.From(before), wins),
                WinShare.FromThirdStars(with).GetLead(WinShare.FromThirdStars(before), thirdStars));
        }

        Task<Score[]> Fight(BuffManager.Type flask, bool isImmediate, int times) => Task.WhenAll(missions.Select(it =>
        {
            var plan = MissionPlan.ForKnownMission(it).Weaken(LevelReduction) with { Flask = flask, DrinksImmediately = isImmediate };
            return Score.Measure(pool, it, plan, CardPlayer.Policy.Ordinary, firstSeed, Seeds * times);
        }));
    }
}
