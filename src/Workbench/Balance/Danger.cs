using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// How dangerous the player is told a mission is. That follows from how often ordinary hands win there, so whoever changes waves, prices or
/// people measures it anew; "./workbench balance" names each label that no longer holds.
/// </summary>
static class Danger
{
    const string Column = "missionComplexity";
    const int Seeds = 120;

    /// <summary>So many battles may be wrong by so many points, and a label isn't wrong for that.</summary>
    const double Doubt = 7;

    /// <summary>Who wins less often than so many percent is told the next worse label.</summary>
    static readonly int[] limits = [90, 78, 64];

    public static int LabelFor(double percentWon) => limits.Count(it => percentWon < it);

    public static bool IsTrue(int label, double percentWon) => LabelFor(percentWon + Doubt) <= label && label <= LabelFor(percentWon - Doubt);

    /// <summary>Measures missions and writes their labels into the table.</summary>
    public static void Write(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        var scores = Task.WhenAll(missions.Select(it => Score.Measure(crew, it, MissionPlan.ForRoad(it), CardPlayer.Policy.Ordinary, firstSeed, Seeds))).Result;
        var labels = missions.Zip(scores, static (mission, score) => (mission.Id, Label: LabelFor(score.PercentWon))).ToDictionary();
        foreach (var (mission, score) in missions.Zip(scores))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{mission.Id,5} {score}  {mission.MissionComplexity} -> {labels[mission.Id]}"));
        MissionTable.Write(MissionTable.Missions, Column, labels.ToDictionary(static it => it.Key, static it => $"{it.Value}"));
    }
}
