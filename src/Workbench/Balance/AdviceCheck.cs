using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Checks what players are told about a mission against real fights: its danger, and the advice after a defeat.</summary>
static class AdviceCheck
{
    /// <summary>Percentage points by which a deck may win more often than the one advised after its defeat.</summary>
    static readonly Band lead = new(double.NegativeInfinity, 35);

    /// <summary>Prints wrong labels and advice, and returns their number.</summary>
    public static int Print(SetScores set) => set.Missions.Sum(static it => PrintDanger(it) + PrintAdvice(it));

    static MissionInfo GetInfo(MissionScores mission) => MissionsStorage.Instance.Missions[mission.Id];

    static int PrintDanger(MissionScores mission)
    {
        var info = GetInfo(mission);
        if (Danger.IsCorrect(info, mission.FirstTry))
            return 0;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{mission.Id,5} has danger {info.MissionComplexity},"
            + $" but {mission.FirstTry.PercentWon:0} % win at the first try: off (\"balance danger\" updates it)"));
        return 1;
    }

    static int PrintAdvice(MissionScores mission)
    {
        var wrong = EvaluateAdvice(GetInfo(mission), mission.Trials).Where(static it => it.Lead.IsMissed).ToList();
        foreach (var (lost, advice, _) in wrong)
            Console.WriteLine($"{mission.Id,5} after a defeat with {lost}, players are advised to bring {advice}, which is worse: off");
        return wrong.Count;
    }

    /// <summary>
    /// Returns the advice after a defeat with each of three decks, and how much more often that deck wins than the advised one.
    /// </summary>
    public static IEnumerable<(string Lost, DefeatAdvice.Advice Advice, Measured Lead)> EvaluateAdvice(MissionInfo mission, DeckTrial[] trials)
    {
        foreach (var lost in trials.Where(static it => it.Idea is DeckTrial.Mixed or DeckTrial.Melee or DeckTrial.Guns))
        {
            var advice = DefeatAdvice.Choose(mission, lost.Cards, Career.Default.GetUsable(mission), aloneShare: 0);
            string[] advised = advice switch
            {
                DefeatAdvice.Advice.Hands => [DeckTrial.Melee],
                DefeatAdvice.Advice.Guns or DefeatAdvice.Advice.SecondGun or DefeatAdvice.Advice.MoreGuns => [DeckTrial.Guns, DeckTrial.Mixed],
                _ => [],
            };
            if (trials.Where(it => advised.Contains(it.Idea)).MaxBy(static it => it.Won.Percent) is { } best)
                yield return (lost.Idea, advice, lost.Won.GetLead(best.Won, lead));
        }
    }
}
