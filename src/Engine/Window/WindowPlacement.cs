using System.Globalization;

namespace Skelmoor.Engine;

/// <summary>
/// A window's position and size, in pixels (points on a Mac) from the upper left corner of the first screen, and whether it fills its
/// screen.
/// </summary>
/// <param name="IsMaximized">whether it fills the screen except for the taskbar, or will after leaving full screen</param>
public readonly record struct WindowPlacement(int Left, int Top, int Width, int Height, bool IsFullScreen, bool IsMaximized = false)
{
    /// <summary>The size of a new window, if the screen has room for it.</summary>
    public const int DefaultWidth = 1280, DefaultHeight = 720;

    /// <summary>Height of the title bar, which must stay visible so that the window can be moved.</summary>
    const int TitleBarHeight = 40;

    /// <summary>Height of the system's taskbar, which would cover the buttons at the bottom of the window.</summary>
    const int TaskbarHeight = 48;

    public override string ToString()
    {
        string state = (IsFullScreen, IsMaximized) switch
        {
            (true, true) => "full-maximized",
            (true, false) => "full",
            (false, true) => "maximized",
            _ => "window",
        };
        return string.Create(CultureInfo.InvariantCulture, $"{Left} {Top} {Width} {Height} {state}");
    }

    /// <summary>Parses the output of <see cref="ToString"/>.</summary>
    /// <returns>null if the text has another format</returns>
    public static WindowPlacement? Parse(string text)
    {
        string[] parts = text.Split(' ', StringSplitOptions.TrimEntries);
        if (parts.Length != 5 || parts[4] is not ("full-maximized" or "full" or "maximized" or "window"))
            return null;

        int?[] numbers = [.. parts.Take(4).Select(Read)];
        if (numbers is not [{ } left, { } top, { } width, { } height])
            return null;
        if (width <= 0 || height <= 0)
            return null;

        bool isFullScreen = parts[4].StartsWith("full", StringComparison.Ordinal);
        bool isMaximized = parts[4].EndsWith("maximized", StringComparison.Ordinal);
        return new WindowPlacement(left, top, width, height, isFullScreen, isMaximized);

        static int? Read(string number)
        {
            bool isNumber = int.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value);
            return isNumber && Math.Abs((long)value) < 100_000 ? value : null;
        }
    }

    /// <summary>Returns the position of a new window: in the middle of the screen, with room above and below for a taskbar.</summary>
    /// <param name="scale">the size of everything on this screen, 1 for the usual one</param>
    public static WindowPlacement GetCentered(WindowPlacement screen, float scale)
    {
        int width = Math.Min(screen.Width, (int)(DefaultWidth * scale));
        int height = Math.Min(screen.Height - 2 * (int)(TaskbarHeight * scale), (int)(DefaultHeight * scale));
        int left = screen.Left + (screen.Width - width) / 2;
        int top = screen.Top + (screen.Height - height) / 2;
        return new WindowPlacement(left, top, width, height, IsFullScreen: false);
    }

    /// <summary>
    /// Returns this position, moved and shrunk so that window and title bar are on the screen with the largest overlap. If there is no
    /// overlap, the first screen is used.
    /// </summary>
    /// <param name="screens">at least one</param>
    public WindowPlacement ClampTo(IReadOnlyList<WindowPlacement> screens)
    {
        var screen = screens.MaxBy(GetOverlap);
        int width = Math.Min(Width, screen.Width);
        int height = Math.Min(Height, screen.Height - TitleBarHeight);
        return this with
        {
            Left = Math.Clamp(Left, screen.Left, screen.Left + screen.Width - width),
            Top = Math.Clamp(Top, screen.Top + TitleBarHeight, screen.Top + screen.Height - height),
            Width = width,
            Height = height,
        };
    }

    public bool IsVisibleOn(IEnumerable<WindowPlacement> screens) => screens.Max(GetOverlap) > 0;

    long GetOverlap(WindowPlacement other) =>
        GetOverlapLength(Left, Width, other.Left, other.Width) * GetOverlapLength(Top, Height, other.Top, other.Height);

    static long GetOverlapLength(int from, int length, int otherFrom, int otherLength) =>
        Math.Max(0, Math.Min(from + length, otherFrom + otherLength) - Math.Max(from, otherFrom));
}
