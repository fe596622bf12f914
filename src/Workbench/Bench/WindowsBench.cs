using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How long the player waits for a window: every one that a page of the gallery opens over the map.</summary>
static class WindowsBench
{
    const int WatchedFrames = 45;

    const int PrintedWindows = 5;

    static double? slowest;

    /// <summary>
    /// Milliseconds of the frame in which the slowest one opens. Only the first round counts: later ones find all compiled.
    /// </summary>
    public static double SlowestFirstFrame() => slowest ??= Measure();

    static double Measure()
    {
        // as in the game: its load screen has drawn the bus before any window opens
        FirstFrame("start");
        var slowestOnes = Gallery.PagesOfKind<MapPage>().Select(static page => (Page: page, Milliseconds: FirstFrame(page)))
            .OrderByDescending(static it => it.Milliseconds).Take(PrintedWindows).ToList();
        foreach (var (page, milliseconds) in slowestOnes)
            Console.WriteLine($"  {page}: {milliseconds:0} ms");
        return slowestOnes[0].Milliseconds;
    }

    static double FirstFrame(string page)
    {
        Frame.Reset();
        // as the game does between two scenes: what the page before has left would be cleared away in the midst of this one
        GC.Collect();
        Screen.Fit(1280, 720);
        Gallery.Start(page, isBare: true);
        double milliseconds = 0;
        for (int i = 0; i < WatchedFrames && MenuManager.Instance?.CurrentMenu == null; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Frame.Run(3 * Clock.StepLength);
            Window.Show();
            milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return MenuManager.Instance?.CurrentMenu != null ? milliseconds : 0;
    }
}
