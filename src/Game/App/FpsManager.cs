using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Sets the window's frame rate. Code that needs a different rate requests it under its own name; the latest active request wins.
/// </summary>
public sealed class FpsManager
{
    enum BackgroundState { InBackground, GoingToForeground, InForeground }

    readonly record struct FpsRequest(string Sender, int Fps)
    {
        public override string ToString() => $"{Sender}@{Fps}";
    }

    const int BaseFps = 60;
    const int BackgroundFps = 5;

    readonly List<FpsRequest> requests = [];
    Game game = null!;
    RoutineHandle? normalFpsRoutine;
    BackgroundState backgroundState = BackgroundState.InForeground;

    public static FpsManager Instance { get; } = new();

    /// <summary>
    /// The rate for smooth animations. It is usually the normal rate, but requesting it overrides earlier requests for a lower rate.
    /// </summary>
    public int HighFPS { get; private set; } = 60;

    public void Init(Game root)
    {
        game = root;
        game.ApplicationPaused += GoToBackground;
        game.ApplicationResumed += ReturnToForeground;
        // Never removed, so it applies whenever there is no other request.
        PushFps(nameof(FpsManager), BaseFps);
    }

    /// <summary>Requests a frame rate. Does nothing if this sender already has a request, which must be removed first.</summary>
    public void PushFps(string sender, int fps)
    {
        if (requests.Exists(request => request.Sender == sender))
            return;

        requests.Add(new FpsRequest(sender, fps));
        UpdateFps();
    }

    /// <summary>Requests the high frame rate until <see cref="PopFps"/>.</summary>
    public void PushHighFps(string sender) => PushFps(sender, HighFPS);

    /// <summary>Removes this sender's request, if there is one. Others may have been added since.</summary>
    public void PopFps(string sender)
    {
        requests.RemoveAll(request => request.Sender == sender);
        UpdateFps();
    }

    /// <summary>Sets the high frame rate for later requests. Existing ones keep theirs.</summary>
    public void DebugOverrideHighFPS(int fps) => HighFPS = fps;

    public string RequestsToString() => string.Join(" ", requests);

    void UpdateFps()
    {
        if (backgroundState != BackgroundState.InForeground)
            Window.FrameRate = BackgroundFps;
        else if (requests.Count > 0)
            Window.FrameRate = requests[^1].Fps;
    }

    void GoToBackground()
    {
        Timing.KillAndNull(ref normalFpsRoutine);
        backgroundState = BackgroundState.InBackground;
        UpdateFps();
    }

    void ReturnToForeground() => normalFpsRoutine = game.RunRoutineOnSceneObject(CoSetNormalFps(), Segment.Realtime);

    // Waits a frame, so that a window that is only focused for a moment keeps the low rate.
    IEnumerator<float> CoSetNormalFps()
    {
        backgroundState = BackgroundState.GoingToForeground;
        yield return Timing.WaitForFrame;
        backgroundState = BackgroundState.InForeground;
        UpdateFps();
        normalFpsRoutine = null;
    }
}
