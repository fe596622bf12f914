using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Hears while the window opens that the graphics driver can't draw in it. The window library goes on all the same, into a fault that
/// nobody can catch, so the program has to end within the call that says so.
/// </summary>
static unsafe class DriverFault
{
    /// <summary>With one of these begins what a driver has to say, on Windows, Linux and Macs.</summary>
    static readonly string[] speakers = ["WGL: ", "GLX: ", "EGL: ", "NSGL: ", "Failed to initialize"];

    static Action tell = delegate { };

    /// <param name="onFault">tells the player, before the program ends</param>
    public static void Watch(Action open, Action onFault)
    {
        tell = onFault;
        Raylib.SetTraceLogCallback(&Hear);
        open();
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* values)
    {
        string line = Logging.GetLogMessage((nint)text, (nint)values);
        Console.Error.WriteLine(line);
        if (!speakers.Any(line.Contains))
            return;
        Log.Guard(tell);
        Environment.Exit(1);
    }
}
