using System.Globalization;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Generates a random map on which no player can get lost.</summary>
static class Map
{
    const int MaxTries = 20_000;
    const int OrdersToTry = 200;

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args.Length is 0 or > 2 || !TryParseNumber(args[0], out int set) || set is < 1 or > SetManager.MaxSetCount)
            return null;

        int seed = 1;
        if (args.Length == 2 && !TryParseNumber(args[1], out seed))
            return null;

        var sources = new Sources(Check.ContentFolder, new Faults());
        ConfigCheck.LoadIntoGame(new ConfigFolder(sources));

        for (int end = seed + MaxTries; seed < end; seed++)
        {
            var map = new MapSketch(set, new Random(seed * SetManager.MaxSetCount + set));
            if (!map.IsGood)
                continue;

            var trial = new SetTrial(map.Layout, SetCheck.GetMainMissions(set));
            if (trial.FindFault(OrdersToTry) != null)
                continue;

            string file = Path.Combine(Check.ContentFolder, MapFile.Folder, $"{set}.txt");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, map.Draw());
            Console.WriteLine($"Generated {file} with seed {seed}.");

            return 0;
        }

        Console.WriteLine("No seed gives a good map.");
        return 1;
    }

    static bool TryParseNumber(string word, out int number) =>
        int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out number);
}
