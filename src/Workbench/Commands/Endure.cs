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
    const int Rounds = 300, Workers = 4;

    /// <summary>The latest kill, in milliseconds after the first save. A later save takes about five, so every part is hit.</summary>
    const int MaxKillDelay = 30;

    const string Found = "found ", Saved = "saved ";

    sealed record Tally(int Losses = 0, int DamagedFiles = 0)
    {
        public static Tally operator +(Tally one, Tally other) => new(one.Losses + other.Losses, one.DamagedFiles + other.DamagedFiles);
    }

    /// <summary>Runs a test. "machine", "life", "--worker" and the arena's players are for child processes.</summary>
    public static int? Run(string[] args) => args switch
    {
        ["save"] => Save(),
        ["save", "files"] => LostFiles.RunAll() ? 0 : 1,
        ["save", "files", "here"] => LostFiles.RunAllHere() ? 0 : 1,
        ["cloud"] => EndureCloud.Run(),
        ["cloud", var count] when TryParseNumber(count, out int rounds) => EndureCloud.Run(rounds),
        ["machine", var folder, var name, var mode] => new CloudMachine(mode).Run(folder, name),
        ["answers"] => EndureAnswers.Run(),
        ["answers", var seed] when TryParseNumber(seed, out int number) => EndureAnswers.Run(number),
        ["clock"] => EndureClock.Run(),
        ["leaving", .. var part] => EndureLeaving.Run(string.Join(' ', part)),
        ["fight"] => EndureFights.Run(),
        ["fight", var laps] when TryParseNumber(laps, out int count) && count > 0 => EndureFights.Run(count),
        ["player"] => EndurePlayer.Run(),
        ["player", var seed] when TryParseNumber(seed, out int number) => EndurePlayer.Run(number),
        ["watched"] => EndureWatched.Run(),
        ["watched", var seed] when TryParseNumber(seed, out int number) => EndureWatched.Run(number),
        ["watched", var seed, .. var part] when TryParseNumber(seed, out int number) =>
            EndureWatched.Run(number, string.Join(' ', part)),
        ["events"] => EndureEvents.Run(),
        ["events", var count] when TryParseNumber(count, out int days) => EndureEvents.Run(days),
        ["arena"] => EndureArena.Run(),
        ["arena", "pay"] => ArenaPay.Run() ? 0 : 1,
        ["arena", var player] => EndureArena.Run(player),
        ["rush"] => EndureRush.Run(),
        ["rush", var seed, "--worker", var worker, var part] => EndureRush.RunWorker(ParseNumber(seed), ParseNumber(worker), part),
        ["rush", var seed, .. var part] when TryParseNumber(seed, out int number) =>
            EndureRush.Run(number, string.Join(' ', part)),
        ["life", var folder] => RunGame(folder),
        _ => null,
    };

    static int ParseNumber(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    static bool TryParseNumber(string word, out int number) => int.TryParse(word, CultureInfo.InvariantCulture, out number);

    static int Save()
    {
        var watch = Stopwatch.StartNew();
        var workers = Enumerable.Range(0, Workers).AsParallel().WithDegreeOfParallelism(Workers);
        var tally = workers.Select(_ => KillRepeatedly(Rounds / Workers)).Aggregate((one, other) => one + other);
        Console.WriteLine(
            $"rounds {Rounds}, losses {tally.Losses}, damaged files {tally.DamagedFiles}  ({watch.Elapsed.TotalSeconds:0} s)");

        // a full disk can't be simulated on Windows, so a save that is lost there may go unnoticed
        bool isIntact = OperatingSystem.IsWindows() || SaveFailures.RunAll();
        isIntact &= LostFiles.RunAll();
        return tally == new Tally() && isIntact ? 0 : 1;
    }

    /// <summary>Starts and kills the game many times in the same folder. The last start only checks.</summary>
    static Tally KillRepeatedly(int rounds)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-endure");
        var tally = new Tally();
        int lastSavedCount = 0;
        for (int round = 0; round <= rounds; round++)
        {
            var (foundCount, savedCount) = RunAndKill(folder.FullName, Random.Shared.Next(MaxKillDelay));
            if (foundCount < 0)
                tally += new Tally(DamagedFiles: 1);
            else if (foundCount < lastSavedCount)
                tally += new Tally(Losses: 1);

            lastSavedCount = Math.Max(foundCount, savedCount);
        }

        folder.Delete(recursive: true);
        return tally;
    }

    /// <summary>Starts the game, and kills it this many milliseconds after its first save.</summary>
    /// <returns>the count at the start, -1 if the files were damaged, and the last saved count</returns>
    static (int Found, int Saved) RunAndKill(string folder, int milliseconds)
    {
        using var game = ChildProcess.Start("endure", "life", folder);

        int foundCount = -1, savedCount = 0;
        Task? killTask = null;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith(Saved, StringComparison.Ordinal))
            {
                savedCount = int.Parse(line[Saved.Length..], CultureInfo.InvariantCulture);
                killTask ??= Task.Delay(milliseconds).ContinueWith(_ => game.Kill());
                continue;
            }

            if (!line.StartsWith(Found, StringComparison.Ordinal))
            {
                Console.WriteLine(line);
                foundCount = -1;
                break;
            }

            foundCount = int.Parse(line[Found.Length..], CultureInfo.InvariantCulture);
        }

        killTask?.Wait();
        game.Kill();
        game.WaitForExit();

        return (foundCount, savedCount);
    }

    /// <summary>Plays a game that earns, trades and saves until it is killed. Prints all warnings and errors.</summary>
    static int RunGame(string folder)
    {
        Log.Received += (type, text, _) =>
        {
            if (type != LogType.Log)
                Console.WriteLine($"{type}: {text}");
        };

        DataFolder.Path = folder;

        var savings = new Savings();
        var trader = new TradingPlayer();
        FreshStart.Restart(savings, trader);
        SaveGameService.Instance.LoadInitialUserData();

        bool isIntact = savings.IsConsistent && trader.AddsUp;
        Console.WriteLine(isIntact ? Found + savings.Count : "The local save and the profile are inconsistent.");

        while (true)
        {
            trader.Act(savings.Count);
            savings.Earn();
            SaveGameService.Instance.SaveUserData("earned");
            Console.WriteLine(Saved + savings.Count);
        }
    }
}
