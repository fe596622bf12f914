using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Derives the danger label of a mission from the ordinary player's win rate with his usual deck. After changes to waves, prices or
/// people, "./workbench balance" lists the labels that are no longer right.
/// </summary>
static class Danger
{
    const string Column = "missionComplexity";
    const int Seeds = 120;

    /// <summary>Win rates in percent below which a mission gets the next higher label.</summary>
    static readonly int[] limits = [90, 78, 64];

    /// <summary>The lowest labels for a boss and for the last boss. Players wouldn't believe lower ones.</summary>
    const int MinForBoss = 2, MinForLastBoss = 3;

    public static int GetComplexity(MissionInfo mission, double percentWon)
    {
        int label = limits.Count(it => percentWon < it);
        if (mission.IsCephalopodaMission)
            return Math.Max(label, MinForLastBoss);

        return mission.HasBoss ? Math.Max(label, MinForBoss) : label;
    }

    /// <summary>Whether a mission's label fits this score, within the margin of error.</summary>
    public static bool IsCorrect(MissionInfo mission, Score score)
    {
        int lowest = GetComplexity(mission, score.PercentWon + score.WinsMargin);
        int highest = GetComplexity(mission, score.PercentWon - score.WinsMargin);
        return lowest <= mission.MissionComplexity && mission.MissionComplexity <= highest;
    }

    public static Task<Score> Measure(FightPool pool, MissionInfo mission, int firstSeed) => MarginOfError.MeasureWithRetry(
        factor => Score.Measure(pool, mission, MissionPlan.ForMission(mission), CardPlayer.Policy.Ordinary, firstSeed, Seeds * factor),
        it => GetComplexity(mission, it.PercentWon) == mission.MissionComplexity);

    /// <summary>Measures missions and writes their labels into the table.</summary>
    public static void Write(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        var scores = Task.WhenAll(missions.Select(it => Measure(pool, it, firstSeed))).Result;
        var labels = new Dictionary<int, string>();
        foreach (var (mission, score) in missions.Zip(scores))
        {
            string label = $"{GetComplexity(mission, score.PercentWon)}";
            labels.Add(mission.Id, label);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{mission.Id,5} {score}  {mission.MissionComplexity} -> {label}"));
        }

        MissionTable.Write(MissionTable.Missions, Column, labels);
    }
}
