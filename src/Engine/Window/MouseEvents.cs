using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>One press, release or step of the wheel, as the screen reported it.</summary>
/// <param name="At">pixels from the window's upper left corner</param>
readonly record struct MouseEvent(MouseEvent.Of Kind, Vector2 At)
{
    public enum Of { Press, Release, WheelUp, WheelDown }
}

/// <summary>
/// Listens to each event of the mouse, and to the news that the player logs out. The window library only knows how a button stands when it
/// is polled, and would miss a quick tap on a touchpad, or a click while a frame is being drawn.
/// </summary>
static unsafe partial class MouseEvents
{
    // The protocol's numbers for events and buttons.
    const int ButtonPress = 4;
    const int ButtonRelease = 5;
    const int LeftButton = 1;
    const int WheelAway = 4;
    const int WheelNear = 5;

    static readonly List<MouseEvent> events = [];
    static delegate* unmanaged[Cdecl]<nint, nint, byte*, int> readPress;
    static delegate* unmanaged[Cdecl]<nint, nint, byte*, int> readRelease;

    /// <summary>Whether presses and releases are heard. Where they aren't, the window library must say how the buttons stand.</summary>
    public static bool AreHeard { get; private set; }

    public static bool IsWheelHeard { get; private set; }

    /// <summary>Begins to listen; to be called after the window opened.</summary>
    public static void Listen()
    {
        if (OperatingSystem.IsWindows())
            ListenToMessages();
        else if (OperatingSystem.IsLinux())
            ListenToScreen();
    }

    static void ListenToScreen()
    {
        nint screen = CurrentScreen();
        if (screen == 0)
            return;
        readPress = SetReader(screen, ButtonPress, &Read);
        readRelease = SetReader(screen, ButtonRelease, &Read);
        AreHeard = true;
        IsWheelHeard = true;
        SetLossHandler(&Leave);
    }

    /// <summary>Adds what happened since the last call to the list, in its order.</summary>
    public static void TakeInto(List<MouseEvent> list)
    {
        lock (events)
        {
            list.AddRange(events);
            events.Clear();
        }
    }

    /// <summary>
    /// Notes an event while the window library reads it, then lets the usual reader go on. It may run on the graphics driver's thread, so
    /// it must not call the screen.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Read(nint screen, nint into, byte* sent)
    {
        // The highest bit marks events that another program made.
        bool isPress = (sent[0] & 127) == ButtonPress;
        byte button = sent[1];
        var at = new Vector2(*(short*)(sent + 24), *(short*)(sent + 26));
        MouseEvent.Of? kind = (button, isPress) switch
        {
            (LeftButton, true) => MouseEvent.Of.Press,
            (LeftButton, false) => MouseEvent.Of.Release,
            (WheelAway, true) => MouseEvent.Of.WheelUp,
            (WheelNear, true) => MouseEvent.Of.WheelDown,
            _ => null,
        };
        if (kind is { } known)
        {
            lock (events)
                events.Add(new MouseEvent(known, at));
        }
        var usualReader = isPress ? readPress : readRelease;
        return usualReader(screen, into, sent);
    }

    /// <summary>Called when the connection to the screen is lost, as at a logout. The program ends when this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Leave(nint screen)
    {
        Window.EndNow();
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetLossHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentScreen();

    /// <summary>Sets the function that turns each event of one kind, as it was sent, into what a program reads.</summary>
    /// <returns>the function that did so before</returns>
    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, byte*, int> SetReader(
        nint screen, int kind, delegate* unmanaged[Cdecl]<nint, nint, byte*, int> reader);
}
