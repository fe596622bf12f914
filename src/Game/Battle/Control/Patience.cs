using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Lets a decided battle wait for what is only shown, but not for ever: the player must get his result.</summary>
public static class Patience
{
    /// <summary>The first words of the warning, by which trials find it.</summary>
    public const string GivenUp = "Given up waiting for ";

    /// <summary>Twice what the longest show of a usual battle takes.</summary>
    const double UsualSeconds = 20;

    /// <summary>Waits until this is over, or gives up after this time, with a warning in the log.</summary>
    /// <param name="what">for the log</param>
    public static IEnumerator<float> CoAwait(string what, Func<bool> isOver, double seconds = UsualSeconds)
    {
        double end = Clock.Fixed + seconds;
        while (!isOver())
        {
            if (Clock.Fixed >= end)
            {
                Log.Warning(GivenUp + what);
                yield break;
            }
            yield return Timing.WaitForFrame;
        }
    }
}
