using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Finds out whether a window can open at all, because the attempt would end the program.</summary>
static partial class Display
{
    /// <summary>
    /// Stays open: a virtual screen that its only visitor leaves starts anew, and turns away the window that comes meanwhile.
    /// </summary>
    static nint connection;

    public static bool Exists => !OperatingSystem.IsLinux() || CanReachScreen();

    static bool CanReachScreen()
    {
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            return false;
        try
        {
            if (connection == 0)
                connection = Open(null);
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
