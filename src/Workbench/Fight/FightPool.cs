using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Runs fights on all cores, each in a <see cref="ChildProcess"/> that receives orders and returns the outcomes. Use <c>taskset</c> to
/// limit it to fewer cores.
/// </summary>
sealed class FightPool : IDisposable
{
    /// <summary>Makes a child process wait for orders.</summary>
    public const string ServeOption = "--serve";

    /// <summary>With larger orders, one child process would still be busy at the end.</summary>
    const int MaxSeedsPerOrder = 20;

    sealed record Order(int Mission, Opposition Opposition, MissionPlan Plan, CardPlayer.Policy Policy, int FirstSeed, int SeedCount);

    sealed record Answer(Fight.Outcome[] Outcomes, int Errors);

    readonly ConcurrentBag<Process> idleChildren = [];
    readonly SemaphoreSlim idleSemaphore;
    int errorCount;
    int battleCount;

    public int ErrorCount => errorCount;
    public int BattleCount => battleCount;

    public FightPool()
    {
        string history = JsonSerializer.Serialize(CampaignHistory.Default);
        for (int i = 0; i < Environment.ProcessorCount; i++)
        {
            var child = ChildProcess.Start("fight", ServeOption);
            child.StandardInput.WriteLine(history);
            idleChildren.Add(child);
        }

        idleSemaphore = new SemaphoreSlim(idleChildren.Count);
    }

    public void Dispose()
    {
        foreach (var child in idleChildren)
        {
            child.StandardInput.Close();
            child.WaitForExit();
            child.Dispose();
        }

        idleSemaphore.Dispose();
    }

    /// <param name="mission">its waves and barricade may differ from the configuration</param>
    public async Task<IReadOnlyList<Fight.Outcome>> RunFights(MissionInfo mission,
        MissionPlan plan, CardPlayer.Policy policy, int firstSeed, int seedCount)
    {
        var orders = new List<Order>();
        int endSeed = firstSeed + seedCount;
        for (int seed = firstSeed; seed < endSeed; seed += MaxSeedsPerOrder)
            orders.Add(new Order(mission.Id, Opposition.From(mission), plan, policy, seed, Math.Min(MaxSeedsPerOrder, endSeed - seed)));

        var outcomes = await Task.WhenAll(orders.Select(CarryOut));
        return [.. outcomes.SelectMany(it => it)];
    }

    async Task<Fight.Outcome[]> CarryOut(Order order)
    {
        await idleSemaphore.WaitAsync();
        // the semaphore only lets an order pass if there is one
        idleChildren.TryTake(out var child);
        try
        {
            await child!.StandardInput.WriteLineAsync(JsonSerializer.Serialize(order));
            var answer = await ChildProcess.ReadResult<Answer>(child);
            Interlocked.Add(ref errorCount, answer.Errors);
            Interlocked.Add(ref battleCount, answer.Outcomes.Length);
            return answer.Outcomes;
        }
        finally
        {
            idleChildren.Add(child!);
            idleSemaphore.Release();
        }
    }

    /// <summary>Executes orders in a child process until there are no more.</summary>
    public static int Serve()
    {
        CampaignHistory.Default = Read<CampaignHistory>()!;

        var content = GameContent.Load();
        int errorsBefore = 0;
        while (Read<Order>() is { } order)
        {
            var mission = order.Opposition.ApplyTo(MissionsStorage.Instance.Missions[order.Mission]);
            var outcomes = Enumerable.Range(order.FirstSeed, order.SeedCount)
                .Select(seed => Workbench.Fight.Run(mission, order.Plan, order.Policy, seed)).ToArray();
            foreach (var (i, outcome) in outcomes.Index())
            {
                // an error, because the scores only show that it wasn't won
                if (!outcome.IsDecided)
                    Log.Error($"mission {mission.Id}, seed {order.FirstSeed + i}, {order.Policy}, {order.Plan}: the fight didn't end");
            }

            ChildProcess.SendResult(new Answer(outcomes, content.ErrorCount - errorsBefore));
            errorsBefore = content.ErrorCount;
        }

        return 0;
    }

    static T? Read<T>()
        where T : class => Console.ReadLine() is { } line ? JsonSerializer.Deserialize<T>(line) : null;
}
