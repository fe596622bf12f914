using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures how long the player waits for each window that the gallery opens over the map.</summary>
static class WindowsBench
{
    const int MaxFrames = 45;
    const int PrintedWindows = 5;

    static double? slowest;

    /// <summary>
    /// Milliseconds of the frame in which the slowest window opens. Measured once, since repeats would find all code compiled.
    /// </summary>
    public static double SlowestFirstFrame() => slowest ??= Measure();

    static bool IsWindowOpen => MenuManager.Instance is { } menus
        && (menus.CurrentMenu ?? menus.GetCurrentMenu(MenuManager.MenuPriority.High)) != null;

    static double Measure()
    {
        // the game's load screen also draws the bus before any window opens
        MeasureFirstFrame("start");
        var all = Gallery.GetPageNamesOfType<MapPage>().Select(page => (Page: page, Milliseconds: MeasureFirstFrame(page)));
        var slowestOnes = all.OrderByDescending(it => it.Milliseconds).Take(PrintedWindows).ToList();
        foreach (var (page, milliseconds) in slowestOnes)
            Console.WriteLine($"  {page}: {milliseconds:0} ms");

        return slowestOnes[0].Milliseconds;
    }

    /// <summary>Returns the milliseconds of the frame in which a page opens its window; 0 if it opens none.</summary>
    static double MeasureFirstFrame(string page)
    {
        Frame.Reset();
        // as the game does between scenes; otherwise the last page's garbage might be collected during the measurement
        GC.Collect();

        Screen.Fit(1280, 720);
        Gallery.Start(page, isBarHidden: true);

        double milliseconds = 0;
        for (int i = 0; i < MaxFrames && !IsWindowOpen; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Frame.Run(3 * Clock.StepLength);
            Window.Show();
            milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        return IsWindowOpen ? milliseconds : 0;
    }
}
