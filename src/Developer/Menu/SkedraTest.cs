/*
 * Tests the routine scheduler by writing to the log, which a developer then reads; nothing is
 * checked automatically. Start creates an object whose OnFrame counts ticks and launches two tests
 * at fixed ticks. The first kills a chain of waiting routines from its innermost one, through the
 * shared handle co. The second runs cases built from CoLogged, whose start and done ticks show how
 * many frames each nesting took.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Logs the frame in which each step of nested routines runs, and which routines are ended by a kill.</summary>
sealed class SkedraTest : Component, IFrameHandler
{
    /// <summary>
    /// The first test contains ten frame waits even if the kill fails, so it fits into the 19 ticks
    /// before the cases. Those wait 34 frames in all, so dummies of 240 frames outlast them.
    /// </summary>
    const int FirstTick = 11, CasesTick = 30, DummyFrames = 240;

    /// <summary>
    /// Handle of the outermost routine of the kill test; null before it, and after its end or kill.
    /// </summary>
    RoutineHandle? co;
    float tick;

    public static SkedraTest Start() => new SceneObject(nameof(SkedraTest)).Add<SkedraTest>();

    public void OnFrame()
    {
        // Incremented before the comparison, so the first frame is tick 1. The tick only grows, so
        // each test starts once.
        if (++tick == FirstTick)
            DoTest();
        else if (tick == CasesTick)
            this.RunRoutineOnSceneObject(CoRunCases());
    }

    void DoTest() => co = this.RunRoutineOnSceneObject(CoTestKilling());

    void Kill()
    {
        Log.Info("killing");
        Timing.KillAndNull(ref co);
    }

    /// <summary>The last lines must be "1-1-2" and "killing", because a kill ends all routines that wait for each other.</summary>
    IEnumerator<float> CoTestKilling()
    {
        Log.Info("1");
        // The handle in co stands for this routine, but the kill comes from two levels further
        // down, while this line is still waiting.
        yield return Timing.WaitFor(CoInner());
        Log.Info("2");

        for (int i = 0; i < 4; i++)
            yield return Timing.WaitForFrame;

        Log.Info("3");
        co = null;
    }

    IEnumerator<float> CoInner()
    {
        Log.Info("1-1");
        yield return Timing.WaitForFrame;
        Log.Info("1-2");
        yield return Timing.WaitFor(CoInner2());
        yield return Timing.WaitForFrame;
        Log.Info("1-3");
        yield return Timing.WaitForFrame;
        Log.Info("1-4");
    }

    IEnumerator<float> CoInner2()
    {
        Log.Info("1-1-1");
        yield return Timing.WaitForFrame;
        Log.Info("1-1-2");
        // A kill can't interrupt the step that is running, which goes on to the next yield. The
        // "1-1-3" behind that yield would show that the routine was resumed.
        Kill();
        yield return Timing.WaitForFrame;
        Log.Info("1-1-3");
        yield return Timing.WaitForFrame;
        Log.Info("1-1-4");
    }

    IEnumerator<float> CoRunCases()
    {
        // One case after the other, so that their lines don't mix; only the dummies run on.
        yield return Timing.WaitFor(CoWaitFor_OneFrame());
        yield return Timing.WaitFor(CoWaitFor_WaitFor_WaitFor_OneFrame());
        yield return Timing.WaitFor(CoOneFrameWaitFor_WaitFor_WaitFor_OneFrame());
        yield return Timing.WaitFor(CoWaitFor_OneFrameWaitFor_WaitFor_OneFrame());
        yield return Timing.WaitFor(CoWaitFor3_WaitFor3_OneFrame3());
    }

    IEnumerator<float> CoWaitFor_OneFrame() => CoLogged(nameof(CoWaitFor_OneFrame), CoOneFrame);

    /// <summary>
    /// Two frames in all: one in Co2 before its inner routine, and one in CoOneFrame.
    /// </summary>
    IEnumerator<float> CoWaitFor_WaitFor_WaitFor_OneFrame() => CoLogged(nameof(CoWaitFor_WaitFor_WaitFor_OneFrame),
        () => CoLogged("Co1", () => CoLogged("Co2", CoOneFrame, framesBefore: 1)), withDummies: true);

    IEnumerator<float> CoOneFrameWaitFor_WaitFor_WaitFor_OneFrame() => CoLogged(nameof(CoOneFrameWaitFor_WaitFor_WaitFor_OneFrame),
        () => CoLogged("Co1", () => CoLogged("Co2", CoOneFrame)), framesBefore: 1, withDummies: true);

    /// <summary>
    /// The frame is waited in Co1, and its dummies start after it, just before Co2.
    /// </summary>
    IEnumerator<float> CoWaitFor_OneFrameWaitFor_WaitFor_OneFrame() => CoLogged(nameof(CoWaitFor_OneFrameWaitFor_WaitFor_OneFrame),
        () => CoLogged("Co1", () => CoLogged("Co2", CoOneFrame), framesBefore: 1, withDummies: true, logsWait: true));

    /// <summary>
    /// Co1 runs three times and each time runs Co2 three times, with three frames each: 27 frames.
    /// </summary>
    IEnumerator<float> CoWaitFor3_WaitFor3_OneFrame3() => CoLogged(nameof(CoWaitFor3_WaitFor3_OneFrame3),
        () => CoLogged("Co1", () => CoLogged("Co2", inner: null, framesBefore: 3), times: 3), times: 3);

    IEnumerator<float> CoOneFrame() => CoLogged(nameof(CoOneFrame), inner: null, framesBefore: 1);

    /// <summary>Logs its first and last frame. In between, it waits and runs the inner routine.</summary>
    /// <param name="logsWait">whether to also log the frame in which the wait is over</param>
    IEnumerator<float> CoLogged(
        string name, Func<IEnumerator<float>>? inner, int framesBefore = 0, bool withDummies = false, int times = 1, bool logsWait = false)
    {
        Log.Info($"{name} start tick {tick}");
        for (int i = 0; i < framesBefore; i++)
            yield return Timing.WaitForFrame;

        if (logsWait)
            Log.Info($"{name} waited frame, tick {tick}");

        // Started between the wait and the inner routine, and not waited for.
        int dummyCount = withDummies ? 3 : 0;
        for (int i = 0; i < dummyCount; i++)
            this.RunRoutineOnSceneObject(CoDummy(i));

        if (inner != null)
        {
            // The inner routine is passed as a function because an enumerator runs only once; each
            // round needs a new one.
            for (int i = 0; i < times; i++)
                yield return Timing.WaitFor(inner());
        }

        Log.Info($"{name} done tick {tick}");
    }

    /// <summary>An unrelated routine, which mustn't change the order of the others.</summary>
    IEnumerator<float> CoDummy(int number)
    {
        Log.Info($"CoDummy{number} tick {tick}");
        for (int i = 0; i < DummyFrames; i++)
            yield return Timing.WaitForFrame;

        Log.Info($"CoDummy{number} done tick {tick}");
    }
}
