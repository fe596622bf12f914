namespace Skelmoor.Utils;

/// <summary>
/// The platform for which the game was built, whatever it runs on. Texts, offers and the sync depend on it, but not the window.
/// </summary>
public static class Platform
{
    /// <summary>
    /// Whether the game is built for iOS, where it has achievements. Only tests set this, and <see cref="IsAndroid"/> stays true.
    /// </summary>
    public static bool IsIOS { get; internal set; }
    public static bool IsAndroid => true;
    public static bool IsAndroidDevice => true;
    public static bool IsWindows => false;

    /// <summary>Whether the game was built for a desktop system's shop.</summary>
    public static bool IsWSA => false;

    public static string PlatformString => "Android";
}
