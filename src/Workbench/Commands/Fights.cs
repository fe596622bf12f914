using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Fights missions many times and says how they usually end: this is how battles are balanced.</summary>
static class Fights
{
    const int UsualSeeds = 20;

    public static int? Run(string[] words)
    {
        if (words is [FightCrew.Option])
            return FightCrew.Serve();
        if (words.Length == 0 || !int.TryParse(words[0], CultureInfo.InvariantCulture, out int id))
            return null;
        int seeds = UsualSeeds;
        int? level = null;
        CreatureType[]? deck = null;
        var policies = CardPlayer.UsualPolicies;
        for (int i = 1; i < words.Length; i += 2)
        {
            string value = words.ElementAtOrDefault(i + 1) ?? "";
            if (words[i] == "--policy" && EnumNames.TryParseStored(value, out CardPlayer.Policy policy, ignoreCase: true))
                policies = [policy];
            else if (words[i] == "--seeds" && int.TryParse(value, CultureInfo.InvariantCulture, out int count) && count > 0)
                seeds = count;
            else if (words[i] == "--level" && int.TryParse(value, CultureInfo.InvariantCulture, out int wanted) && wanted >= 0)
                level = wanted;
            else if (words[i] == "--deck" && value.Split(',') is var names
                && names.All(static it => EnumNames.TryParse(it, out CreatureType _)))
                deck = [.. names.Select(EnumNames.Parse<CreatureType>)];
            else
                return null;
        }
        var content = GameContent.Load();
        if (GameContent.Missions.FirstOrDefault(it => it.Id == id) is not { } mission)
        {
            Console.WriteLine($"There is no mission {id}.");
            return 1;
        }
        var plan = MissionPlan.Of(mission);
        if (deck != null)
            plan = plan.Change(deck);
        if (level != null)
            plan = plan.At(level.Value);
        Console.WriteLine($"mission {id}, {plan}");
        foreach (var policy in policies)
            Report(mission, plan, policy, seeds);
        return content.Errors == 0 ? 0 : 1;
    }

    static void Report(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seeds)
    {
        var watch = Stopwatch.StartNew();
        var tally = new FightTally();
        var all = Enumerable.Range(1, seeds).Select(seed => Fight.Run(mission, plan, policy, seed, tally)).ToList();
        double played = all.Sum(static it => it.Seconds);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{policy,-6} {Score.Of(all)}  undecided {all.Count(static it => !it.IsDecided)}"
            + $"  bus {Mean(all, static it => it.BusHealth),3:0} %  hired {Mean(all, static it => it.Hired),4:0.0}"
            + $"  killed {Mean(all, static it => it.Killed),4:0.0}  ({played / watch.Elapsed.TotalSeconds:0} times as fast as played)"));
        Console.WriteLine(tally);
    }

    static double Mean(List<Fight.Outcome> of, Func<Fight.Outcome, double> what) => of.Count == 0 ? 0 : of.Average(what);
}
