using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>A press, release or turn of the wheel, as reported by the system.</summary>
/// <param name="Position">from the window's upper left corner, in units of the window library; not for the wheel</param>
/// <param name="WheelSteps">positive is away from the player; a touchpad also reports parts of a step</param>
readonly record struct MouseEvent(MouseEvent.EventType Kind, Vector2 Position = default, float WheelSteps = 0)
{
    public enum EventType { Press, Release, Wheel }
}

/// <summary>
/// Receives each mouse event and the player's logout. The window library only polls the state of the buttons, so it would miss a quick tap
/// on a touchpad or a click while a frame is being drawn.
/// </summary>
static unsafe partial class MouseEvents
{
    // Event and button numbers of the X11 protocol.
    const int ButtonPress = 4;
    const int ButtonRelease = 5;
    const int LeftButton = 1;
    const int WheelUpButton = 4;
    const int WheelDownButton = 5;

    static readonly List<MouseEvent> events = [];
    static delegate* unmanaged[Cdecl]<nint, nint, byte*, int> readPress;
    static delegate* unmanaged[Cdecl]<nint, nint, byte*, int> readRelease;

    /// <summary>Whether events are received. Otherwise the window library's polled state is used.</summary>
    public static bool IsListening { get; private set; }

    /// <summary>Whether the wheel's events are received, too.</summary>
    public static bool IncludeWheel => IsListening && !OperatingSystem.IsMacOS();

    /// <summary>Starts receiving events. Call this after opening the window.</summary>
    public static void Listen()
    {
        if (OperatingSystem.IsWindows())
            ListenToMessages();
        else if (OperatingSystem.IsLinux())
            ListenToDisplay();
        else if (OperatingSystem.IsMacOS())
            ListenToView();
    }

    static void ListenToDisplay()
    {
        nint display = GetCurrentDisplay();
        if (display == 0)
            return;

        readPress = SetEventReader(display, ButtonPress, &Read);
        readRelease = SetEventReader(display, ButtonRelease, &Read);
        IsListening = true;
        SetConnectionLostHandler(&OnConnectionLost);
        SetErrorHandler(&OnError);
    }

    /// <summary>Moves all events since the last call to the list, in order.</summary>
    public static void DrainTo(List<MouseEvent> list)
    {
        lock (events)
        {
            list.AddRange(events);
            events.Clear();
        }
    }

    /// <summary>
    /// Records an event while the window library reads it, then calls the original reader. This may run on the graphics driver's thread,
    /// so it must not call the display server.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Read(nint display, nint into, byte* eventBytes)
    {
        // The event as sent: its kind in byte 0, the button in byte 1, and the position in the window from byte 24. The kind's highest bit
        // marks events sent by other programs.
        bool isPress = (eventBytes[0] & 127) == ButtonPress;
        byte button = eventBytes[1];
        var position = new Vector2(*(short*)(eventBytes + 24), *(short*)(eventBytes + 26));
        MouseEvent? mouseEvent = (button, isPress) switch
        {
            (LeftButton, true) => new(MouseEvent.EventType.Press, position),
            (LeftButton, false) => new(MouseEvent.EventType.Release, position),
            (WheelUpButton, true) => new(MouseEvent.EventType.Wheel, WheelSteps: 1),
            (WheelDownButton, true) => new(MouseEvent.EventType.Wheel, WheelSteps: -1),
            _ => null,
        };

        if (mouseEvent is { } known)
        {
            lock (events)
                events.Add(known);
        }

        var defaultReader = isPress ? readPress : readRelease;
        return defaultReader(display, into, eventBytes);
    }

    /// <summary>
    /// Called when the connection to the display server is lost, such as at a logout. The program ends when this returns.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnConnectionLost(nint display)
    {
        Window.ExitNow();
        return 0;
    }

    /// <summary>
    /// Called when the display server refuses a request. By default, the program would end without saving. Some graphics drivers also
    /// report this if the connection is lost, just before <see cref="OnConnectionLost"/> is called.
    /// </summary>
    /// <param name="error">the event as received, with the error's number in byte 32 and the kind of request in bytes 33 and 34</param>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnError(nint display, byte* error)
    {
        Log.Warning($"The display server refused request {error[33]}.{error[34]}: error {error[32]}.");
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, byte*, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetConnectionLostHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint GetCurrentDisplay();

    /// <summary>Sets the function that converts one kind of event from the wire format.</summary>
    /// <returns>the previous function</returns>
    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, byte*, int> SetEventReader(
        nint display, int kind, delegate* unmanaged[Cdecl]<nint, nint, byte*, int> reader);
}
