using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Holds what the player is told about a road against how fights there ended: its danger, and whom a defeat asks for.</summary>
static class Told
{
    /// <summary>Those whom a defeat sends away mustn't do better than those whom it asks for by so much.</summary>
    const double Clearly = 0.35;

    /// <returns>how much of it is off</returns>
    public static int Print(SetScores set) => set.Missions.Sum(static it => PrintDanger(it) + PrintWish(it));

    static MissionInfo InfoOf(MissionScores mission) => MissionsStorage.Instance.Missions[mission.Id];

    static int PrintDanger(MissionScores mission)
    {
        var info = InfoOf(mission);
        if (Danger.IsTrue(info, mission.FirstTry))
            return 0;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{mission.Id,5} is told to be {info.MissionComplexity} of danger,"
            + $" and {mission.FirstTry.PercentWon:0} % win at the first try: off (\"balance danger\" writes it anew)"));
        return 1;
    }

    static int PrintWish(MissionScores mission)
    {
        int off = 0;
        foreach (var lost in mission.Trials.Where(static it => it.Idea is DeckTrial.Mixed or DeckTrial.Hands or DeckTrial.Guns))
        {
            var wish = RoadWish.Find(InfoOf(mission), lost.Cards, Career.Usual.GetUsable(InfoOf(mission)), aloneShare: 0);
            double asked = wish switch
            {
                RoadWish.Wish.Hands => Of(DeckTrial.Hands),
                RoadWish.Wish.Guns or RoadWish.Wish.SecondGun or RoadWish.Wish.MoreGuns =>
                    Math.Max(Of(DeckTrial.Guns), Of(DeckTrial.Mixed)),
                _ => 1,
            };
            if (lost.WinRate < asked + Clearly)
                continue;
            Console.WriteLine($"{mission.Id,5} a defeat there with {lost.Idea} asks for {wish}, who do worse: off");
            off++;
        }
        return off;

        double Of(string idea) => mission.Trials.FirstOrDefault(it => it.Idea == idea)?.WinRate ?? 0;
    }
}
