using System.Diagnostics;

namespace Skelmoor.Workbench;

static class ObjectsBench
{
    const int Objects = 5000;
    const int Frames = 400;

    /// <summary>Moves in each frame and reads its world position, as nearly all moving objects do.</summary>
    sealed class Walker : Component, IFrameHandler
    {
        public float Sum { get; private set; }

        public void OnFrame()
        {
            Object.Position += new Vector3(1, 0, 0);
            Sum += Object.World.M31;
        }
    }

    /// <returns>the cost of a frame with 5,000 moving objects</returns>
    public static (double Milliseconds, double Bytes) MovingObjects()
    {
        Frame.Reset();

        var parent = new SceneObject("parent") { Position = new Vector3(10, 20, 0) };
        for (int i = 0; i < Objects; i++)
            new SceneObject("walker", parent).Add<Walker>();

        // a warm-up, since the code may not be compiled yet
        Play();

        long before = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        Play();

        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        Frame.Reset();

        return (milliseconds / Frames, bytes / (double)Frames);
    }

    static void Play()
    {
        for (int i = 0; i < Frames; i++)
            Frame.Run(Clock.StepLength);
    }
}
