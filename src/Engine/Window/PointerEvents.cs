using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>What the buttons and the wheel of the mouse did, one by one, as the screen reported it.</summary>
/// <param name="At">pixels from the window's upper left corner</param>
readonly record struct PointerEvent(PointerEvent.Of Kind, Vector2 At)
{
    public enum Of { Press, Release, WheelUp, WheelDown }
}

/// <summary>
/// Listens to the events of the mouse themselves. The window remembers only how a button stands when it is polled: a tap on a
/// touchpad, down and up at once, would leave no trace, nor would a click while a frame is being drawn. The same way comes the news that
/// the player logs out.
/// </summary>
static unsafe partial class PointerEvents
{
    // The protocol's numbers for events and buttons.
    const int ButtonPress = 4;
    const int ButtonRelease = 5;
    const int LeftButton = 1;
    const int WheelAway = 4;
    const int WheelNear = 5;

    static readonly List<PointerEvent> events = [];
    static delegate* unmanaged[Cdecl]<nint, nint, byte*, int> readPress;
    static delegate* unmanaged[Cdecl]<nint, nint, byte*, int> readRelease;

    /// <summary>Where this is false, how the buttons stand must do.</summary>
    public static bool AreHeard { get; private set; }

    public static bool IsWheelHeard { get; private set; }

    /// <summary>Begins to listen to the pointer; to be called after the window opened.</summary>
    public static void Listen()
    {
        if (OperatingSystem.IsWindows())
            ListenToMessages();
        if (!OperatingSystem.IsLinux() || CurrentScreen() is not (not 0 and var screen))
            return;
        readPress = OnReading(screen, ButtonPress, &Read);
        readRelease = OnReading(screen, ButtonRelease, &Read);
        AreHeard = IsWheelHeard = true;
        OnLoss(&Leave);
    }

    /// <summary>Hands over what happened since the last call, in its order.</summary>
    public static void TakeInto(List<PointerEvent> list)
    {
        lock (events)
        {
            list.AddRange(events);
            events.Clear();
        }
    }

    /// <summary>Runs while the window reads an event, perhaps on the graphics driver's thread; it must not call the screen.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Read(nint screen, nint into, byte* sent)
    {
        // The highest bit marks events that another program made.
        bool isPress = (sent[0] & 127) == ButtonPress;
        var at = new Vector2(*(short*)(sent + 24), *(short*)(sent + 26));
        PointerEvent.Of? kind = (sent[1], isPress) switch
        {
            (LeftButton, true) => PointerEvent.Of.Press,
            (LeftButton, false) => PointerEvent.Of.Release,
            (WheelAway, true) => PointerEvent.Of.WheelUp,
            (WheelNear, true) => PointerEvent.Of.WheelDown,
            _ => null,
        };
        if (kind is { } known)
        {
            lock (events)
                events.Add(new PointerEvent(known, at));
        }
        return (isPress ? readPress : readRelease)(screen, into, sent);
    }

    /// <summary>The screen is gone, and with the end of this the program.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Leave(nint screen)
    {
        Window.EndNow();
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint OnLoss(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentScreen();

    /// <summary>Sets what turns an event of that number from its sent form into the one that the window reads.</summary>
    /// <returns>what did so before</returns>
    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, byte*, int> OnReading(
        nint screen, int number, delegate* unmanaged[Cdecl]<nint, nint, byte*, int> reader);
}
