using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Opens the window, runs the frames at the right rate, and closes the window when the game, the player or the system ends the program.
/// </summary>
public static partial class Window
{
    /// <summary>Half of the most common screen without the window's frame, so that the window can be snapped to that half.</summary>
    const int MinWidth = 944;

    const int MinHeight = 590;

    /// <summary>The signals that end the program. SIGHUP is sent when the terminal closes.</summary>
    static readonly PosixSignal[] exitSignals = [PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP];

    /// <summary>Never removed, because a closing terminal may send its signal twice, which must not interrupt saving.</summary>
    static readonly List<PosixSignalRegistration> signalHandlers = [];

    /// <summary>How many more frames may be late than in time before the game no longer waits for the screen.</summary>
    const int MaxLateFrames = 60;

    static readonly Stopwatch stopwatch = Stopwatch.StartNew();

    /// <summary>How long a logout waits for the game to save.</summary>
    static readonly TimeSpan exitTimeout = TimeSpan.FromSeconds(5);

    /// <summary>ID of the thread that opened the window and runs the game.</summary>
    static int windowThread;

    static volatile bool isClosing;

    /// <summary>Whether the system is ending the program, not the player.</summary>
    static volatile bool isClosedBySystem;

    /// <summary>Late frames minus those in time, but at least 0.</summary>
    static int lateFrames;

    static volatile bool isInBackground;

    /// <summary>The window's size in pixels when the picture was last fitted to it.</summary>
    static (int Width, int Height) fittedSize;

    public static bool IsOpen { get; private set; }

    /// <summary>
    /// Returns the number of pixels per unit of the window library's sizes and positions. On a Mac, the unit is a point, which is two pixels
    /// wide on most screens. On other systems, it is a pixel. Tests replace this to imitate a Mac.
    /// </summary>
    internal static Func<float> GetPixelsPerUnit { get; set; } = () => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().X : 1;

    /// <summary>Whether another window has the focus. Thread-safe.</summary>
    internal static bool IsInBackground => isInBackground;

    /// <summary>Frames per second. Can change at runtime.</summary>
    public static double FrameRate { get; set; } = 60;

    /// <summary>Whether the game keeps running while another window has the focus, for scripted runs.</summary>
    public static bool RunsInBackground { get; set; }

    /// <summary>Raised when the player switches to another window.</summary>
    public static event Action EnteredBackground = delegate { };

    public static event Action LeftBackground = delegate { };

    /// <summary>Raised when the player wants to close the window. A listener may refuse.</summary>
    public static event Action? CloseRequested;

    /// <summary>Raised when the system ends the program, which can't be refused.</summary>
    public static event Action Terminating = delegate { };

    /// <summary>
    /// Returns the message shown to the player if the graphics driver can't draw in a window. Null for tools, whose users read the
    /// console.
    /// </summary>
    public static Func<string>? FailureMessage { get; set; }

    /// <summary>Ends the program after this frame.</summary>
    public static void Close() => isClosing = true;

    /// <summary>
    /// Ends the program after this frame, but first shows the player why. Works without the game's content, which may be damaged.
    /// </summary>
    public static void Close(string message)
    {
        ExitMessage.Text = message;
        Close();
    }

    /// <summary>Opens the window and runs frames until <see cref="Close()"/>.</summary>
    /// <param name="start">builds the first scene</param>
    /// <returns>the program's exit code</returns>
    public static int Run(string title, Action start)
    {
        if (!Open(title))
            return 1;

        ApplyPlacement();
        // Otherwise the picture tears while it scrolls, except on a Mac. Tools don't wait for the screen, because they run frames as fast as
        // they can.
        if (!OperatingSystem.IsMacOS())
            Raylib.SetWindowState(ConfigFlags.VSyncHint);

        foreach (var signal in exitSignals)
            signalHandlers.Add(PosixSignalRegistration.Create(signal, OnExitSignal));

        AudioDevice.Open();
        Clock.IsRealTime = true;
        Log.SafeInvoke(start);
        Play();
        Clock.IsRealTime = false;

        ExitMessage.Show(() => isClosedBySystem);
        AudioDevice.Close();
        SavePlacement();
        CloseWindow();
        return 0;
    }

    /// <summary>Ends the program after this frame, and saves the game first. Thread-safe.</summary>
    static void CloseForSystem()
    {
        // Set the reason first: the window's thread reads it as soon as it sees that it must end, and wouldn't save otherwise.
        isClosedBySystem = true;
        isClosing = true;
    }

