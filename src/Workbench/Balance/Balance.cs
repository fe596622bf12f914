using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Fights missions with every kind of computer player, and prints which values miss their targets.</summary>
static class Balance
{
    const string SeedOption = "--seed";

    /// <summary>Numbers from here on are missions, smaller ones are sets.</summary>
    const int FirstMission = 101;

    /// <summary>Far more seeds than a run uses in one mission, so that no two runs share a battle.</summary>
    const int SeedsPerRun = 10_000;

    /// <summary>Commands that write their results into the missions' rows, starting at this set if none is given.</summary>
    static readonly Dictionary<string, (int FirstSet, Action<FightPool, IReadOnlyList<MissionInfo>, int> Write)> writers = new()
    {
        ["danger"] = (1, Danger.Write),
        ["fit"] = (MissionFit.FirstSet, MissionFit.Write),
    };

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        int seed = 1;
        if (args is [.. var others, SeedOption, var number] && int.TryParse(number, CultureInfo.InvariantCulture, out seed))
            args = others;

        bool isWriting = writers.TryGetValue(args.FirstOrDefault(""), out var writer);
        if (isWriting)
            args = args[1..];

        var numbers = args.Select(it => int.TryParse(it, CultureInfo.InvariantCulture, out int number) ? number : -1).ToList();
        if (numbers.Contains(-1))
            return null;

        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        var missions = Campaign.SortMissions(GameContent.Missions.Where(IsChosen));
        if (missions.Count == 0)
        {
            Console.WriteLine($"There is no such set or mission: {string.Join(' ', args)}");
            return 1;
        }

        using var pool = new FightPool();

        int firstSeed = 1 + (seed - 1) * SeedsPerRun;
        if (isWriting)
        {
            writer.Write(pool, missions, firstSeed);
            return content.ErrorCount + pool.ErrorCount == 0 ? 0 : 1;
        }

        int misses = Evaluate(pool, missions, numbers, firstSeed);
        int errors = content.ErrorCount + pool.ErrorCount;
        Console.WriteLine($"{misses} off, {errors} errors ({pool.BattleCount} battles, {watch.Elapsed.TotalSeconds:0} s)");

        return misses + errors == 0 ? 0 : 1;

        bool IsChosen(MissionInfo mission)
        {
            // without a writer FirstSet is 0, which includes every set
            if (numbers.Count == 0)
                return mission.SetId >= writer.FirstSet;

            bool isNumberOfMission = mission.Id >= FirstMission && numbers.Contains(mission.Id);
            return isNumberOfMission || numbers.Contains(mission.SetId);
        }
    }

    /// <returns>how many values are off</returns>
    static int Evaluate(FightPool pool, List<MissionInfo> missions, List<int> numbers, int firstSeed)
    {
        bool areSetsWhole = numbers.TrueForAll(number => number < FirstMission);
        // all at once, so that no processor is idle at the end of a set
        var setScoreTasks = missions.GroupBy(it => it.SetId)
            .Select(it => SetScores.Measure(pool, [.. it], firstSeed, areSetsWhole)).ToList();
        var missionsWithChoice = areSetsWhole ? missions.FindAll(it => it.SetId >= SetScores.FirstSetWithChoice) : [];
        var buffTask = BuffTrial.Measure(pool, missionsWithChoice, firstSeed);

        var sheet = new BalanceSheet();
        foreach (var set in setScoreTasks)
            sheet.PrintSet(set.Result);

        var setsWithChoice = setScoreTasks.Select(it => it.Result)
            .Where(it => it.IsComplete && it.Set >= SetScores.FirstSetWithChoice);
        sheet.PrintThinkingGain([.. setsWithChoice.SelectMany(it => it.Missions)]);
        sheet.PrintBuffGain(buffTask.Result);

        if (numbers.Count == 0)
            sheet.PrintCardShares(Weigh.Cards);

        return sheet.Misses + setScoreTasks.Sum(it => AdviceCheck.ReportMisses(it.Result));
    }
}
