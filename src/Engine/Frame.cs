using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>
/// One frame of the game, in the order that everything relies on. The window usually runs it sixty times a second;
/// tests and battles without a window run it as fast as the machine can.
/// </summary>
public static class Frame
{
    /// <summary>How many times as fast everything goes, for tests and tools. Pictures are drawn no more often.</summary>
    public static int Speed { get; set; } = 1;

    /// <summary>Plays one frame. At a higher <see cref="Speed"/> the additional time passes first, in frames without a picture.</summary>
    /// <param name="realSeconds">time since the last frame</param>
    /// <param name="draw">draws the picture; null without a window</param>
    public static void Run(double realSeconds, Action? draw = null)
    {
        double usualSeconds = Math.Min(realSeconds, Clock.LongestFrame);
        Clock.PassForHand(usualSeconds);
        double additional = usualSeconds * (Speed - 1);
        // Something that happens in these frames may reset the speed.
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

    /// <summary>Puts the engine back to how it is at the start of the program, for tests, which share one process.</summary>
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
