/*
 * Run reads the mission number and the options, builds a plan from them, and plays it once per
 * policy and seed. Every policy gets the same seeds, counted from 1, so that their printed lines
 * can be compared. Invalid arguments give null, while an unknown mission or errors in the loaded
 * content give 1.
 */
using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Simulates a mission many times and prints the average outcome, for balancing.</summary>
static class Fights
{
    const int DefaultSeedCount = 20;

    sealed record FightOptions
    {
        public int SeedCount { get; set; } = DefaultSeedCount;
        /// <summary>
        /// Null keeps the level of the mission's own plan, as it does for the deck.
        /// </summary>
        public int? Level { get; set; }
        public CreatureType[]? Deck { get; set; }
        public IReadOnlyList<CardPlayer.Policy> Policies { get; set; } = CardPlayer.DefaultPolicies;
    }

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is [FightPool.ServeOption])
            return FightPool.Serve();
        if (args.Length == 0 || !int.TryParse(args[0], CultureInfo.InvariantCulture, out int id))
            return null;
        // Options are parsed before the content is loaded, so a typing mistake is reported without
        // that work.
        if (ReadOptions(args[1..]) is not { } options)
            return null;

        var content = GameContent.Load();
        if (GameContent.Missions.FirstOrDefault(it => it.Id == id) is not { } mission)
        {
            Console.WriteLine($"There is no mission {id}.");
            return 1;
        }

        var plan = MissionPlan.ForMission(mission);
        if (options.Deck != null)
            plan = plan.WithDeck(options.Deck);
        if (options.Level is { } level)
        {
            MissionPlan.CheckLevel(level);
            plan = plan.WithLevel(level);
        }

        Console.WriteLine($"mission {id}, {plan}");
        foreach (var policy in options.Policies)
            FightAndPrint(mission, plan, policy, options.SeedCount);

        // Errors in the content don't prevent the fights, but still make the command fail.
        return content.ErrorCount == 0 ? 0 : 1;
    }

    /// <summary>Parses options such as "--level 5"; null if one is invalid.</summary>
    static FightOptions? ReadOptions(string[] args)
    {
        var options = new FightOptions();
        // An odd number of arguments leaves a last chunk of one, which doesn't match the pair and
        // makes all options invalid. If an option is repeated, the last value wins.
        foreach (string[] pair in args.Chunk(2))
        {
            if (pair is not [var option, var value] || !TryParse(option, value, options))
                return null;
        }

        return options;
    }

    static bool TryParse(string option, string value, FightOptions options)
    {
        // A value that fails its guard falls through to the default, so "--level -1" is as invalid
        // as an unknown option.
        switch (option)
        {
            case "--policy" when EnumUtils.TryParseStored(value, out CardPlayer.Policy policy, ignoreCase: true):
                options.Policies = [policy];
                return true;
            // Zero is refused because the averages over the fights would throw on an empty list.
            case "--seeds" when int.TryParse(value, CultureInfo.InvariantCulture, out int count) && count > 0:
                options.SeedCount = count;
                return true;
            case "--level" when int.TryParse(value, CultureInfo.InvariantCulture, out int level) && level >= 0:
                options.Level = level;
                return true;
            // Must stand before the plain case, which parses each name without checking it. Unlike
            // other bad values, this one throws, so that the message can show the list.
            case "--deck" when !Array.TrueForAll(value.Split(','), it => EnumUtils.TryParse(it, out CreatureType _)):
                throw new ToolException($"Not all of these are units: {value}");
            case "--deck":
                options.Deck = [.. value.Split(',').Select(EnumUtils.Parse<CreatureType>)];
                return true;
            default:
                return false;
        }
    }

    static void FightAndPrint(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seedCount)
    {
        var watch = Stopwatch.StartNew();
        var tally = new FightStatistics();
        // ToList plays the fights now and only once. Left lazy, each sum or average below would
        // play them again, and add to the tally every time.
        var all = Enumerable.Range(1, seedCount).Select(seed => Fight.Run(mission, plan, policy, seed, tally)).ToList();

        int undecidedCount = all.Count(it => !it.IsDecided);
        double busHealth = all.Average(it => it.BusHealth);
        double averageHires = all.Average(it => it.HiredCount);
        double averageKills = all.Average(it => it.KilledCount);
        // Simulated seconds per real second: 1200 seconds of fighting computed in 4 give 300.
        double timesAsFast = all.Sum(it => it.Seconds) / watch.Elapsed.TotalSeconds;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{policy,-6} {Score.From(all)}  undecided {undecidedCount}  bus {busHealth,3:0} %"
            + $"  hired {averageHires,4:0.0}  killed {averageKills,4:0.0}  ({timesAsFast:0} times as fast as played)"));
        Console.WriteLine(tally);
    }
}
