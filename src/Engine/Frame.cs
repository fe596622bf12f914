using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>
/// One frame of the game, in the order that everything relies on. The window runs it sixty times a second;
/// tests and battles without a window run it as fast as the machine can.
/// </summary>
public static class Frame
{
    /// <summary>How many times as fast everything goes, for tests and tools. Pictures come as often as ever.</summary>
    public static int Speed { get; set; } = 1;

    /// <param name="realSeconds">what the clock on the wall moved on since the last frame</param>
    /// <param name="draw">draws the picture; none without a window</param>
    public static void Run(double realSeconds, Action? draw = null)
    {
        double piece = Math.Min(realSeconds, Clock.LongestFrame);
        Clock.PassForHand(piece);
        for (double ahead = piece * (Speed - 1); Speed > 1 && ahead > 0; ahead -= Clock.LongestFrame)
            Pass(Math.Min(ahead, Clock.LongestFrame), draw: null);
        Pass(realSeconds, draw);
    }

    static void Pass(double realSeconds, Action? draw)
    {
        Worker.CatchUp();
        Clock.BeginFrame(realSeconds);
        EventSystem.Process();
        while (Clock.TakeFixedStep())
            FixedStep();
        Scene.StartNew();
        Hooks.Frames.Run();
        Timing.StepFrame();
        Tweens.Step(TweenClock.Frame);
        Tweens.Step(TweenClock.Unscaled);
        Animator.StepAll(Updating.Frame);
        Animator.StepAll(Updating.Unscaled);
        Hooks.Lates.Run();
        Timing.StepLate();
        LayoutPass.Run();
        Mixer.Step(realSeconds);
        draw?.Invoke();
        Scene.EndFrame();
        Input.EndFrame();
    }

    static void FixedStep()
    {
        Scene.StartNew();
        Hooks.FixedSteps.Run();
        Timing.StepFixed();
        Animator.StepAll(Updating.FixedStep);
        Tweens.Step(TweenClock.Fixed);
        TriggerField.Step();
        Scene.EndStep();
    }

    /// <summary>Everything as at the start of the program: for tests, which share one process.</summary>
    public static void Reset()
    {
        Speed = 1;
        Worker.Reset();
        Luck.Reset();
        Scene.Clear();
        EventSystem.Reset();
        Timing.Reset();
        Tweens.Reset();
        TriggerField.Reset();
        Mixer.Reset();
        Clock.Reset();
        Input.Reset();
        Screen.Reset();
        Window.Reset();
    }
}
