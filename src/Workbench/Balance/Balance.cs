using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Lets all players fight all missions of a set or of the campaign, on every processor, and says what misses its target.</summary>
static class Balance
{
    /// <summary>How a <see cref="Twin"/> is told the first seed and its missions.</summary>
    const string ShareOption = "--share";

    const string SeedOption = "--seed";

    sealed record Share(MissionScores[] Scores, int Errors);

    public static int? Run(string[] words)
    {
        int seed = 1, set = 0;
        if (words is [ShareOption, var first, .. var ids])
            return MeasureShare(ids, int.Parse(first, CultureInfo.InvariantCulture));
        if (words is [.. var others, SeedOption, var number] && int.TryParse(number, CultureInfo.InvariantCulture, out seed))
            words = others;
        if (words.Length > 1 || words.Length == 1 && !int.TryParse(words[0], CultureInfo.InvariantCulture, out set))
            return null;
        var watch = Stopwatch.StartNew();
        GameContent.Load();
        var missions = Campaign.InOrder(GameContent.Missions.Where(it => words.Length == 0 || it.SetId == set));
        if (missions.Count == 0)
        {
            Console.WriteLine($"There is no set {set}.");
            return 1;
        }
        var shares = Twin.AskSideBySide<Share>(missions, "balance", ShareOption, $"{seed}");
        var scores = shares.SelectMany(static it => it.Scores).ToDictionary(static it => it.Id);
        var sheet = new BalanceSheet();
        foreach (var ofSet in missions.GroupBy(static it => it.SetId))
            sheet.PrintSet(ofSet.Key, [.. ofSet.Select(it => scores[it.Id])]);
        int errors = shares.Sum(static it => it.Errors);
        Console.WriteLine($"{sheet.Misses} off, {errors} errors ({watch.Elapsed.TotalSeconds:0} s)");
        return sheet.Misses + errors == 0 ? 0 : 1;
    }

    static int MeasureShare(string[] ids, int firstSeed)
    {
        var content = GameContent.Load();
        Twin.Answer(new Share([.. Twin.MissionsOf(ids).Select(it => MissionScores.Measure(it, firstSeed))], content.Errors));
        return 0;
    }
}
