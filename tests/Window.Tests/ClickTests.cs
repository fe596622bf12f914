using System.Runtime.InteropServices;

namespace Skelmoor.Tests;

/// <summary>Sends mouse events to the window through X11, faster than the game polls them.</summary>
public sealed unsafe partial class ClickTests : WindowTest
{
    /// <summary>ButtonPress and ButtonRelease from X11.</summary>
    const int ButtonDown = 4, ButtonUp = 5;

    /// <summary>X11 reports each step of the wheel as a click of the fourth button.</summary>
    const int LeftButton = 1, WheelUp = 4;

    [Fact]
    public void A_click_and_two_steps_of_the_wheel_between_two_polls_are_all_received()
    {
        if (!OperatingSystem.IsLinux())
            return;

        InWindow(() =>
        {
            Window.Poll();
            Input.Reset();

            nint display = OpenDisplay(null);
            nint window = FindWindow(display, "Tests");
            Send(display, window, ButtonDown, LeftButton, x: 30, y: 20);
            Send(display, window, ButtonUp, LeftButton, x: 31, y: 20);
            Send(display, window, ButtonDown, WheelUp, x: 31, y: 20);
            Send(display, window, ButtonDown, WheelUp, x: 31, y: 20);

            // waits until the events are in the window's queue
            Synchronize(display, discard: 0);
            CloseDisplay(display);
            Window.Poll();
        });

        // X11 counts from the top, the game from the bottom
        Assert.Equal([new(true, new(30, 700)), new(false, new(31, 700))], Input.PointerChanges);
        Assert.Equal(2, Input.Wheel);
    }

    static nint FindWindow(nint display, string title)
    {
        _ = GetChildren(display, GetRoot(display), out _, out _, out nint* windows, out uint count);
        for (uint i = 0; i < count; i++)
        {
            bool hasTitle = GetTitle(display, windows[i], out nint name) != 0;
            if (hasTitle && Marshal.PtrToStringUTF8(name) == title)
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
        public nint Display, Window, Root, Child, Time;
        public int X, Y, RootX, RootY;
        public uint State, Button;
        public int IsSameScreen;
        public fixed long Rest[16];
    }

    static void Send(nint display, nint window, int type, uint button, int x, int y)
    {
        nint root = GetRoot(display);
        var buttonEvent = new ButtonEvent { Type = type, Window = window, Root = root, X = x, Y = y, Button = button, IsSameScreen = 1 };
        // without a mask the event goes to the program that made the window
        _ = Send(display, window, propagate: 0, mask: 0, &buttonEvent);
    }

    const string Library = "libX11.so.6";

    [LibraryImport(Library, EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenDisplay(string? name);

    [LibraryImport(Library, EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    [LibraryImport(Library, EntryPoint = "XDefaultRootWindow")]
    private static partial nint GetRoot(nint display);

    [LibraryImport(Library, EntryPoint = "XQueryTree")]
    private static partial int GetChildren(nint display, nint window, out nint root, out nint parent, out nint* children, out uint count);

    [LibraryImport(Library, EntryPoint = "XFetchName")]
    private static partial int GetTitle(nint display, nint window, out nint name);

    [LibraryImport(Library, EntryPoint = "XSendEvent")]
    private static partial int Send(nint display, nint window, int propagate, nint mask, ButtonEvent* buttonEvent);

    [LibraryImport(Library, EntryPoint = "XSync")]
    private static partial int Synchronize(nint display, int discard);
}
