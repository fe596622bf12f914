using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>
/// Runs one frame of the game in a fixed order that other code relies on. The window usually runs it sixty times per second; tests and
/// battles without a window run it as fast as possible.
/// </summary>
public static class Frame
{
    /// <summary>Speed factor for everything, for tests and tools. The number of drawn frames stays the same.</summary>
    public static int Speed { get; set; } = 1;

    /// <summary>Runs one frame. At a higher <see cref="Speed"/>, the additional time passes first, in frames that aren't drawn.</summary>
    /// <param name="realSeconds">seconds since the last frame</param>
    /// <param name="draw">draws the frame; null without a window</param>
    public static void Run(double realSeconds, Action? draw = null)
    {
        double usualSeconds = Math.Min(realSeconds, Clock.LongestFrame);
        Clock.PassForHand(usualSeconds);
        double additional = usualSeconds * (Speed - 1);
        // The speed may be reset during these frames.
        while (Speed > 1 && additional > 0)
        {
            Pass(Math.Min(additional, Clock.LongestFrame), draw: null);
            additional -= Clock.LongestFrame;
        }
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

    /// <summary>Resets the engine to its state at startup, for tests, which share one process.</summary>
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
