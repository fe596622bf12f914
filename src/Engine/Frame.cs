using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>
/// Runs one frame of the game in a fixed order that other code relies on. The window usually runs it sixty times per second; tests and
/// battles without a window run it as fast as possible.
/// </summary>
public static class Frame
{
    /// <summary>Speed factor for everything, such as a scene that the player skips. The number of drawn frames stays the same.</summary>
    public static int Speed { get; set; } = 1;

    /// <summary>Runs one frame. At a higher <see cref="Speed"/>, the additional time passes first, in frames that aren't drawn.</summary>
    /// <param name="realSeconds">seconds since the last frame</param>
    /// <param name="draw">draws the frame; null without a window</param>
    public static void Run(double realSeconds, Action? draw = null)
    {
        Clock.AdvancePlayerTime(realSeconds);

        double normalSeconds = Math.Min(realSeconds, Clock.MaxFrameSeconds);
        double additionalSeconds = normalSeconds * (Speed - 1);
        // The speed may be reset during these frames.
        while (Speed > 1 && additionalSeconds > 0)
        {
            RunOnce(Math.Min(additionalSeconds, Clock.MaxFrameSeconds), draw: null);
            additionalSeconds -= Clock.MaxFrameSeconds;
        }

        RunOnce(realSeconds, draw);
    }

    static void RunOnce(double realSeconds, Action? draw)
    {
        // Does nothing unless Worker.IsSynchronous was set.
        Worker.RunPending();
        Clock.BeginFrame(realSeconds);
        EventSystem.Process();

        while (Clock.TryFixedStep())
            FixedStep();

        // Again, for components that the last step created, and for frames without a step.
        Scene.StartQueued();
        Hooks.Frames.Run();
        Timing.StepFrame();
        TweenRunner.Step(TweenClock.Frame);
        TweenRunner.Step(TweenClock.Unscaled);
        Animator.StepAll(UpdateMode.Frame);
        Animator.StepAll(UpdateMode.Unscaled);
        Hooks.LateFrames.Run();
        Timing.StepLate();

        LayoutPass.Run();
        Mixer.Step(realSeconds);
        draw?.Invoke();

        Scene.EndFrame();
        Input.EndFrame();
    }

    static void FixedStep()
    {
        Scene.StartQueued();
        Hooks.FixedSteps.Run();
        Timing.StepFixed();
        Animator.StepAll(UpdateMode.FixedStep);
        TweenRunner.Step(TweenClock.Fixed);
        TriggerSystem.Step();
        Scene.EndStep();
    }

    /// <summary>Resets the engine to its state at startup, for tests and tools that run several games in one process.</summary>
    public static void Reset()
    {
        Speed = 1;
        Worker.Reset();
        GameRandom.Reset();
        Scene.Clear();
        EventSystem.Reset();
        Timing.Reset();
        TweenRunner.Reset();
        TriggerSystem.Reset();
        Mixer.Reset();
        Clock.Reset();
        Input.Reset();
        Screen.Reset();
        Window.Reset();
    }
}
