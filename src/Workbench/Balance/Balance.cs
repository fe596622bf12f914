using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Lets all players fight all missions of a set or of the campaign, on every processor, and says what misses its target.</summary>
static class Balance
{
    const string SeedOption = "--seed";

    /// <summary>Numbers from this one on name missions, smaller ones sets.</summary>
    const int FirstMission = 101;

    /// <summary>Far more than any player fights in one mission, so that no two runs share a battle.</summary>
    const int SeedsApart = 10_000;

    /// <summary>Measures missions and writes the results into their rows: from which set on if none is named, and how.</summary>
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
        var missions = Campaign.InOrder(GameContent.Missions.Where(it => words.Length == 0
            ? it.SetId >= writer.FirstSet
            : numbers.Contains(it.SetId) || it.Id >= FirstMission && numbers.Contains(it.Id)));
        if (missions.Count == 0)
        {
            Console.WriteLine($"There is no such set or mission: {string.Join(' ', words)}");
            return 1;
        }
        var sheet = new BalanceSheet();
        using var crew = new FightCrew();
        int firstSeed = 1 + (seed - 1) * SeedsApart;
        if (writer.Write != null)
        {
            writer.Write(crew, missions, firstSeed);
            return content.Errors + crew.Errors == 0 ? 0 : 1;
        }
        bool areWhole = numbers.TrueForAll(static number => number < FirstMission);
        // all at once, so that nobody is idle at the end of a set
        var sets =
            missions.GroupBy(static it => it.SetId).Select(it => SetScores.Measure(crew, [.. it], firstSeed, areWhole)).ToList();
        var flasks = FlaskTrial.Measure(
            crew, areWhole ? missions.FindAll(static it => it.SetId >= SetScores.FirstSetWithChoice) : [], firstSeed);
        foreach (var it in sets)
            sheet.PrintSet(it.Result);
        sheet.PrintWorthOfThinking([.. sets.Where(static it => it.Result.IsWhole).SelectMany(static it => it.Result.Missions)
            .Where(static it => MissionsStorage.Instance.Missions[it.Id].SetId >= SetScores.FirstSetWithChoice)]);
        sheet.PrintWorthOfFlasks(flasks.Result);
        if (words.Length == 0)
            sheet.PrintBestDecks(Weigh.Cards);
        int untrue = sets.Sum(static it => Told.Print(it.Result));
        int errors = content.Errors + crew.Errors;
        Console.WriteLine($"{sheet.Misses + untrue} off, {errors} errors ({crew.Fought} battles, {watch.Elapsed.TotalSeconds:0} s)");
        return sheet.Misses + untrue + errors == 0 ? 0 : 1;
    }
}