    static void OnExitSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        CloseForSystem();
        // Windows ends the program as soon as the handler for a closing console returns, so it never does.
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite);
    }

    /// <summary>
    /// Saves the game and ends the program, because the player logs out. Thread-safe. Anything not saved when this returns is lost.
    /// </summary>
    internal static void ExitNow()
    {
        CloseForSystem();

        if (Environment.CurrentManagedThreadId == windowThread)
        {
            Log.SafeInvoke(Terminating);
            return;
        }

        // The window's thread saves meanwhile.
        Thread.Sleep(exitTimeout);
    }

    /// <summary>Opens the window but doesn't run frames; tests and tools do that themselves. Call it only once per program.</summary>
    /// <returns>false, after telling the user, if there is no screen; an unsupported graphics driver ends the program</returns>
    public static bool Open(string title, bool hidden = false, int width = WindowPlacement.DefaultWidth,
        int height = WindowPlacement.DefaultHeight)
    {
        if (!Display.Exists)
        {
            Console.Error.WriteLine($"{title} needs a screen to show its window on, and found none.");
            return false;
        }

        windowThread = Environment.CurrentManagedThreadId;
        MallocSettings.Configure();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);

        // Without the second flag, everything would stop while the window is minimised.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(hidden ? flags | ConfigFlags.HiddenWindow : flags);
        DriverFault.Watch(() => Raylib.InitWindow(width, height, title), () => ShowFailure(title));

        // Don't close the window on Escape, which is the game's back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(MinWidth, MinHeight);
        MouseEvents.Listen();
        IsOpen = true;
        UpdateScreen();

        return true;
    }

    static void ShowFailure(string title)
    {
        if (FailureMessage != null)
            MessageBox.Show(title, FailureMessage());
    }

    public static unsafe void SetIcon(Sprite icon)
    {
        // A Mac's windows have no icon, and the window library would warn of that on the console.
        if (!IsOpen || OperatingSystem.IsMacOS())
            return;

        var (left, top, width, height) = icon.TextureArea;
        // An icon is a baked picture, whose texels are always readable.
        byte[] page = icon.Texture.ReadTexels!();
        byte[] bytes = new byte[width * height * 4];
        for (int pixel = 0; pixel < width * height; pixel++)
        {
            int row = top + pixel / width;
            int column = left + pixel % width;
            var texel = page.AsSpan((row * icon.Texture.Width + column) * 4, 4);
            // Textures are premultiplied, icons are not.
            byte alpha = texel[3];
            for (int channel = 0; channel < 3; channel++)
            {
                int straight = texel[channel] * 255 / Math.Max(1, (int)alpha);
                bytes[pixel * 4 + channel] = (byte)Math.Min(255, straight);
            }

            bytes[pixel * 4 + 3] = alpha;
        }

        fixed (byte* first = bytes)
        {
            var format = PixelFormat.UncompressedR8G8B8A8;
            Raylib.SetWindowIcon(new Raylib_cs.Image { Data = first, Width = width, Height = height, Mipmaps = 1, Format = format });
        }
    }

    static void CloseWindow()
    {
        IsOpen = false;
        Raylib.CloseWindow();
    }

    static void UpdateScreen()
    {
        fittedSize = GetSize();
        Screen.Fit(fittedSize.Width, fittedSize.Height);
        int monitor = Raylib.GetCurrentMonitor();
        int millimetres = Raylib.GetMonitorPhysicalWidth(monitor);
        if (millimetres > 0)
            Screen.DotsPerInch = Raylib.GetMonitorWidth(monitor) * GetPixelsPerUnit() / (millimetres / 25.4f);
    }

    /// <summary>Returns the window's size in pixels.</summary>
    static (int Width, int Height) GetSize()
    {
        float pixelsPerUnit = GetPixelsPerUnit();
        return ((int)(Raylib.GetScreenWidth() * pixelsPerUnit), (int)(Raylib.GetScreenHeight() * pixelsPerUnit));
    }

    static double Now => stopwatch.Elapsed.TotalSeconds;

    /// <summary>Runs frame after frame until the window closes.</summary>
    static void Play()
    {
        double last = Now;
        double lastBegin = last;
        var pace = new FramePace(last);
        while (!isClosing)
        {
            double now = WaitForFrame(pace);

            // Once the game has released its resources for closing, no other frame may run.
            if (isClosing)
                break;

            double seconds = RoundToSteps(Math.Max(now - last, 0));
            // Not "now", because the time lost to rounding must be included in a later frame, or the clocks would run slow.
            last += seconds;
            SetInBackground(!IsInForeground);
            double begin = Now;
            CountLateFrame(begin - lastBegin);
            lastBegin = begin;
            // once per second, because asking for the screens takes time
            if (Clock.Frame % 60 == 0)
            {
                FollowScreen();
                // The player may minimise the window next and close it from the taskbar. Then it is too late to ask for its position.
                SavePlacement();
            }

            // A minimised window isn't drawn, but must still be polled.
            RunFrame(seconds, Raylib.IsWindowMinimized() ? Raylib.PollInputEvents : Show);
        }

        // The game saves when this is raised. If the player closed the window, that has already happened.
        if (isClosedBySystem)
            Log.SafeInvoke(Terminating);
    }

    /// <summary>
    /// Stops waiting for the screen if the graphics card is slightly too slow for it. Each picture would miss its turn and wait for the next
    /// one, which halves the frame rate.
    /// </summary>
    static void CountLateFrame(double seconds)
    {
        // Even longer frames have other reasons, such as loading, or a screen that is switched off.
        bool isLate = seconds > 1.5 / FrameRate && seconds < 0.1;
        lateFrames = Math.Max(0, lateFrames + (isLate ? 1 : -1));
        if (lateFrames > MaxLateFrames)
            Raylib.ClearWindowState(ConfigFlags.VSyncHint);
    }

    static void RunFrame(double seconds, Action draw)
    {
        // Each call into the game catches its own exceptions. This is the last resort, so that there is always a next frame.
        try
        {
            Frame.Run(seconds, draw);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Waits until the next frame is due, and returns that time. On a busy machine, the wait may end slightly later.</summary>
    static double WaitForFrame(FramePace pace)
    {
        ReadInput();

        bool isScreenAwaited = !isInBackground && Raylib.IsWindowState(ConfigFlags.VSyncHint);
        double start = pace.PlanFrame(Now, 1 / FrameRate, isScreenAwaited);
        while (start > Now && !isClosing)
        {
            bool isBackInForeground = isInBackground && IsInForeground;
            if (isBackInForeground)
                return Now;

            SleepUntilPoll(start - Now);
            Poll();
        }

        return start;
    }

    /// <summary>Sleeps until the next frame is due, but not longer than input can wait.</summary>
    static void SleepUntilPoll(double secondsUntilFrame)
    {
        // Thread.Sleep may take half a millisecond longer than requested.
        int milliseconds = (int)(secondsUntilFrame * 1000 - 0.5);
        if (milliseconds > 0)
            Thread.Sleep(Math.Min(milliseconds, MaxPollInterval));
        // This is precise, but on Windows it would keep the processor as busy as polling.
        else if (!OperatingSystem.IsWindows())
            Raylib.WaitTime(secondsUntilFrame);
    }

    /// <summary>The longest time between two polls, in milliseconds.</summary>
    static int MaxPollInterval
    {
        get
        {
            // soon enough for a player who returns
            if (isInBackground)
                return 25;

            // Without the system's own mouse events, only the last click or wheel step between two polls is reported.
            return MouseEvents.IncludeWheel ? int.MaxValue : 1;
        }
    }

    internal static void Poll()
    {
        Raylib.PollInputEvents();
        ReadInput();
    }

    static void ReadInput()
    {
        WindowInput.Read();
        // Raylib.IsWindowResized would miss two changes: those in the middle of a frame, such as by the button for full screen on Windows,
        // because the frame ends with another poll; and those of a Mac's window that only keeps its size in points on another screen.
        if (GetSize() != fittedSize)
            UpdateScreen();

        // The request is cleared by the next poll.
        if (Raylib.WindowShouldClose())
            RequestClose();
    }

    static void RequestClose()
    {
        if (CloseRequested == null)
            Close();
        else
            Log.SafeInvoke(CloseRequested);
    }

    /// <summary>Rounds a frame's time to whole steps if it is close. Otherwise frames with no step and with two would alternate.</summary>
    static double RoundToSteps(double seconds)
    {
        const double maxDifference = 0.003;
        double whole = Math.Round(seconds / Clock.StepLength) * Clock.StepLength;
        bool isAlmostWhole = whole > 0 && Math.Abs(seconds - whole) < maxDifference;
        return isAlmostWhole ? whole : seconds;
    }

    /// <summary>Whether the game runs at full speed: its window has the focus, or doesn't need it.</summary>
    static bool IsInForeground => RunsInBackground || Raylib.IsWindowFocused();

    internal static void SetInBackground(bool value)
    {
        if (isInBackground == value)
            return;

        isInBackground = value;
        Log.SafeInvoke(value ? EnteredBackground : LeftBackground);
    }

    internal static void Reset()
    {
        EnteredBackground = delegate { };
        LeftBackground = delegate { };
        CloseRequested = null;
        Terminating = delegate { };
        isInBackground = false;
        lateFrames = 0;
        isClosing = false;
        isClosedBySystem = false;
        ExitMessage.Text = null;
        FrameRate = 60;
    }

    /// <summary>Draws the frame and presents it.</summary>
    public static void Show()
    {
        Raylib.BeginDrawing();
        SceneRenderer.Draw();
        EndDrawing();
    }

    /// <summary>
    /// Presents what was drawn, and polls. Replaces Raylib.EndDrawing, which also saves a picture or records a film whenever F12 is pressed.
    /// </summary>
    internal static void EndDrawing()
    {
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
        Raylib.PollInputEvents();
    }
}
