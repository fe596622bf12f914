using System.Diagnostics;
using Skelmoor.Skedra;

namespace Skelmoor.Workbench;

/// <summary>Measures the cost of routines while they wait, as most do at any time.</summary>
public static class RoutinesBench
{
    const int Routines = 2000;
    const int Frames = 2000;

    /// <summary>Returns the extra cost of a frame with 2,000 waiting routines.</summary>
    public static (double Milliseconds, double Bytes) WaitingRoutines()
    {
        Frame.Reset();

        // a warm-up, since the code may not be compiled yet
        Measure();

        var (emptyTime, emptyBytes) = Measure();
        for (int i = 0; i < Routines; i++)
            Timing.RunRoutine(Sleep(), i % 2 == 0 ? Segment.Frame : Segment.FixedStep);

        // the first frames also start the routines
        Measure();

        var (time, bytes) = Measure();
        Frame.Reset();
        return (time - emptyTime, bytes - emptyBytes);
    }

    static IEnumerator<float> Sleep()
    {
        while (true)
            yield return Timing.WaitForSeconds(1e6f);
    }

    static (double Milliseconds, double Bytes) Measure()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++)
            Frame.Run(Clock.StepLength);

        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        return (milliseconds / Frames, (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Frames);
    }
}
