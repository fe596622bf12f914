using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Fights missions many times and prints how they usually end, for balancing.</summary>
static class Fights
{
    const int UsualSeeds = 20;

    sealed record Wishes
    {
        public int Seeds { get; set; } = UsualSeeds;
        public int? Level { get; set; }
        public CreatureType[]? Deck { get; set; }
        public IReadOnlyList<CardPlayer.Policy> Policies { get; set; } = CardPlayer.UsualPolicies;
    }

    public static int? Run(string[] words)
    {
        if (words is [FightCrew.Option])
            return FightCrew.Serve();
        if (words.Length == 0 || !int.TryParse(words[0], CultureInfo.InvariantCulture, out int id))
            return null;
        if (ReadOptions(words[1..]) is not { } wishes)
            return null;
        var content = GameContent.Load();
        if (GameContent.Missions.FirstOrDefault(it => it.Id == id) is not { } mission)
        {
            Console.WriteLine($"There is no mission {id}.");
            return 1;
        }
        var plan = MissionPlan.Of(mission);
        if (wishes.Deck != null)
            plan = plan.Change(wishes.Deck);
        if (wishes.Level != null)
            plan = plan.At(wishes.Level.Value);
        Console.WriteLine($"mission {id}, {plan}");
        foreach (var policy in wishes.Policies)
            Report(mission, plan, policy, wishes.Seeds);
        return content.Errors == 0 ? 0 : 1;
    }

    /// <summary>Parses options such as "--level 5"; null if one is invalid.</summary>
    static Wishes? ReadOptions(string[] words)
    {
        var wishes = new Wishes();
        foreach (string[] pair in words.Chunk(2))
        {
            if (pair is not [var option, var value] || !TryRead(option, value, wishes))
                return null;
        }
        return wishes;
    }

    static bool TryRead(string option, string value, Wishes wishes)
    {
        switch (option)
        {
            case "--policy" when EnumNames.TryParseStored(value, out CardPlayer.Policy policy, ignoreCase: true):
                wishes.Policies = [policy];
                return true;
            case "--seeds" when int.TryParse(value, CultureInfo.InvariantCulture, out int count) && count > 0:
                wishes.Seeds = count;
                return true;
            case "--level" when int.TryParse(value, CultureInfo.InvariantCulture, out int level) && level >= 0:
                wishes.Level = level;
                return true;
            case "--deck" when Array.TrueForAll(value.Split(','), static it => EnumNames.TryParse(it, out CreatureType _)):
                wishes.Deck = [.. value.Split(',').Select(EnumNames.Parse<CreatureType>)];
                return true;
            default:
                return false;
        }
    }

    static void Report(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seeds)
    {
        var watch = Stopwatch.StartNew();
        var tally = new FightTally();
        var all = Enumerable.Range(1, seeds).Select(seed => Fight.Run(mission, plan, policy, seed, tally)).ToList();
        int undecided = all.Count(static it => !it.IsDecided);
        double busHealth = all.Average(static it => it.BusHealth);
        double hired = all.Average(static it => it.Hired);
        double killed = all.Average(static it => it.Killed);
        double timesAsFast = all.Sum(static it => it.Seconds) / watch.Elapsed.TotalSeconds;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{policy,-6} {Score.Of(all)}  undecided {undecided}  bus {busHealth,3:0} %  hired {hired,4:0.0}  killed {killed,4:0.0}"
            + $"  ({timesAsFast:0} times as fast as played)"));
        Console.WriteLine(tally);
    }
}
