using System.Globalization;

namespace Skelmoor.Engine;

/// <summary>Where a window stands, in pixels from the upper left corner of the first screen, and whether it fills its screen.</summary>
public readonly record struct WindowPlace(int Left, int Top, int Width, int Height, bool IsFullScreen)
{
    /// <summary>Room for the title bar, without which a window can't be moved.</summary>
    const int TitleBar = 40;

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Left} {Top} {Width} {Height} {(IsFullScreen ? "full" : "window")}");

    /// <summary>Reads what <see cref="ToString"/> wrote.</summary>
    /// <returns>null if the text is something else</returns>
    public static WindowPlace? Parse(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.TrimEntries);
        if (words is not [var left, var top, var width, var height, ("full" or "window") and var state])
            return null;
        if (Read(left) is not { } x || Read(top) is not { } y)
            return null;
        if (Read(width) is not (> 0 and { } w) || Read(height) is not (> 0 and { } h))
            return null;
        return new WindowPlace(x, y, w, h, IsFullScreen: state == "full");

        static int? Read(string number)
        {
            bool isNumber = int.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value);
            return isNumber && Math.Abs((long)value) < 100_000 ? value : null;
        }
    }

    /// <summary>
    /// Returns this place, moved and shrunk until window and title bar lie on the screen that the window covers most. If it covers none,
    /// that is the first one.
    /// </summary>
    /// <param name="screens">at least one</param>
    public WindowPlace Within(IReadOnlyList<WindowPlace> screens)
    {
        var screen = screens.MaxBy(SharedArea);
        int width = Math.Min(Width, screen.Width);
        int height = Math.Min(Height, screen.Height - TitleBar);
        return this with
        {
            Left = Math.Clamp(Left, screen.Left, screen.Left + screen.Width - width),
            Top = Math.Clamp(Top, screen.Top + TitleBar, screen.Top + screen.Height - height),
            Width = width,
            Height = height,
        };
    }

    long SharedArea(WindowPlace other) =>
        SharedLength(Left, Width, other.Left, other.Width) * SharedLength(Top, Height, other.Top, other.Height);

    static long SharedLength(int from, int length, int otherFrom, int otherLength) =>
        Math.Max(0, Math.Min(from + length, otherFrom + otherLength) - Math.Max(from, otherFrom));
}
