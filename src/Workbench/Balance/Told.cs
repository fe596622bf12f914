namespace Skelmoor.Workbench;

/// <summary>Holds what the player is told about a road against how fights there ended: its danger, and whom a defeat asks for.</summary>
static class Told
{
    /// <summary>The idea that wasn't asked for must not do better by so much.</summary>
    const double Clearly = 0.35;

    /// <returns>how much of it is off</returns>
    public static int Print(SetScores set) => set.Missions.Sum(static it => PrintDanger(it) + PrintWish(it));

    static MissionInfo InfoOf(MissionScores mission) => MissionsStorage.Instance.Missions[mission.Id];

    static int PrintDanger(MissionScores mission)
    {
        int label = InfoOf(mission).MissionComplexity;
        double won = mission.Ordinary.PercentWon;
        if (Danger.IsTrue(label, won))
            return 0;
        Console.WriteLine($"{mission.Id,5} is told to be {label} of danger, and measures {Danger.LabelFor(won)}: off (\"balance danger\" writes it anew)");
        return 1;
    }

    static int PrintWish(MissionScores mission)
    {
        bool wantsHands = RoadWish.WantsHands(InfoOf(mission));
        double hands = Of("hands"), guns = Of("guns");
        bool isOff = wantsHands ? guns >= hands + Clearly : hands >= Math.Max(guns, Of(DeckTrial.Mixed)) + Clearly;
        if (isOff)
            Console.WriteLine($"{mission.Id,5} a defeat there asks for {(wantsHands ? "hands" : "guns")}, and the others do better: off");
        return isOff ? 1 : 0;

        double Of(string idea) => mission.Trials.FirstOrDefault(it => it.Idea == idea)?.WinRate ?? 0;
    }
}
