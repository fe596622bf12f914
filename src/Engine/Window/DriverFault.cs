using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Finds out while the window opens whether the graphics driver can draw in it. If not, the window library logs that and goes on into a
/// crash that nobody can catch, so the program ends while the line is being logged.
/// </summary>
static unsafe class DriverFault
{
    /// <summary>Parts of the lines that tell of such a fault, on Windows, Linux and Macs.</summary>
    static readonly string[] signs = ["WGL: ", "GLX: ", "EGL: ", "NSGL: ", "Failed to initialize"];

    static Action tellPlayer = delegate { };

    /// <summary>Opens the window with the first call. If the driver can't draw in it, the program ends.</summary>
    /// <param name="onFault">tells the player, before the program ends</param>
    public static void Watch(Action open, Action onFault)
    {
        tellPlayer = onFault;
        Raylib.SetTraceLogCallback(&Hear);
        open();
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* values)
    {
        string line = Logging.GetLogMessage((nint)text, (nint)values);
        Console.Error.WriteLine(line);
        if (!signs.Any(line.Contains))
            return;
        Log.Guard(tellPlayer);
        Environment.Exit(1);
    }
}
