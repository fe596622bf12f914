using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Checks what players are told about a mission against real fights: its danger, and the advice after a defeat.</summary>
static class AdviceCheck
{
    /// <summary>Prints wrong labels and advice, and returns their number.</summary>
    public static int ReportMisses(SetScores set) => set.Missions.Sum(it => ReportWrongDanger(it) + ReportWrongAdvice(it));

    static MissionInfo GetInfo(MissionScores mission) => MissionsStorage.Instance.Missions[mission.Id];

    static int ReportWrongDanger(MissionScores mission)
    {
        var info = GetInfo(mission);
        if (Danger.IsCorrect(info, mission.FirstTry))
            return 0;

        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{mission.Id,5} has danger {info.MissionComplexity},"
            + $" but {mission.FirstTry.PercentWon:0} % win at the first try: off (\"balance danger\" updates it)"));
        return 1;
    }

    static int ReportWrongAdvice(MissionScores mission)
    {
        var wrongTrials = mission.AdviceTrials.Where(it => it.Lead.IsMissed).ToList();
        foreach (var trial in wrongTrials)
        {
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{mission.Id,5} after a defeat with \"{trial.Idea}\", the advice is {trial.Advice},"
                + $" but who follows it wins {trial.After.Percent:0} % instead of {trial.Before.Percent:0} %: off"));
        }

        return wrongTrials.Count;
    }
}
