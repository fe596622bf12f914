using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The window's life and the pace of the frames. The game hangs on its events and decides when it ends.</summary>
public static partial class Window
{
    const int SmallestWidth = 1024;
    const int SmallestHeight = 640;

    /// <summary>The last one is that of a terminal that closes.</summary>
    static readonly PosixSignal[] endings = [PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP];

    /// <summary>To the last line of the program: a terminal may say twice that it closes, which must not end the saving.</summary>
    static readonly List<PosixSignalRegistration> listeners = [];

    static readonly Stopwatch watch = Stopwatch.StartNew();
    static readonly TimeSpan longestFarewell = TimeSpan.FromSeconds(5);
    static int thread;
    static volatile bool ends;
    static volatile bool isToldToEnd;
    static bool isAway;

    public static bool IsOpen { get; private set; }

    /// <summary>Frames a second. It may change at any time.</summary>
    public static double Rate { get; set; } = 60;

    /// <summary>Goes on at full speed when the player looks at another window: for runs that a script plays.</summary>
    public static bool IgnoresFocus { get; set; }

    /// <summary>The player looks elsewhere.</summary>
    public static event Action Paused = delegate { };

    public static event Action Resumed = delegate { };

    /// <summary>
    /// The player wants to close the window. Without a listener it closes; when the system ends the program, it closes in any case.
    /// </summary>
    public static event Action? CloseRequested;

    /// <summary>What the player reads if no window can open. Tools leave it empty: their user reads the console.</summary>
    public static Func<string>? Apology { get; set; }

    /// <summary>The program ends after this frame.</summary>
    public static void Close() => ends = true;

    /// <summary>
    /// The same, but first the player reads why. This needs nothing of the game's content, in which something may be broken.
    /// </summary>
    public static void Close(string lastWords)
    {
        LastWords.Text = lastWords;
        Close();
    }

    /// <summary>Opens the window and plays frames until <see cref="Close"/>.</summary>
    /// <param name="start">builds the first scene</param>
    /// <returns>the program's exit code</returns>
    public static int Run(string title, Action start)
    {
        if (!Open(title))
            return 1;
        Settle();
        foreach (var signal in endings)
            listeners.Add(PosixSignalRegistration.Create(signal, EndOnSignal));
        Speaker.Open();
        Clock.IsLive = true;
        Log.Guard(start);
        Play();
        Clock.IsLive = false;
        LastWords.Show(static () => isToldToEnd);
        Speaker.Close();
        NotePlace();
        Shut();
        return 0;
    }

