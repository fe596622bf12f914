namespace Skelmoor.Engine;

/// <summary>Finds out which shapes on the road meet.</summary>
static class TriggerField
{
    public static void Step() { }

    public static void Reset() { }
}
