namespace Skelmoor.Skedra;

/// <summary>Runs resumable routines.</summary>
public sealed class Timing
{
    internal static void StepFixed() { }

    internal static void StepFrame() { }

    internal static void StepLate() { }

    internal static void Reset() { }
}
