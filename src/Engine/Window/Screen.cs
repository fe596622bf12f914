namespace Skelmoor.Engine;

/// <summary>
/// The part of the window that holds the picture. Its ratio stays within what the game is laid out for; black bars fill the rest. Cameras
/// and pointer count in pixels from its lower left corner.
/// </summary>
public static class Screen
{
    /// <summary>The smallest width of the picture against its height. Narrower windows get bars above and below.</summary>
    const float Narrowest = 16 / 10f;

    /// <summary>The largest width of the picture against its height. Wider windows get bars at the sides.</summary>
    const float Widest = 13 / 6f;

    const float UsualDotsPerInch = 96;

    static Screen() => Reset();

    public static int Width { get; private set; }
    public static int Height { get; private set; }
    public static float DotsPerInch { get; internal set; }

    /// <summary>Where the picture begins in the window.</summary>
    internal static int Left { get; private set; }
    internal static int Bottom { get; private set; }
    internal static int WindowWidth { get; private set; }
    internal static int WindowHeight { get; private set; }

    public static event Action Resized = delegate { };

    /// <summary>Places the picture in a window of this size. Tests do the same without a window.</summary>
    public static void Fit(int windowWidth, int windowHeight)
    {
        var sizeBefore = (Width, Height);
        WindowWidth = windowWidth;
        WindowHeight = windowHeight;
        Width = Math.Min(windowWidth, (int)MathF.Round(windowHeight * Widest));
        Height = Math.Min(windowHeight, (int)MathF.Round(windowWidth / Narrowest));
        Left = (windowWidth - Width) / 2;
        Bottom = (windowHeight - Height) / 2;
        if (sizeBefore != (Width, Height))
            Log.Guard(Resized);
    }

    internal static void Reset()
    {
        Resized = delegate { };
        Fit(1280, 720);
        DotsPerInch = UsualDotsPerInch;
    }
}
