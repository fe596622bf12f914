namespace Skelmoor.Engine;

/// <summary>How a tween runs, told right after its making: <c>door.TweenX(5, 0.3f).Eased(Ease.Linear).After(1).OnKill(Close)</c>.</summary>
public static class TweenOptions
{
    public static T On<T>(this T tween, TweenClock clock) where T : Tween => tween.With(it => it.SetClock(clock));

    public static T After<T>(this T tween, float seconds) where T : Tween => tween.With(it => it.Delay = seconds);

    /// <summary>Runs so many rounds, each from the start.</summary>
    public static T Repeat<T>(this T tween, int rounds = Tween.Endless) where T : Tween => tween.With(it => it.Rounds = rounds);

    /// <summary>Runs so many rounds, every second one backwards.</summary>
    public static T BackAndForth<T>(this T tween, int rounds = Tween.Endless) where T : Tween => tween.With(it =>
    {
        it.Rounds = rounds;
        it.TurnsBack = true;
    });

    public static T AtSpeed<T>(this T tween, float timeScale) where T : Tween => tween.With(it => it.TimeScale = timeScale);

    /// <summary>Waits for <see cref="Tween.Play"/>.</summary>
    public static T StartPaused<T>(this T tween) where T : Tween => tween.With(it => it.Pause());

    /// <summary>Lives on at its end, to be restarted.</summary>
    public static T Keep<T>(this T tween) where T : Tween => tween.With(it => it.Kept = true);

    /// <summary>Is killed when the object is destroyed.</summary>
    public static T TiedTo<T>(this T tween, SceneObject owner) where T : Tween => tween.With(it => it.Tie = owner);

    public static T OnStart<T>(this T tween, Action action) where T : Tween => tween.With(it => it.Started += action);

    public static T OnUpdate<T>(this T tween, Action action) where T : Tween => tween.With(it => it.Updated += action);

    /// <summary>Calls that at the end of the last round.</summary>
    public static T OnComplete<T>(this T tween, Action action) where T : Tween => tween.With(it => it.Completed += action);

    /// <summary>When the tween is over, whether it reached its end or not. There can be one only.</summary>
    public static T OnKill<T>(this T tween, Action action) where T : Tween => tween.With(it => it.SetOnKill(action));

    static T With<T>(this T tween, Action<T> change)
    {
        change(tween);
        return tween;
    }
}
