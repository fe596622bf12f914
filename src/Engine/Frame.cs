using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>
/// One frame of the game, in the order that everything relies on. The window runs it sixty times a second;
/// tests and battles without a window run it as fast as the machine can.
/// </summary>
public static class Frame
{
    /// <param name="realSeconds">what the clock on the wall moved on since the last frame</param>
    /// <param name="draw">draws the picture; none without a window</param>
    public static void Run(double realSeconds, Action? draw = null)
    {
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
