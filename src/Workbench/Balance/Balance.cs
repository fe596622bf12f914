using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Fights missions with every kind of computer player, and prints which figures miss their targets.</summary>
static class Balance
{
    const string SeedOption = "--seed";

    /// <summary>Numbers from here on are missions, smaller ones are sets.</summary>
    const int FirstMission = 101;

    /// <summary>Far more seeds than a run uses in one mission, so that no two runs share a battle.</summary>
    const int SeedsApart = 10_000;

    /// <summary>Commands that write their results into the missions' rows, starting at this set if none is given.</summary>
    static readonly Dictionary<string, (int FirstSet, Action<FightCrew, IReadOnlyList<MissionInfo>, int> Write)> writers = new()
    {
        ["danger"] = (1, Danger.Write),
        ["fit"] = (MissionFit.FirstSet, MissionFit.Write),
    };

    public static int? Run(string[] words)
    {
        int seed = 1;
        if (words is [.. var others, SeedOption, var number] && int.TryParse(number, CultureInfo.InvariantCulture, out seed))
            words = others;
        var writer = writers.GetValueOrDefault(words.FirstOrDefault(""));
        if (writer.Write != null)
            words = words[1..];
        var numbers = words.Select(static it => int.TryParse(it, CultureInfo.InvariantCulture, out int number) ? number : -1).ToList();
        if (numbers.Contains(-1))
            return null;
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        var missions = Campaign.InOrder(numbers.Count == 0
            ? GameContent.Missions.Where(it => it.SetId >= writer.FirstSet)
            : GameContent.Missions.Where(it => numbers.Contains(it.SetId) || it.Id >= FirstMission && numbers.Contains(it.Id)));
        if (missions.Count == 0)
        {
            Console.WriteLine($"There is no such set or mission: {string.Join(' ', words)}");
            return 1;
        }
        using var crew = new FightCrew();
        int firstSeed = 1 + (seed - 1) * SeedsApart;
        if (writer.Write != null)
        {
            writer.Write(crew, missions, firstSeed);
            return content.Errors + crew.Errors == 0 ? 0 : 1;
        }
        int misses = Judge(crew, missions, numbers, firstSeed);
        int errors = content.Errors + crew.Errors;
        Console.WriteLine($"{misses} off, {errors} errors ({crew.Fought} battles, {watch.Elapsed.TotalSeconds:0} s)");
        return misses + errors == 0 ? 0 : 1;
    }

    /// <returns>how many figures are off</returns>
    static int Judge(FightCrew crew, List<MissionInfo> missions, List<int> numbers, int firstSeed)
    {
        bool areSetsWhole = numbers.TrueForAll(static number => number < FirstMission);
        // all at once, so that no processor is idle at the end of a set
        var measuring = missions.GroupBy(static it => it.SetId)
            .Select(it => SetScores.Measure(crew, [.. it], firstSeed, areSetsWhole)).ToList();
        var missionsWithChoice = areSetsWhole ? missions.FindAll(static it => it.SetId >= SetScores.FirstSetWithChoice) : [];
        var flasks = FlaskTrial.Measure(crew, missionsWithChoice, firstSeed);

        var sheet = new BalanceSheet();
        foreach (var set in measuring)
            sheet.PrintSet(set.Result);
        var setsWithChoice = measuring.Select(static it => it.Result)
            .Where(static it => it.IsWhole && it.Set >= SetScores.FirstSetWithChoice);
        sheet.PrintWorthOfThinking([.. setsWithChoice.SelectMany(static it => it.Missions)]);
        sheet.PrintWorthOfFlasks(flasks.Result);
        if (numbers.Count == 0)
            sheet.PrintBestDecks(Weigh.Cards);
        return sheet.Misses + measuring.Sum(static it => Told.Print(it.Result));
    }
}
