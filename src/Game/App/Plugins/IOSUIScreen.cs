namespace Skelmoor.Plugins;

/// <summary>The screen size in pixels.</summary>
public static class IOSUIScreen
{
    public static int GetWidth() => Screen.Width;

    public static int GetHeight() => Screen.Height;
}
