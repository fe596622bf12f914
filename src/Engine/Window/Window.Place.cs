using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The window's position, and switching to full screen.</summary>
public static partial class Window
{
    const int UsualWidth = 1280, UsualHeight = 720;

    /// <summary>The window's position when it opens; null for the middle of the screen. After closing, its last position.</summary>
    public static WindowPlace? Place { get; set; }

    public static bool IsFullScreen => IsOpen && Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    public static void SwitchFullScreen()
    {
        if (!IsOpen)
            return;
        NotePlace();
        Raylib.ToggleBorderlessWindowed();
        Log.Line(IsFullScreen ? "The window fills the screen." : "The window no longer fills the screen.");
    }

    /// <summary>Brings the window to the front, even if minimised.</summary>
    public static void BringToFront()
    {
        if (!IsOpen)
            return;
        if (Raylib.IsWindowMinimized())
            Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    static void Settle()
    {
        var screens = Enumerable.Range(0, Raylib.GetMonitorCount()).Select(static it => PlaceOf(it)).ToArray();
        if (screens.Length == 0)
            return;
        var wanted = Place ?? InMiddleOf(PlaceOf(Raylib.GetCurrentMonitor()));
        var place = wanted.Within(screens);
        Raylib.SetWindowSize(place.Width, place.Height);
        Raylib.SetWindowPosition(place.Left, place.Top);
        Place = place;
        if (place.IsFullScreen)
            Raylib.ToggleBorderlessWindowed();
    }

    static WindowPlace PlaceOf(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        int width = Raylib.GetMonitorWidth(monitor);
        int height = Raylib.GetMonitorHeight(monitor);
        return new WindowPlace((int)corner.X, (int)corner.Y, width, height, IsFullScreen: false);
    }

    static WindowPlace InMiddleOf(WindowPlace screen)
    {
        // On high-DPI screens the window must be scaled. macOS does that automatically, because it measures in points.
        float scale = OperatingSystem.IsMacOS() ? 1 : Math.Clamp(Raylib.GetWindowScaleDPI().X, 1, 4);
        int width = Math.Min(screen.Width, (int)(UsualWidth * scale));
        int height = Math.Min(screen.Height, (int)(UsualHeight * scale));
        int left = screen.Left + (screen.Width - width) / 2;
        int top = screen.Top + (screen.Height - height) / 2;
        return new WindowPlace(left, top, width, height, IsFullScreen: false);
    }

    static void NotePlace()
    {
        // A full-screen or minimised window keeps its previous position.
        if (!IsFullScreen && !Raylib.IsWindowMinimized())
        {
            var corner = Raylib.GetWindowPosition();
            int width = Raylib.GetScreenWidth();
            int height = Raylib.GetScreenHeight();
            Place = new WindowPlace((int)corner.X, (int)corner.Y, width, height, IsFullScreen: false);
        }
        Place = Place is { } place ? place with { IsFullScreen = IsFullScreen } : null;
    }
}
