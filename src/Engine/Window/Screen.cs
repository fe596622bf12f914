namespace Skelmoor.Engine;

/// <summary>
/// The part of the window that contains the picture. Its aspect ratio is limited to what the layout supports; black bars fill the rest.
/// Cameras and pointer use pixels from its lower left corner.
/// </summary>
public static class Screen
{
    /// <summary>Minimum aspect ratio. Narrower windows get bars above and below.</summary>
    const float MinAspectRatio = 16 / 10f;

    /// <summary>Maximum aspect ratio. Wider windows get bars at the sides.</summary>
    const float MaxAspectRatio = 13 / 6f;

    const float DefaultDotsPerInch = 96;

    static Screen() => Reset();

    public static int Width { get; private set; }
    public static int Height { get; private set; }
    public static float DotsPerInch { get; internal set; }

    /// <summary>Offset of the picture from the window's left edge.</summary>
    internal static int Left { get; private set; }
    internal static int Bottom { get; private set; }
    internal static int WindowWidth { get; private set; }
    internal static int WindowHeight { get; private set; }

    public static event Action Resized = delegate { };

    /// <summary>Fits the picture into a window of this size. Tests also call this, without a window.</summary>
    public static void Fit(int windowWidth, int windowHeight)
    {
        // On Windows, a minimised window has no size. The game runs on, and needs a picture to draw into.
        if (windowWidth <= 0 || windowHeight <= 0)
            return;

        var sizeBefore = (Width, Height);
        WindowWidth = windowWidth;
        WindowHeight = windowHeight;
        Width = Math.Min(windowWidth, (int)MathF.Round(windowHeight * MaxAspectRatio));
        Height = Math.Min(windowHeight, (int)MathF.Round(windowWidth / MinAspectRatio));
        Left = (windowWidth - Width) / 2;
        Bottom = (windowHeight - Height) / 2;

        if (sizeBefore != (Width, Height))
            Log.SafeInvoke(Resized);
    }

    internal static void Reset()
    {
        Resized = delegate { };
        Fit(1280, 720);
        DotsPerInch = DefaultDotsPerInch;
    }
}
