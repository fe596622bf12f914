namespace Skelmoor.Skedra;

/// <summary>Waits by name, for routines that read better so.</summary>
public static class WaitFor
{
    /// <summary>For a routine in <see cref="Segment.FixedStep"/>: its next step.</summary>
    public static float FixedStep => Timing.WaitForFrame;

    public static float Second => Timing.WaitForSeconds(1);

    /// <summary>A routine that never ends.</summary>
    public static IEnumerator<float> Ever()
    {
        while (true)
            yield return Timing.WaitForFrame;
    }
}
