using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Where the window stands, and whether it fills the screen.</summary>
public static partial class Window
{
    const int UsualWidth = 1280, UsualHeight = 720;

    /// <summary>Where the window is to open, by the code that remembers it; when it has closed, where it stood.</summary>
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

    /// <summary>Brings the window over all others, also out of the task bar.</summary>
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
        var place = (Place ?? InMiddleOf(PlaceOf(Raylib.GetCurrentMonitor()))).Within(screens);
        Raylib.SetWindowSize(place.Width, place.Height);
        Raylib.SetWindowPosition(place.Left, place.Top);
        Place = place;
        if (place.IsFullScreen)
            Raylib.ToggleBorderlessWindowed();
    }

    static WindowPlace PlaceOf(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        return new WindowPlace((int)corner.X, (int)corner.Y, Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor), false);
    }

    /// <summary>As large as on other screens where the system enlarges everything, because its pixels are small.</summary>
    static WindowPlace InMiddleOf(WindowPlace screen)
    {
        // a Mac counts in points, which it enlarges itself
        float scale = OperatingSystem.IsMacOS() ? 1 : Math.Clamp(Raylib.GetWindowScaleDPI().X, 1, 4);
        int width = Math.Min(screen.Width, (int)(UsualWidth * scale)), height = Math.Min(screen.Height, (int)(UsualHeight * scale));
        return new WindowPlace(screen.Left + (screen.Width - width) / 2, screen.Top + (screen.Height - height) / 2, width, height, false);
    }

    /// <summary>A window that fills the screen, or lies in the task bar, keeps the place that it had before.</summary>
    static void NotePlace()
    {
        if (!IsFullScreen && !Raylib.IsWindowMinimized())
        {
            var corner = Raylib.GetWindowPosition();
            Place = new WindowPlace((int)corner.X, (int)corner.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight(), false);
        }
        Place = Place is { } place ? place with { IsFullScreen = IsFullScreen } : null;
    }
}
