using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Lets a decided battle wait for animations, but not forever, because the player must get his result.</summary>
public static class TimedWait
{
    /// <summary>The first words of the warning, which automatic test battles search for.</summary>
    public const string TimeoutPrefix = "Given up waiting for ";

    /// <summary>Twice the length of the longest animation in a normal battle.</summary>
    const double DefaultSeconds = 20;

    /// <summary>Waits until the condition is true. Gives up after this time, with a warning in the log.</summary>
    /// <param name="what">for the log</param>
    public static IEnumerator<float> CoAwait(string what, Func<bool> condition, double seconds = DefaultSeconds)
    {
        double end = Clock.Fixed + seconds;
        while (!condition())
        {
            if (Clock.HasReached(end))
            {
                Log.Warning(TimeoutPrefix + what);
                yield break;
            }

            yield return Timing.WaitForFrame;
        }
    }
}
