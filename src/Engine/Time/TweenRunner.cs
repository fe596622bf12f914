namespace Skelmoor.Engine;

/// <summary>
/// The clock that a tween follows: scaled time, updated every frame; fixed time, for everything that affects a fight; or unscaled time,
/// which continues during a pause.
/// </summary>
public enum TweenClock { Frame, Fixed, Unscaled }

/// <summary>Updates all running tweens, in the order in which they started.</summary>
static class TweenRunner
{
    static readonly List<Tween> runningTweens = [];

    public static double Now(this TweenClock clock) => clock switch
    {
        TweenClock.Fixed => Clock.Fixed,
        TweenClock.Unscaled => Clock.Unscaled,
        _ => Clock.Scaled,
    };

    public static void Add(Tween tween)
    {
        if (tween.Listed)
            return;

        tween.Listed = true;
        runningTweens.Add(tween);
    }

    public static void Step(TweenClock clock)
    {
        double now = clock.Now();
        int kept = 0;
        // Tweens started meanwhile are added behind these, and wait for the next step.
        int count = runningTweens.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = runningTweens[i];
            if (tween.RunsOn == clock && tween.IsRunning)
                Step(tween, now);

            tween.Listed = tween.IsRunning;
            if (tween.Listed)
                runningTweens[kept++] = tween;
        }

        runningTweens.RemoveRange(kept, count - kept);
    }

    static void Step(Tween tween, double now)
    {
        try
        {
            tween.Step(now);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            tween.Kill();
        }
    }

    public static void Reset() => runningTweens.Clear();
}
