namespace Skelmoor.Plugins;

/// <summary>The size of the picture in pixels.</summary>
public static class IOSUIScreen
{
    public static int GetWidth() => Screen.Width;

    public static int GetHeight() => Screen.Height;
}
