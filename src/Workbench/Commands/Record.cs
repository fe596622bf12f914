using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Writes what a player would hear into a file, and judges it.</summary>
static class Record
{
    /// <summary>Seconds of a journey that are recorded if no length is given: a first start, and the first fights.</summary>
    const double UsualJourney = 600;

    const double LongestFight = 420;

    /// <summary>Seconds in which a fight's result is told.</summary>
    const double AfterFight = 15;

    const int Seed = 3;

    /// <summary>How many fights of each set are tried to find one that is won: a victory has a sound of its own.</summary>
    const int MostTries = 20;

    /// <summary>The mission in which each set is heard, by its last two digits: past the lessons, and before the boss.</summary>
    const int UsualMission = 3;

    /// <summary>Decibels by which sets must differ. The same band in another key lies at 2, two bands at 3.</summary>
    const double LeastApart = 2.5;

    public static int? Run(string[] words)
    {
        if (words is ["sets", var folderOfSets])
            return RecordSets(folderOfSets) ? 0 : 1;
        double seconds = UsualJourney;
        bool isFight = words is ["fight", _, _];
        bool isJourney = words is ["journey", _]
            || words is ["journey", _, var length] && double.TryParse(length, CultureInfo.InvariantCulture, out seconds) && seconds > 0;
        if (!isFight && !isJourney)
            return null;
        using var recorder = new SoundRecorder(words[isFight ? 2 : 1]);
        bool isKnown = true;
        InOwnFolder(() =>
        {
            if (!isFight)
                Journey.Record(recorder, seconds);
            else
                isKnown = int.TryParse(words[1], CultureInfo.InvariantCulture, out int id) && TryFight(id, recorder);
        });
        if (!isKnown)
            return null;
        return recorder.Report.Print() ? 0 : 1;
    }

    static void InOwnFolder(Action play)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-record");
        DataFolder.Path = folder.FullName;
        try
        {
            play();
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Records a fight in each set. Returns false if any is off, or two sets sound alike.</summary>
    static bool RecordSets(string folder)
    {
        Directory.CreateDirectory(folder);
        bool isGood = true;
        var sets = new List<(string Name, SoundPrint Band, SoundPrint Land)>();
        int last = 1;
        for (int set = 1; set <= last; set++)
        {
            using var recorder = new SoundRecorder(Path.Combine(folder, $"set{set}.wav"));
            int id = 100 * set + UsualMission;
            InOwnFolder(() => TryFight(id, recorder, FindVictory(id)));
            last = MissionsStorage.Instance.Missions.Values.Max(static it => it.SetId);
            isGood &= recorder.Report.Print();
            Console.WriteLine();
            sets.Add(($"set {set}", recorder.Band, recorder.Land));
        }
        return TellNearest("music", [.. sets.Select(static it => (it.Name, it.Band))])
            & TellNearest("land", [.. sets.Select(static it => (it.Name, it.Land))]) & isGood;
    }

    /// <summary>Prints which of the others sounds most like each. Returns false if any two are alike.</summary>
    internal static bool TellNearest(string what, IReadOnlyList<(string Name, SoundPrint Print)> all)
    {
        bool isGood = true;
        foreach (var (name, print) in all)
        {
            var (nearest, apart) = all.Where(it => it.Print != print).AsParallel()
                .Select(it => (it.Name, Apart: SoundPrint.Apart(print, it.Print))).MinBy(static it => it.Apart);
            isGood &= apart >= LeastApart;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{what} of {name}: {apart:0.0} dB from that of {nearest}{(apart >= LeastApart ? "" : ", which is alike  off")}"));
        }
        return isGood;
    }

    static int FindVictory(int id)
    {
        WholeGame.Start();
        var mission = MissionsStorage.Instance.Missions[id];
        var plan = MissionPlan.Of(mission);
        return Enumerable.Range(Seed, MostTries)
            .FirstOrDefault(seed => Fight.Run(mission, plan, CardPlayer.Policy.Plain, seed).IsWon, Seed);
    }

    static bool TryFight(int id, SoundRecorder recorder, int seed = Seed)
    {
        WholeGame.Start();
        if (!MissionsStorage.Instance.Missions.TryGetValue(id, out var mission))
            return false;
        var plan = MissionPlan.Of(mission);
        Fight.Prepare(mission, plan, seed);
        // as behind the curtain that falls before it
        SoundManager.Instance!.FadeOutMaster(0);
        Scene.Load("Battle");
        Pass(recorder);
        Pass(recorder);
        var battle = GameController.Instance;
        _ = new CardPlayer(battle, CardPlayer.Policy.Plain, plan.Deck, seed);
        double end = Clock.Unscaled + LongestFight;
        while (Clock.Unscaled < end && battle.BattleState == GameController.BattleStateEnum.InProgress)
            Pass(recorder);
        end = Clock.Unscaled + AfterFight;
        while (Clock.Unscaled < end)
            Pass(recorder);
        Console.WriteLine($"mission {id}, {(battle.IsTeamWon(UnitTeam.Left) ? "won" : "not won")}, {plan}");
        return true;
    }

    static void Pass(SoundRecorder recorder)
    {
        Frame.Run(Clock.StepLength);
        recorder.Take(Clock.StepLength);
    }
}
