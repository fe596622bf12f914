using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Skelmoor.Tests;

/// <summary>Sends mouse and key events to the window through X11, faster than the game polls them.</summary>
public sealed unsafe partial class ClickTests : WindowTest
{
    /// <summary>The types of events in X11.</summary>
    const int KeyDown = 2, KeyUp = 3, ButtonDown = 4, ButtonUp = 5, SizeChange = 22;

    /// <summary>The codes of keys in X11, named after an English keyboard.</summary>
    const int ControlKey = 37, KeyA = 38, KeyQ = 24, F12 = 96;

    /// <summary>X11 reports each step of the wheel as a click of the fourth button.</summary>
    const int LeftButton = 1, WheelUp = 4;

    [Fact]
    public void A_click_and_two_steps_of_the_wheel_between_two_polls_are_all_received()
    {
        // on other systems, nobody notices if a quick click is lost
        if (!OperatingSystem.IsLinux())
            return;

        SendBetweenPolls(
            (ButtonDown, LeftButton, 30, 20), (ButtonUp, LeftButton, 31, 20), (ButtonDown, WheelUp, 31, 20), (ButtonDown, WheelUp, 31, 20));

        // X11 counts from the top, the game from the bottom
        Assert.Equal([new(true, new(30, 700)), new(false, new(31, 700))], Input.PointerChanges);
        Assert.Equal(2, Input.Wheel);
    }

    /// <summary>On a slow machine, the keys of a shortcut may be released within one frame.</summary>
    [Fact]
    public void Control_still_counts_for_a_key_if_both_are_released_before_the_next_poll()
    {
        if (!OperatingSystem.IsLinux())
            return;

        SendBetweenPolls((KeyDown, ControlKey, 0, 0));
        SendBetweenPolls((KeyDown, KeyA, 0, 0), (KeyUp, KeyA, 0, 0), (KeyUp, ControlKey, 0, 0));
        Assert.Contains(Input.SelectAll, Input.Characters);
    }

    [Theory]
    [InlineData("fr", KeyQ, true)]
    [InlineData("fr", KeyA, false)]
    [InlineData("ru", KeyA, true)]
    public void Control_and_the_key_that_types_an_A_select_all_in_any_layout(string layout, int key, bool isSelected)
    {
        if (!OperatingSystem.IsLinux())
            return;

        string oldLayout = Regex.Match(RunSetxkbmap("-query"), @"layout:\s*(\S+)").Groups[1].Value;
        RunSetxkbmap(layout);
        SendBetweenPolls((KeyDown, ControlKey, 0, 0), (KeyDown, (uint)key, 0, 0), (KeyUp, (uint)key, 0, 0), (KeyUp, ControlKey, 0, 0));
        RunSetxkbmap(oldLayout);
        Assert.Equal(isSelected, Input.Characters.Contains(Input.SelectAll));
    }

    /// <summary>The window library would save a picture in the folder in which the game was started.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the key also closes the message
    public void F12_leaves_no_file_behind(bool isExitMessageShown)
    {
        if (!OperatingSystem.IsLinux())
            return;

        const string picture = "screenshot000.png";
        File.Delete(picture);
        if (isExitMessageShown)
            ExitMessage.Text = "The game ends.";

        Action show = isExitMessageShown ? () => ExitMessage.Show(() => false) : Window.Show;
        SendBefore(show, (KeyDown, F12, 0, 0));
        SendBetweenPolls((KeyUp, F12, 0, 0));
        Assert.False(File.Exists(picture));
    }

    /// <summary>
    /// The window library measures a Mac's window in points, which are two pixels wide on most screens. Here, the window gets twice as
    /// wide and high without the library's knowledge.
    /// </summary>
    [Fact]
    public void Where_a_unit_is_two_pixels_the_picture_fills_the_window_and_a_click_hits_what_is_drawn_there()
    {
        if (!OperatingSystem.IsLinux())
            return;

        var getPixelsPerUnit = Window.GetPixelsPerUnit;
        nint readSizeChange = InWindow(() => SetSizeReader(0));
        try
        {
            Window.GetPixelsPerUnit = () => 2;
            Resize(2560, 1440);
            AddCamera();
            // in the upper right corner of the window
            Show(Squares("r"), 2552, 1432);
            var picture = TakeScreenshot();
            Assert.Equal((2560, 1440), (picture.Width, picture.Height));
            Assert.Equal("f00", Hex(picture, 2556, 1436));

            SendBetweenPolls((ButtonDown, LeftButton, 1278, 2));
            Assert.Equal([new(true, new(2556, 1436))], Input.PointerChanges);
        }
        finally
        {
            Window.GetPixelsPerUnit = getPixelsPerUnit;
            Resize(1280, 720);
            InWindow(() => SetSizeReader(readSizeChange));
        }
    }

    /// <summary>Sets the function that tells the window library of a new size; 0 for none.</summary>
    /// <returns>the previous function</returns>
    static nint SetSizeReader(nint reader) => SetEventReader(GetCurrentDisplay(), SizeChange, reader);

    static void Resize(uint width, uint height) => InWindow(() =>
    {
        nint display = GetCurrentDisplay();
        _ = Resize(display, FindWindow(display, "Tests"), width, height);
        Synchronize(display, discard: 0);
        // The graphics driver only looks at the size after it has shown a picture.
        Window.Show();
        Window.Poll();
    });

    /// <summary>Otherwise the whole program would end without saving.</summary>
    [Fact]
    public void A_request_that_the_display_server_refuses_does_no_harm()
    {
        if (!OperatingSystem.IsLinux())
            return;

        InWindow(() =>
        {
            nint display = OpenDisplay(null);
            // no window has this number
            Assert.Equal(0, GetTitle(display, window: 1, out _));
            CloseDisplay(display);
        });
    }

    /// <returns>what the command has written</returns>
    static string RunSetxkbmap(string argument)
    {
        using var command = Process.Start(new ProcessStartInfo("setxkbmap", argument) { RedirectStandardOutput = true })!;
        string output = command.StandardOutput.ReadToEnd();
        command.WaitForExit();
        return output;
    }

    /// <summary>Sends events, each with the code of its key or button and the pointer's position, and polls once.</summary>
    static void SendBetweenPolls(params (int Type, uint Code, int X, int Y)[] events) => SendBefore(Window.Poll, events);

    /// <param name="poll">receives the events</param>
    static void SendBefore(Action poll, params (int Type, uint Code, int X, int Y)[] events) => InWindow(() =>
    {
        Window.Poll();
        Input.Reset();

        nint display = OpenDisplay(null);
        nint window = FindWindow(display, "Tests");
        foreach (var (type, code, x, y) in events)
            Send(display, window, type, code, x, y);

        // waits until the events are in the window's queue
        Synchronize(display, discard: 0);
        CloseDisplay(display);
        poll();
    });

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

    /// <summary>XButtonEvent from X11. An XKeyEvent has the same fields.</summary>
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

    static void Send(nint display, nint window, int type, uint code, int x, int y)
    {
        nint root = GetRoot(display);
        var buttonEvent = new ButtonEvent { Type = type, Window = window, Root = root, X = x, Y = y, Button = code, IsSameScreen = 1 };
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

    [LibraryImport(Library, EntryPoint = "XResizeWindow")]
    private static partial int Resize(nint display, nint window, uint width, uint height);

    [LibraryImport(Library, EntryPoint = "XESetWireToEvent")]
    private static partial nint SetEventReader(nint display, int type, nint reader);

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint GetCurrentDisplay();

    [LibraryImport(Library, EntryPoint = "XSync")]
    private static partial int Synchronize(nint display, int discard);
}
