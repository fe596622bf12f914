namespace Skelmoor.Engine;

public static class TweenUtils
{
    /// <summary>Sets the variable to null, then kills the tween that it held.</summary>
    public static void KillAndNull<T>(ref T? tween, bool complete = false) where T : Tween
    {
        var killed = tween;
        tween = null;
        killed?.Kill(complete);
    }
}
