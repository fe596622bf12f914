namespace Skelmoor;

/// <summary>Ends the process like a crash in native code: nothing can catch it, and nothing is saved.</summary>
public static class NativeCrash
{
    public static void Crash()
    {
        Log.Info("NativeCrash.Crash");
        Environment.FailFast("NativeCrash.Crash");
    }
}
