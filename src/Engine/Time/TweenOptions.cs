namespace Skelmoor.Engine;

/// <summary>Fluent settings for a new tween: <c>door.TweenX(5, 0.3f).WithEase(Ease.Linear).WithDelay(1).OnKill(Close)</c>.</summary>
public static class TweenOptions
{
    public static T On<T>(this T tween, TweenClock clock) where T : Tween => tween.With(it => it.SetClock(clock));

    public static T WithDelay<T>(this T tween, float seconds) where T : Tween => tween.With(it => it.Delay = seconds);

    /// <summary>Plays the tween this many times, each time from the start.</summary>
    public static T WithLoops<T>(this T tween, int loops = Tween.Endless) where T : Tween => tween.With(it => it.LoopCount = loops);

    /// <summary>Plays the tween this many times, every second time in reverse.</summary>
    public static T WithYoyo<T>(this T tween, int loops = Tween.Endless) where T : Tween => tween.With(it =>
    {
        it.LoopCount = loops;
        it.IsYoyo = true;
    });

    public static T WithTimeScale<T>(this T tween, float timeScale) where T : Tween => tween.With(it => it.TimeScale = timeScale);

    /// <summary>Keeps the tween paused until <see cref="Tween.Play"/> is called.</summary>
    public static T StartPaused<T>(this T tween) where T : Tween => tween.With(it => it.Pause());

    /// <summary>Keeps the tween alive after its end, so that it can be restarted.</summary>
    public static T KeepAlive<T>(this T tween) where T : Tween => tween.With(it => it.KeepsAlive = true);

    /// <summary>Kills the tween when this object is destroyed.</summary>
    public static T LinkedTo<T>(this T tween, SceneObject owner) where T : Tween => tween.With(it => it.LinkedObject = owner);

    public static T OnStart<T>(this T tween, Action action) where T : Tween => tween.With(it => it.Started += action);

    public static T OnUpdate<T>(this T tween, Action action) where T : Tween => tween.With(it => it.Updated += action);

    /// <summary>Calls this at the end of the last loop, but not if the tween is killed first.</summary>
    public static T OnComplete<T>(this T tween, Action action) where T : Tween => tween.With(it => it.Completed += action);

    /// <summary>Calls this when the tween is killed, at its end or earlier. There can only be one such callback.</summary>
    public static T OnKill<T>(this T tween, Action action) where T : Tween => tween.With(it => it.SetOnKill(action));

    static T With<T>(this T tween, Action<T> change)
    {
        change(tween);
        return tween;
    }
}
