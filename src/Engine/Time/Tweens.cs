namespace Skelmoor.Engine;

/// <summary>The clock on which a tween runs.</summary>
public enum TweenClock { Frame, Fixed, Unscaled }

/// <summary>All tweens that run.</summary>
static class Tweens
{
    public static void Step(TweenClock clock) { }

    public static void Reset() { }
}