    static void EndOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        isToldToEnd = ends = true;
        // Windows ends the program as soon as it has its answer to a console that closes, so it gets none.
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite);
    }

    /// <summary>The player logs out, which any thread may hear first. What isn't saved when this returns is lost.</summary>
    internal static void EndNow()
    {
        isToldToEnd = ends = true;
        if (Environment.CurrentManagedThreadId == thread)
            RequestClose();
        else
            Thread.Sleep(longestFarewell);
    }

    /// <summary>Opens the window, once in a program, without playing: tests and tools drive the frames themselves.</summary>
    /// <returns>false, after telling the user, where there is no screen; a driver that is too old ends the program</returns>
    public static bool Open(string title, bool hidden = false, int width = 1280, int height = 720)
    {
        if (!Display.Exists)
        {
            Console.Error.WriteLine($"{title} needs a screen to show its window on, and found none.");
            return false;
        }
        thread = Environment.CurrentManagedThreadId;
        NativeMemory.Tune();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Without the second flag everything would stand still while the window is minimised.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(hidden ? flags | ConfigFlags.HiddenWindow : flags);
        DriverFault.Watch(() => Raylib.InitWindow(width, height, title), () => Apologise(title));
        // Escape is the game's back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(SmallestWidth, SmallestHeight);
        PointerEvents.Listen();
        IsOpen = true;
        Measure();
        return true;
    }

    static void Apologise(string title)
    {
        if (Apology != null)
            SystemMessage.Show(title, Apology());
    }

    /// <summary>The picture in the title bar and the task bar.</summary>
    public static unsafe void SetIcon(Sprite icon)
    {
        if (!IsOpen)
            return;
        var (left, top, width, height) = icon.Texels;
        byte[] page = icon.Texture.Texels!();
        byte[] bytes = new byte[width * height * 4];
        for (int pixel = 0; pixel < width * height; pixel++)
        {
            var texel = page.AsSpan(((top + pixel / width) * icon.Texture.Width + left + pixel % width) * 4, 4);
            // Textures are premultiplied, icons are not.
            for (int channel = 0; channel < 3; channel++)
                bytes[pixel * 4 + channel] = (byte)Math.Min(255, texel[channel] * 255 / Math.Max(1, (int)texel[3]));
            bytes[pixel * 4 + 3] = texel[3];
        }
        fixed (byte* first = bytes)
        {
            var format = PixelFormat.UncompressedR8G8B8A8;
            Raylib.SetWindowIcon(new Raylib_cs.Image { Data = first, Width = width, Height = height, Mipmaps = 1, Format = format });
        }
    }

    static void Shut()
    {
        IsOpen = false;
        Raylib.CloseWindow();
    }

    static void Measure()
    {
        Screen.Fit(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        int monitor = Raylib.GetCurrentMonitor();
        int millimetres = Raylib.GetMonitorPhysicalWidth(monitor);
        if (millimetres > 0)
            Screen.DotsPerInch = Raylib.GetMonitorWidth(monitor) / (millimetres / 25.4f);
    }

    static double Now => watch.Elapsed.TotalSeconds;

    static void Play()
    {
        double last = Now, due = last;
        while (!ends)
        {
            due = Wait(due);
            // A game that released its things when it was asked to close must not play another frame.
            if (ends)
                break;
            double now = Now;
            double seconds = InWholeSteps(Math.Max(now - last, 0));
            // Not "now": what the rounding left out comes with a later frame, or the clocks would run slow.
            last += seconds;
            SetAway(!IsWatched);
            // The picture of a minimised window isn't seen; the poll is all that remains of showing it.
            RunFrame(seconds, Raylib.IsWindowMinimized() ? Raylib.PollInputEvents : Show);
        }
        if (isToldToEnd)
            RequestClose();
    }

    /// <summary>Each call into the game has a guard of its own. This is the last one: whatever happens, there is a next frame.</summary>
    static void RunFrame(double seconds, Action draw)
    {
        try
        {
            Frame.Run(seconds, draw);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>
    /// Waits for the next frame's time. It polls all the while, because of clicks and turns of the wheel that come between
    /// two polls only the last would be noticed.
    /// </summary>
    static double Wait(double lastDue)
    {
        Gather();
        double due = Math.Max(lastDue + 1 / Rate, Now);
        while (due > Now && !ends && !(isAway && IsWatched))
        {
            if (due - Now > 0.0015)
                Thread.Sleep(isAway ? 10 : 1);
            Poll();
        }
        return due;
    }

    internal static void Poll()
    {
        Raylib.PollInputEvents();
        Gather();
    }

    static void Gather()
    {
        WindowInput.Gather();
        if (Raylib.IsWindowResized())
            Measure();
        // The request is forgotten at the next poll.
        if (Raylib.WindowShouldClose())
            RequestClose();
    }

    internal static void RequestClose()
    {
        if (CloseRequested == null)
            Close();
        else
            Log.Guard(CloseRequested);
    }

    /// <summary>A frame that is off by a little counts whole steps, or frames with no step and with two would alternate.</summary>
    static double InWholeSteps(double seconds)
    {
        double whole = Math.Round(seconds / Clock.StepLength) * Clock.StepLength;
        return whole > 0 && Math.Abs(seconds - whole) < 0.003 ? whole : seconds;
    }

    static bool IsWatched => IgnoresFocus || Raylib.IsWindowFocused();

    internal static void SetAway(bool away)
    {
        if (isAway == away)
            return;
        isAway = away;
        Log.Guard(away ? Paused : Resumed);
    }

    internal static void Reset()
    {
        Paused = Resumed = delegate { };
        CloseRequested = null;
        isAway = ends = isToldToEnd = false;
        LastWords.Text = null;
        Rate = 60;
    }

    /// <summary>Draws the picture and puts it on the screen.</summary>
    public static void Show()
    {
        Raylib.BeginDrawing();
        Pictures.Draw();
        Raylib.EndDrawing();
    }
}
