using System.Runtime.InteropServices;

namespace Skelmoor.Tests;

/// <summary>Sends mouse events to the window through X11, faster than the game polls them.</summary>
public sealed unsafe partial class ClickTests : WindowTest
{
    const int ButtonDown = 4, ButtonUp = 5;

    [Fact]
    public void A_click_and_turns_of_the_wheel_between_two_polls_are_all_heard()
    {
        if (!OperatingSystem.IsLinux())
            return;
        InWindow(() =>
        {
            Window.Poll();
            Input.Reset();
            nint screen = OpenScreen(null);
            nint window = Find(screen, "Tests");
            Send(screen, window, ButtonDown, button: 1, x: 30, y: 20);
            Send(screen, window, ButtonUp, button: 1, x: 31, y: 20);
            Send(screen, window, ButtonDown, button: 4, x: 31, y: 20);
            Send(screen, window, ButtonDown, button: 4, x: 31, y: 20);
            // waits until the events are in the window's queue
            Finish(screen, 0);
            CloseScreen(screen);
            Window.Poll();
            return true;
        });
        Assert.Equal([new(true, new(30, 700)), new(false, new(31, 700))], Input.PointerChanges);
        Assert.Equal(2, Input.Wheel);
    }

    static nint Find(nint screen, string title)
    {
        _ = Children(screen, RootOf(screen), out _, out _, out nint* windows, out uint count);
        for (uint i = 0; i < count; i++)
        {
            if (TitleOf(screen, windows[i], out nint name) != 0 && Marshal.PtrToStringUTF8(name) == title)
                return windows[i];
        }
        throw new InvalidOperationException($"There is no window \"{title}\".");
    }

    /// <summary>XButtonEvent from X11.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct ButtonEvent
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Screen, Window, Root, Child, Time;
        public int X, Y, RootX, RootY;
        public uint State, Button;
        public int IsSameScreen;
        public fixed long Rest[16];
    }

    static void Send(nint screen, nint window, int type, uint button, int x, int y)
    {
        var sent = new ButtonEvent { Type = type, Window = window, Root = RootOf(screen), X = x, Y = y, Button = button, IsSameScreen = 1 };
        // without a mask the event goes to the program that made the window
        _ = Send(screen, window, 0, 0, &sent);
    }

    const string Library = "libX11.so.6";

    [LibraryImport(Library, EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenScreen(string? name);

    [LibraryImport(Library, EntryPoint = "XCloseDisplay")]
    private static partial int CloseScreen(nint screen);

    [LibraryImport(Library, EntryPoint = "XDefaultRootWindow")]
    private static partial nint RootOf(nint screen);

    [LibraryImport(Library, EntryPoint = "XQueryTree")]
    private static partial int Children(nint screen, nint window, out nint root, out nint parent, out nint* children, out uint count);

    [LibraryImport(Library, EntryPoint = "XFetchName")]
    private static partial int TitleOf(nint screen, nint window, out nint name);

    [LibraryImport(Library, EntryPoint = "XSendEvent")]
    private static partial int Send(nint screen, nint window, int spreads, nint mask, ButtonEvent* sent);

    [LibraryImport(Library, EntryPoint = "XSync")]
    private static partial int Finish(nint screen, int discards);
}
