using System.Diagnostics;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The window's position, and switching to full screen.</summary>
public static partial class Window
{
    /// <summary>How long to wait for the focus, which a window only gets some time after it opens.</summary>
    static readonly TimeSpan focusTimeout = TimeSpan.FromSeconds(2);

    /// <summary>The screen that the window was last fitted to by <see cref="FollowScreen"/>, and the window's area after that.</summary>
    static (WindowPlacement Screen, WindowPlacement Window) lastFit;

    /// <summary>
    /// The window's position when it opens; null for the middle of the screen. While it is open, its last position, updated every second.
    /// </summary>
    public static WindowPlacement? Placement { get; set; }

    public static bool IsFullScreen { get; private set; }

    /// <summary>Whether the window is on a screen. A minimised one isn't, and there is no screen while the only monitor is unplugged.</summary>
    static bool IsOnScreen => !Raylib.IsWindowMinimized() && Raylib.GetMonitorCount() > 0;

    public static void ToggleFullScreen()
    {
        bool hasWindowManager = Display.HasWindowManager;
        if (!IsOpen || hasWindowManager && !WaitForFocus())
            return;

        SavePlacement();
        IsFullScreen = !IsFullScreen;
        // The window library only removes the frame and changes the size. GNOME would then never let the window become smaller again, and a
        // Mac would show its menu bar and its Dock in front of the picture.
        if (hasWindowManager)
            Display.SetFullScreen(IsFullScreen);
        else if (OperatingSystem.IsMacOS())
            MacWindow.ToggleFullScreen();
        else
            ToggleBorderless();

        if (!IsFullScreen)
            ReturnToVisibleScreen();

        Log.Info(IsFullScreen ? "The window fills the screen." : "The window no longer fills the screen.");
    }

    static void ToggleBorderless()
    {
        Raylib.ToggleBorderlessWindowed();
        // The window library also keeps the window above all others. After Alt+Tab, the other program's window would be hidden behind it.
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    /// <summary>
    /// Fits a full-screen window to its screen again if that has another resolution or was unplugged, or if Windows has made the window
    /// smaller because the only screen was switched off. A window manager does this itself.
    /// </summary>
    internal static void FollowScreen()
    {
        if (!IsOnScreen || !Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
            return;

        var screen = GetMonitor(Raylib.GetCurrentMonitor());
        if (lastFit == (screen, GetArea()))
            return;

        Raylib.SetWindowPosition(screen.Left, screen.Top);
        Raylib.SetWindowSize(screen.Width, screen.Height);
        // Otherwise the next frame would still have the old size.
        UpdateScreen();
        lastFit = (screen, GetArea());
    }

    /// <summary>Brings the window to the front, even if minimised.</summary>
    public static void BringToFront()
    {
        if (!IsOpen)
            return;

        if (Raylib.IsWindowMinimized())
            Restore();

        Raylib.SetWindowFocused();
    }

    /// <summary>Shows the minimised window again, as large as it was.</summary>
    static void Restore()
    {
        bool isMaximized = Raylib.IsWindowMaximized();
        Raylib.RestoreWindow();
        // The window is maximised again, but the window library has forgotten it, and the next start would open a normal window.
        if (isMaximized)
            Raylib.MaximizeWindow();
    }

    static void ApplyPlacement()
    {
        var screens = GetScreens();
        if (screens.Length == 0)
            return;

        var currentScreen = GetMonitor(Raylib.GetCurrentMonitor());
        var target = Placement ?? GetCentered(currentScreen);
        var placement = target.ClampTo(screens);
        Raylib.SetWindowSize(placement.Width, placement.Height);
        Raylib.SetWindowPosition(placement.Left, placement.Top);

        // First, so that a player who leaves full screen finds the window maximized again.
        if (placement.IsMaximized)
            Raylib.MaximizeWindow();
        if (placement.IsFullScreen)
            ToggleFullScreen();

        // Last, because ToggleFullScreen saves the window's position, and the window manager may not have moved it yet.
        Placement = placement;
    }

    /// <returns>false if the window doesn't get the focus</returns>
    static bool WaitForFocus()
    {
        var stopwatch = Stopwatch.StartNew();
        while (!Raylib.IsWindowFocused() && stopwatch.Elapsed < focusTimeout)
        {
            Thread.Sleep(5);
            Poll();
        }

        return Raylib.IsWindowFocused();
    }

    /// <summary>Moves the window if it would return to a screen that has been unplugged.</summary>
    static void ReturnToVisibleScreen()
    {
        var screens = GetScreens();
        if (Placement is not { } previous || screens.Length == 0 || previous.IsVisibleOn(screens))
            return;

        var placement = previous.ClampTo(screens);
        Raylib.SetWindowPosition(placement.Left, placement.Top);
    }

    static WindowPlacement[] GetScreens() => [.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(GetMonitor)];

    static WindowPlacement GetMonitor(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        int width = Raylib.GetMonitorWidth(monitor);
        int height = Raylib.GetMonitorHeight(monitor);
        return new WindowPlacement((int)corner.X, (int)corner.Y, width, height, IsFullScreen: false);
    }

    /// <summary>Returns the window's current position and size.</summary>
    static WindowPlacement GetArea()
    {
        var corner = Raylib.GetWindowPosition();
        return new WindowPlacement((int)corner.X, (int)corner.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight(), IsFullScreen: false);
    }

    static WindowPlacement GetCentered(WindowPlacement screen)
    {
        // On high-DPI screens the window must be scaled. macOS does that automatically, because it measures in points.
        float scale = OperatingSystem.IsMacOS() ? 1 : Math.Clamp(Raylib.GetWindowScaleDPI().X, 1, 4);
        return WindowPlacement.GetCentered(screen, scale);
    }

    /// <summary>Updates <see cref="Placement"/>. A window that is full-screen or on no screen keeps its previous position.</summary>
    static void SavePlacement()
    {
        if (OperatingSystem.IsMacOS())
            IsFullScreen = MacWindow.IsFullScreen;

        if (!IsFullScreen && IsOnScreen)
            Placement = Raylib.IsWindowMaximized() ? GetMaximizedPlacement() : GetArea();

        if (Placement is { } known)
            Placement = known with { IsFullScreen = IsFullScreen };
    }

    /// <summary>Returns the position of a new window on the same screen, to which a maximised one shrinks after the next start.</summary>
    static WindowPlacement GetMaximizedPlacement() => GetCentered(GetMonitor(Raylib.GetCurrentMonitor())) with { IsMaximized = true };
}
