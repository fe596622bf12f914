using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Requests to the display server on Linux that the window library doesn't offer.</summary>
static unsafe partial class Display
{
    // Numbers of the X11 protocol: a kind of event, its receivers, and the bits of each value in it.
    const int ClientMessage = 33;
    const nint ToWindowManager = 1 << 19 | 1 << 20;
    const int ValueBits = 32;

    /// <summary>The bit of the windows' own requests to move or grow, which only a window manager receives.</summary>
    const nint WindowRequests = 1 << 20;

    /// <summary>Length of a window's attributes, and the index of the events that any program receives from it, in words.</summary>
    const int AttributesLength = 17, ReceivedEventsIndex = 12;

    /// <summary>The number of the main keyboard, and the difference between X11's key codes and the keyboard's own.</summary>
    const uint MainKeyboard = 0x100;
    const int KeyCodeOffset = 8;

    /// <summary>Kept open, because a virtual screen restarts when its last client disconnects, and refuses windows meanwhile.</summary>
    static nint connection;

    /// <summary>Whether there is a screen. Trying to open a window without one would end the program.</summary>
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

    /// <summary>
    /// Whether a window manager is running that can let a window fill its screen. Virtual screens usually have none. One that has ended may
    /// leave its property behind.
    /// </summary>
    public static bool HasWindowManager => connection != 0 && IsManaged && HasProperty("_NET_SUPPORTING_WM_CHECK");

    /// <summary>Whether a program decides where the windows are.</summary>
    static bool IsManaged
    {
        get
        {
            nint* attributes = stackalloc nint[AttributesLength];
            _ = GetAttributes(connection, GetRoot(connection), attributes);
            return (attributes[ReceivedEventsIndex] & WindowRequests) != 0;
        }
    }

    /// <summary>Whether the screen has this property.</summary>
    static bool HasProperty(string name)
    {
        nint* properties = ListProperties(connection, GetRoot(connection), out int count);
        bool isFound = new ReadOnlySpan<nint>(properties, count).Contains(GetAtom(name));
        _ = Free(properties);
        return isFound;
    }

    /// <summary>Asks the window manager to let the window fill its screen, or no longer. The window must have the focus.</summary>
    public static void SetFullScreen(bool value)
    {
        _ = GetFocus(connection, out nint window, out _);

        // The library fills in the fields between the kind and the window.
        nint[] message =
        [
            ClientMessage, 0, 0, 0, window, GetAtom("_NET_WM_STATE"), ValueBits,
            value ? 1 : 0, GetAtom("_NET_WM_STATE_FULLSCREEN"), .. new nint[15],
        ];
        fixed (nint* first = message)
            _ = Send(connection, GetRoot(connection), propagate: 0, ToWindowManager, first);

        // The window library has its own connection, whose next requests must arrive later.
        _ = WaitForRequests(connection, discardsEvents: 0);
    }

    /// <summary>
    /// Returns the character that a key types in the current layout, without Shift. Only for Latin letters, X11's code is the usual one.
    /// </summary>
    /// <param name="code">the keyboard's own code of the key</param>
    public static char GetLetter(int code)
    {
        // The first byte of the state is the index of the layout, if the player switches between several.
        byte* state = stackalloc byte[32];
        _ = GetKeyboardState(connection, MainKeyboard, state);
        nint symbol = GetSymbol(connection, (byte)(code + KeyCodeOffset), layout: state[0], level: 0);

        // The first GetSymbol also asks to be told of other layouts. Unless that is sent now, the next change is missed.
        _ = WaitForRequests(connection, discardsEvents: 0);
        return (char)symbol;
    }

    static nint GetAtom(string name) => GetAtom(connection, name, onlyIfExists: 0);

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetWindowAttributes")]
    private static partial int GetAttributes(nint display, nint window, nint* attributes);

    [LibraryImport("libX11.so.6", EntryPoint = "XListProperties")]
    private static partial nint* ListProperties(nint display, nint window, out int count);

    [LibraryImport("libX11.so.6", EntryPoint = "XFree")]
    private static partial int Free(void* data);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetInputFocus")]
    private static partial int GetFocus(nint display, out nint window, out int revertTo);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nint GetRoot(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static partial int Send(nint display, nint window, int propagate, nint receivers, nint* message);

    [LibraryImport("libX11.so.6", EntryPoint = "XkbGetState")]
    private static partial int GetKeyboardState(nint display, uint keyboard, byte* state);

    [LibraryImport("libX11.so.6", EntryPoint = "XkbKeycodeToKeysym")]
    private static partial nint GetSymbol(nint display, byte key, int layout, int level);

    [LibraryImport("libX11.so.6", EntryPoint = "XSync")]
    private static partial int WaitForRequests(nint display, int discardsEvents);
}
