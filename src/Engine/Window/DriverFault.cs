using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Detects while the window opens that the graphics driver can't draw in it. The window library only logs this and then crashes without an
/// exception, so the program exits from within the log callback.
/// </summary>
static unsafe class DriverFault
{
    /// <summary>Log fragments that indicate such a fault, on Windows, Linux and macOS.</summary>
    static readonly string[] faultMarkers = ["WGL: ", "GLX: ", "EGL: ", "NSGL: ", "Failed to initialize"];

    static Action notifyPlayer = delegate { };

    /// <summary>Calls open, which opens the window. Exits the program if the driver can't draw in it.</summary>
    /// <param name="onFault">informs the player before the program exits</param>
    public static void Watch(Action open, Action onFault)
    {
        notifyPlayer = onFault;
        Raylib.SetTraceLogCallback(&OnLog);
        open();
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnLog(int level, sbyte* text, sbyte* values)
    {
        string line = Logging.GetLogMessage((nint)text, (nint)values);
        Console.Error.WriteLine(line);

        if (!faultMarkers.Any(line.Contains))
            return;

        Log.SafeInvoke(notifyPlayer);
        Environment.Exit(1);
    }
}
