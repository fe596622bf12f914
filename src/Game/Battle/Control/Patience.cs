using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// How long a battle that is decided waits for what is only there to be seen. Whatever keeps that from ending, the player gets his result.
/// </summary>
public static class Patience
{
    /// <summary>Begins the warning, for trials that look for it.</summary>
    public const string GivenUp = "Given up waiting for ";

    /// <summary>Seconds of the battle: twice what the longest show of a usual battle takes.</summary>
    const double Usual = 20;

    /// <param name="what">for the log</param>
    public static IEnumerator<float> CoAwait(string what, Func<bool> isOver, double seconds = Usual)
    {
        for (double end = Clock.Fixed + seconds; !isOver(); )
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
