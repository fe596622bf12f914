using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Checks whether there is a screen. Trying to open a window without one would end the program.</summary>
static partial class Display
{
    /// <summary>Kept open, because a virtual screen restarts when its last client disconnects, and refuses windows meanwhile.</summary>
    static nint connection;

    public static bool Exists => !OperatingSystem.IsLinux() || CanReachScreen();

    static bool CanReachScreen()
    {
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            return false;

        try
        {
            if (connection == 0)
                connection = Open(name: null);

            return connection != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);
}
