using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// The trials of <c>./workbench endure</c>. "save" kills the game again and again at a random moment while it earns and saves, and checks
/// that the next start finds at least what the last finished save had. Then come spoiled disks and files.
/// </summary>
static class Endure
{
    const int Rounds = 300, Lanes = 4;

    /// <summary>
    /// The most milliseconds between the first save, which is slow, and the end. Later ones take about five, so this hits every part of
    /// one.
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
        ["cloud", var count] when int.TryParse(count, CultureInfo.InvariantCulture, out int rounds) => EndureCloud.Run(rounds),
        ["machine", var folder, var name, var mood] => new CloudMachine(mood).Live(folder, name),
        ["answers"] => EndureAnswers.Run(),
        ["answers", var seed] when int.TryParse(seed, CultureInfo.InvariantCulture, out int number) => EndureAnswers.Run(number),
        ["clock"] => EndureClock.Run(),
        ["fight"] => EndureFights.Run(),
        ["fight", var laps] when int.TryParse(laps, CultureInfo.InvariantCulture, out int count) && count > 0 => EndureFights.Run(count),
        ["player"] => EndurePlayer.Run(),
        ["player", var seed] when int.TryParse(seed, CultureInfo.InvariantCulture, out int number) => EndurePlayer.Run(number),
        ["watched"] => EndureWatched.Run(),
        ["watched", var seed] when int.TryParse(seed, CultureInfo.InvariantCulture, out int number) => EndureWatched.Run(number),
        ["watched", var seed, .. var part] when int.TryParse(seed, CultureInfo.InvariantCulture, out int number) =>
            EndureWatched.Run(number, string.Join(' ', part)),
        ["events"] => EndureEvents.Run(),
        ["events", var count] when int.TryParse(count, CultureInfo.InvariantCulture, out int days) => EndureEvents.Run(days),
        ["arena"] => EndureArena.Run(),
        ["arena", "pay"] => ArenaPay.IsRight() ? 0 : 1,
        ["arena", var player] => EndureArena.Run(player),
        ["rush"] => EndureRush.Run(),
        ["rush", var seed, "--lane", var lane, var part] =>
            EndureRush.RunLane(int.Parse(seed, CultureInfo.InvariantCulture), int.Parse(lane, CultureInfo.InvariantCulture), part),
        ["rush", var seed, .. var part] when int.TryParse(seed, CultureInfo.InvariantCulture, out int number) =>
            EndureRush.Run(number, string.Join(' ', part)),
        ["life", var folder] => Live(folder),
        _ => null,
    };

    static int Save()
    {
        var watch = Stopwatch.StartNew();
        var tally = Enumerable.Range(0, Lanes).AsParallel().WithDegreeOfParallelism(Lanes).Select(_ => LiveAndDie(Rounds / Lanes))
            .Aggregate((one, other) => one + other);
        Console.WriteLine(
            $"rounds {Rounds}, losses {tally.Losses}, damaged files {tally.DamagedFiles}  ({watch.Elapsed.TotalSeconds:0} s)");
        bool isWhole = OperatingSystem.IsWindows() || Trouble.MeetAll();
        isWhole &= ChildProcess.Run("endure", "save", "fights") == 0;
        isWhole &= LostFiles.MeetAll();
        return tally == new Tally(0, 0) && isWhole ? 0 : 1;
    }

    /// <summary>Starts and kills the game again and again in the same folder; the last start only looks what is there.</summary>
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

    /// <returns>what was there at the start, -1 if it was damaged, and what the last finished save had</returns>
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

    /// <summary>Plays a game that earns, trades and saves until it is killed. Any trouble is told in a line of its own.</summary>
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
        Console.WriteLine(savings.AreWhole && trade.AddsUp ? Found + savings.Count : "The parts of the save don't fit together.");
        while (true)
        {
            trade.Act(savings.Count);
            savings.Earn();
            SaveGameService.Instance.SaveUserData("earned");
            Console.WriteLine(Saved + savings.Count);
        }
    }
}
