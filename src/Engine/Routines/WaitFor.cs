namespace Skelmoor.Skedra;

/// <summary>Named waits, for readability.</summary>
public static class WaitFor
{
    /// <summary>Waits until the next step, for a routine in <see cref="Segment.FixedStep"/>.</summary>
    public static float FixedStep => Timing.WaitForFrame;

    public static float Second => Timing.WaitForSeconds(1);

    /// <summary>A routine that never ends.</summary>
    public static IEnumerator<float> Ever()
    {
        while (true)
            yield return Timing.WaitForFrame;
    }
}
