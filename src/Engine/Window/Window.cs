using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Opens the window, plays the frames at their pace, and closes it when the game, the player or the system wants to end.</summary>
public static partial class Window
{
    const int SmallestWidth = 1024;
    const int SmallestHeight = 640;

    /// <summary>The signals that end the program. The last one comes from a terminal that closes.</summary>
    static readonly PosixSignal[] endings = [PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP];

    /// <summary>Never removed: a terminal may say twice that it closes, which must not interrupt the saving.</summary>
    static readonly List<PosixSignalRegistration> listeners = [];

    static readonly Stopwatch watch = Stopwatch.StartNew();
    static readonly TimeSpan longestFarewell = TimeSpan.FromSeconds(5);
    static int windowThread;
    static volatile bool ends;

    /// <summary>Whether the system ends the program, and not the player.</summary>
    static volatile bool isToldToEnd;

    /// <summary>Whether the player looks at another window.</summary>
    static bool isAway;

    public static bool IsOpen { get; private set; }

    /// <summary>How many frames are played in a second. It may change at any time.</summary>
    public static double Rate { get; set; } = 60;

    /// <summary>Whether the game plays on while another window has the focus, for runs that a script plays.</summary>
    public static bool IgnoresFocus { get; set; }

    /// <summary>Raised when the player turns to another window.</summary>
    public static event Action Paused = delegate { };

    public static event Action Resumed = delegate { };

    /// <summary>
    /// Raised when the player wants to close the window, which a listener may refuse, or when the system ends the program, which nobody
    /// can refuse.
    /// </summary>
    public static event Action? CloseRequested;

    /// <summary>
    /// Gives the text that the player reads if the graphics driver can't draw in a window. Tools leave it null, for their user reads the
    /// console.
    /// </summary>
    public static Func<string>? Apology { get; set; }

    /// <summary>Ends the program after this frame.</summary>
    public static void Close() => ends = true;

    /// <summary>
    /// Ends the program after this frame, but first shows the player why. That needs nothing of the game's content, which may be broken.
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

    /// <summary>Ends the program after this frame, and has the game save first. Any thread may call this.</summary>
    static void CloseForSystem()
    {
        // The reason comes first: the window's thread asks for it as soon as it sees that it must end, and else wouldn't save.
        isToldToEnd = true;
        ends = true;
    }

    static void EndOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        CloseForSystem();
        // Windows ends the program as soon as it has its answer to a console that closes, so it gets none.
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite);
    }

    /// <summary>
    /// Has the game save and end, because the player logs out. Any thread may call this. What isn't saved when it returns is lost.
    /// </summary>
    internal static void EndNow()
    {
        CloseForSystem();
        if (Environment.CurrentManagedThreadId == windowThread)
            RequestClose();
        else
            Thread.Sleep(longestFarewell);
    }

    /// <summary>Opens the window, once in a program, but plays no frames: tests and tools do that themselves.</summary>
    /// <returns>false, after telling the user, if there is no screen; a driver that is too old ends the program</returns>
    public static bool Open(string title, bool hidden = false, int width = 1280, int height = 720)
    {
        if (!Display.Exists)
        {
            Console.Error.WriteLine($"{title} needs a screen to show its window on, and found none.");
            return false;
        }
        windowThread = Environment.CurrentManagedThreadId;
        NativeMemory.Tune();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Without the second flag everything would stand still while the window is minimised.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(hidden ? flags | ConfigFlags.HiddenWindow : flags);
        DriverFault.Watch(() => Raylib.InitWindow(width, height, title), () => Apologise(title));
        // Escape is the game's back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(SmallestWidth, SmallestHeight);
        MouseEvents.Listen();
        IsOpen = true;
        Measure();
        return true;
    }

    static void Apologise(string title)
    {
        if (Apology != null)
            SystemMessage.Show(title, Apology());
    }

    public static unsafe void SetIcon(Sprite icon)
    {
        if (!IsOpen)
            return;
        var (left, top, width, height) = icon.Texels;
        // An icon is a baked picture, and these can always be read.
        byte[] page = icon.Texture.Texels!();
        byte[] bytes = new byte[width * height * 4];
        for (int pixel = 0; pixel < width * height; pixel++)
        {
            int row = top + pixel / width;
            int column = left + pixel % width;
            var texel = page.AsSpan((row * icon.Texture.Width + column) * 4, 4);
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
        double last = Now;
        double due = last;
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

    static void RunFrame(double seconds, Action draw)
    {
        // Each call into the game has a guard of its own. This is the last one: whatever happens, there is a next frame.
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
    /// Waits until the next frame is due, and returns that time. It keeps polling, because only the last click or turn of the wheel between
    /// two polls is noticed.
    /// </summary>
    static double Wait(double lastDue)
    {
        Gather();
        double due = Math.Max(lastDue + 1 / Rate, Now);
        while (due > Now && !ends)
        {
            bool isBack = isAway && IsWatched;
            if (isBack)
                break;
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

    /// <summary>Rounds a frame's time to whole steps if it is off by little, or frames with no step and with two would alternate.</summary>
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
        Paused = delegate { };
        Resumed = delegate { };
        CloseRequested = null;
        isAway = false;
        ends = false;
        isToldToEnd = false;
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
