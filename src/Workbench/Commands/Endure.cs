using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Runs the tests of <c>./workbench endure</c>. "save" is here: it kills the game many times while it saves. The next start must find at
/// least the last finished save.
/// </summary>
static class Endure
{
    const int Rounds = 300, Lanes = 4;

    /// <summary>
    /// The most milliseconds between the first save and the kill. Later saves take about five, so kills hit every part of one.
    /// </summary>
    const int LongestLife = 30;

    const string Found = "found ", Saved = "saved ";

    sealed record Tally(int Losses, int DamagedFiles)
    {
        public static Tally operator +(Tally one, Tally other) => new(one.Losses + other.Losses, one.DamagedFiles + other.DamagedFiles);
    }

    public static int? Run(string[] words) => words switch
    {
        ["save"] => Save(),
        ["save", "fights"] => KilledFights.MeetAll() ? 0 : 1,
        ["save", "files"] => LostFiles.MeetAll() ? 0 : 1,
        ["save", "files", "here"] => LostFiles.MeetAllHere() ? 0 : 1,
        ["cloud"] => EndureCloud.Run(),
        ["cloud", var count] when TryNumber(count, out int rounds) => EndureCloud.Run(rounds),
        ["machine", var folder, var name, var mood] => new CloudMachine(mood).Live(folder, name),
        ["answers"] => EndureAnswers.Run(),
        ["answers", var seed] when TryNumber(seed, out int number) => EndureAnswers.Run(number),
        ["clock"] => EndureClock.Run(),
        ["fight"] => EndureFights.Run(),
        ["fight", var laps] when TryNumber(laps, out int count) && count > 0 => EndureFights.Run(count),
        ["player"] => EndurePlayer.Run(),
        ["player", var seed] when TryNumber(seed, out int number) => EndurePlayer.Run(number),
        ["watched"] => EndureWatched.Run(),
        ["watched", var seed] when TryNumber(seed, out int number) => EndureWatched.Run(number),
        ["watched", var seed, .. var part] when TryNumber(seed, out int number) =>
            EndureWatched.Run(number, string.Join(' ', part)),
        ["events"] => EndureEvents.Run(),
        ["events", var count] when TryNumber(count, out int days) => EndureEvents.Run(days),
        ["arena"] => EndureArena.Run(),
        ["arena", "pay"] => ArenaPay.IsRight() ? 0 : 1,
        ["arena", var player] => EndureArena.Run(player),
        ["rush"] => EndureRush.Run(),
        ["rush", var seed, "--lane", var lane, var part] => EndureRush.RunLane(Number(seed), Number(lane), part),
        ["rush", var seed, .. var part] when TryNumber(seed, out int number) =>
            EndureRush.Run(number, string.Join(' ', part)),
        ["life", var folder] => Live(folder),
        _ => null,
    };

    static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    static bool TryNumber(string word, out int number) => int.TryParse(word, CultureInfo.InvariantCulture, out number);

    static int Save()
    {
        var watch = Stopwatch.StartNew();
        var lanes = Enumerable.Range(0, Lanes).AsParallel().WithDegreeOfParallelism(Lanes);
        var tally = lanes.Select(static _ => LiveAndDie(Rounds / Lanes)).Aggregate(static (one, other) => one + other);
        Console.WriteLine(
            $"rounds {Rounds}, losses {tally.Losses}, damaged files {tally.DamagedFiles}  ({watch.Elapsed.TotalSeconds:0} s)");
        bool isWhole = OperatingSystem.IsWindows() || Trouble.MeetAll();
        isWhole &= ChildProcess.Run("endure", "save", "fights") == 0;
        isWhole &= LostFiles.MeetAll();
        return tally == new Tally(0, 0) && isWhole ? 0 : 1;
    }

    /// <summary>Starts and kills the game many times in the same folder. The last start only checks.</summary>
    static Tally LiveAndDie(int rounds)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-endure");
        var tally = new Tally(0, 0);
        int lastSaved = 0;
        for (int round = 0; round <= rounds; round++)
        {
            var (found, saved) = LiveOnce(folder.FullName, Random.Shared.Next(LongestLife));
            if (found < 0)
                tally += new Tally(0, 1);
            else if (found < lastSaved)
                tally += new Tally(1, 0);
            lastSaved = Math.Max(found, saved);
        }
        folder.Delete(recursive: true);
        return tally;
    }

    /// <summary>Starts the game, and kills it this many milliseconds after its first save.</summary>
    /// <returns>the count at the start, -1 if the files were damaged, and the last saved count</returns>
    static (int Found, int Saved) LiveOnce(string folder, int milliseconds)
    {
        using var game = ChildProcess.Start("endure", "life", folder);
        int found = -1, saved = 0;
        Task? killing = null;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith(Saved, StringComparison.Ordinal))
            {
                saved = int.Parse(line[Saved.Length..], CultureInfo.InvariantCulture);
                killing ??= Task.Delay(milliseconds).ContinueWith(_ => game.Kill());
                continue;
            }
            if (!line.StartsWith(Found, StringComparison.Ordinal))
            {
                Console.WriteLine(line);
                found = -1;
                break;
            }
            found = int.Parse(line[Found.Length..], CultureInfo.InvariantCulture);
        }
        killing?.Wait();
        game.Kill();
        game.WaitForExit();
        return (found, saved);
    }

    /// <summary>Plays a game that earns, trades and saves until it is killed. Prints all warnings and errors.</summary>
    static int Live(string folder)
    {
        Log.Received += (type, text, _) =>
        {
            if (type != LogType.Log)
                Console.WriteLine($"{type}: {text}");
        };
        DataFolder.Path = folder;
        var savings = new Savings();
        var trade = new Trade();
        FreshStart.Restart(savings, trade);
        SaveGameService.Instance.LoadInitialUserData();
        bool isWhole = savings.AreWhole && trade.AddsUp;
        Console.WriteLine(isWhole ? Found + savings.Count : "The parts of the save don't fit together.");
        while (true)
        {
            trade.Act(savings.Count);
            savings.Earn();
            SaveGameService.Instance.SaveUserData("earned");
            Console.WriteLine(Saved + savings.Count);
        }
    }
}
