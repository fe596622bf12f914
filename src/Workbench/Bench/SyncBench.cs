using System.Diagnostics;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Measures how long a sync with the cloud blocks a frame.</summary>
static class SyncBench
{
    static double? longest;

    /// <summary>Milliseconds of the longest frame, without drawing. Measured once, since repeats would find all code compiled.</summary>
    public static double LongestFrame() => longest ??= Measure();

    static double Measure()
    {
        var home = Directory.CreateTempSubdirectory("skelmoor-bench");
        ScenesBench.WinFirstSet(home.FullName);
        SettingsFile.Set("services.sync", "yes");

        double first = MeasureSync();

        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 10);
        double second = MeasureSync();
        Console.WriteLine($"  first sync {first:0.0} ms, after a gain {second:0.0} ms");
        Frame.Reset();
        home.Delete(recursive: true);

        return Math.Max(first, second);
    }

    static double MeasureSync()
    {
        SyncManager.Instance.Synchronize(force: true);
        if (!SyncManager.Instance.IsInProgress)
            throw new InvalidOperationException("the sync didn't begin");

        double longest = 0;
        while (SyncManager.Instance.IsInProgress)
        {
            long start = Stopwatch.GetTimestamp();
            Frame.Run(Clock.StepLength);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // the cloud answers on another thread, which needs real time
            Thread.Sleep(1);
        }

        if (SyncManager.Instance.State != SyncManager.SyncState.Ok)
            throw new InvalidOperationException("the sync failed");

        return longest;
    }
}
