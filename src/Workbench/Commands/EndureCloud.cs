using System.Diagnostics;

namespace Skelmoor.Workbench;

/// <summary>
/// Runs two machines of one player, which find items, sync with an unreliable cloud, and are closed or killed. Nothing that was saved may
/// be lost unless the player gave it up.
/// </summary>
sealed class EndureCloud
{
    const int Rounds = 300, Workers = 3;

    readonly string folder = Directory.CreateTempSubdirectory("skelmoor-endure").FullName;
    readonly HashSet<string>[] ownedItems = [[], []];
    readonly HashSet<string> savedItems = [], givenUpItems = [];
    readonly Dictionary<string, int> messageCounts = [];
    int losses;

    public static int Run(int rounds = Rounds)
    {
        var watch = Stopwatch.StartNew();
        var workers = Enumerable.Range(0, Workers).AsParallel().WithDegreeOfParallelism(Workers);
        int roundsPerWorker = Math.Max(1, (rounds + Workers - 1) / Workers);
        var players = workers.Select(_ => new EndureCloud().Play(roundsPerWorker)).ToList();
        int losses = players.Sum(it => it.losses);
        int hangs = Count(CloudMachine.Hang);
        int errors = Count(CloudMachine.Error);
        Console.WriteLine(
            $"rounds {roundsPerWorker * Workers}, losses {losses}, hangs {hangs}, errors {errors}  ({watch.Elapsed.TotalSeconds:0} s)");
        Console.WriteLine($"{Count(CloudMachine.Synced)} syncs; "
            + $"the player was asked to choose a profile {Count(CloudMachine.Asked)} times, "
            + $"and a machine took the other's {Count(CloudMachine.Took)} times");

        return losses + hangs + errors == 0 ? 0 : 1;

        int Count(string word) => players.Sum(it => it.messageCounts.GetValueOrDefault(word));
    }

    EndureCloud Play(int rounds)
    {
        for (int round = 0; round < rounds; round++)
            RunMachine(Random.Shared.Next(2), Random.Shared.Next(3) == 0 ? CloudMachine.Idle : CloudMachine.Busy);

        CheckProgress();

        // With a reliable cloud, a player who always closes the game himself never has to choose a profile.
        for (int round = 0; round < rounds; round++)
            RunMachine(Random.Shared.Next(2), CloudMachine.Orderly);

        CheckProgress();
        Directory.Delete(folder, recursive: true);
        return this;
    }

    void CheckProgress()
    {
        // After calm syncs both machines must own everything that was saved. The first one syncs again, to receive what the second adds.
        foreach (int machine in (int[])[0, 1, 0])
            RunMachine(machine, CloudMachine.Calm);

        bool isWhole = ownedItems[0].SetEquals(ownedItems[1]) && ownedItems[0].IsSupersetOf(savedItems.Except(givenUpItems));
        if (!isWhole)
            losses++;
    }

    void RunMachine(int machine, string mode)
    {
        using var game = ChildProcess.Start("endure", "machine", folder, $"{machine}", mode);

        // killed around the first sync, which is slow, or around a later one, which takes a few dozen milliseconds, or not at all
        (string, int)[] kills = [(CloudMachine.Started, 600), (CloudMachine.Synced, 120), ("", 0)];
        var (cue, maxMilliseconds) = kills[Random.Shared.Next(kills.Length)];
        Task? killTask = null;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            // a line without an end was cut off by the kill
            if (line.Split(' ') is not [var word, .. var items, CloudMachine.End])
                continue;

            Receive(machine, word, items);
            if (word == cue && mode is CloudMachine.Busy or CloudMachine.Idle)
                killTask ??= Task.Delay(Random.Shared.Next(maxMilliseconds)).ContinueWith(_ => game.Kill());
        }

        killTask?.Wait();
        game.WaitForExit();

        // the machine exits with 1 if a sync or a quit took far too long
        if (killTask == null && game.ExitCode != 0)
            Receive(machine, CloudMachine.Hang, []);
    }

    void Receive(int machine, string word, string[] items)
    {
        messageCounts[word] = messageCounts.GetValueOrDefault(word) + 1;
        if (word == CloudMachine.Error)
            Console.WriteLine(string.Join(' ', items));

        if (word == CloudMachine.Asked)
        {
            givenUpItems.UnionWith(items);
        }
        else if (word is CloudMachine.Started or CloudMachine.Took or CloudMachine.Saved)
        {
            if (ownedItems[machine].Except(givenUpItems).Except(items).Any())
                losses++;

            ownedItems[machine] = [.. items];
            savedItems.UnionWith(items);
        }
    }
}
