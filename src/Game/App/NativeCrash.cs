namespace Skelmoor;

/// <summary>Ends the process as a fault in native code would: nobody can catch it, and nothing is saved.</summary>
public static class NativeCrash
{
    public static void Crash()
    {
        Log.Line("NativeCrash.Crash");
        Environment.FailFast("NativeCrash.Crash");
    }
}
