using System.Globalization;

namespace Skelmoor.Engine;

/// <summary>Where a window stands, in pixels from the upper left corner of the first screen, and whether it fills its screen.</summary>
public readonly record struct WindowPlace(int Left, int Top, int Width, int Height, bool IsFullScreen)
{
    /// <summary>For the title bar, without which a window can't be moved.</summary>
    const int Bar = 40;

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Left} {Top} {Width} {Height} {(IsFullScreen ? "full" : "window")}");

    /// <returns>none if the text is something else</returns>
    public static WindowPlace? Parse(string text)
    {
        if (text.Split(' ', StringSplitOptions.TrimEntries) is not [var left, var top, var width, var height, "full" or "window"])
            return null;
        return Read(left) is { } x && Read(top) is { } y && Read(width) is > 0 and { } w && Read(height) is > 0 and { } h
            ? new WindowPlace(x, y, w, h, text.TrimEnd().EndsWith("full")) : null;

        static int? Read(string number) =>
            int.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value)
                && Math.Abs((long)value) < 100_000 ? value : null;
    }

    /// <summary>
    /// The same on the screen that it covers most, or on the first one if that has gone: as a whole, and with its title bar.
    /// </summary>
    /// <param name="screens">at least one</param>
    public WindowPlace Within(IReadOnlyList<WindowPlace> screens)
    {
        var here = this;
        var screen =
            screens.MaxBy(it => Shared(here.Left, here.Width, it.Left, it.Width) * Shared(here.Top, here.Height, it.Top, it.Height));
        int width = Math.Min(Width, screen.Width), height = Math.Min(Height, screen.Height - Bar);
        return this with
        {
            Left = Math.Clamp(Left, screen.Left, screen.Left + screen.Width - width),
            Top = Math.Clamp(Top, screen.Top + Bar, screen.Top + screen.Height - height),
            Width = width,
            Height = height,
        };
    }

    static long Shared(int from, int length, int otherFrom, int otherLength) =>
        Math.Max(0, Math.Min(from + length, otherFrom + otherLength) - Math.Max(from, otherFrom));
}
