namespace Skelmoor.Utils;

/// <summary>
/// The shop and the services for which the game was made, whatever machine it runs on. Texts, offers and the sync of progress depend on it;
/// only the window depends on the real machine.
/// </summary>
public static class Platform
{
    /// <summary>Whether the game is made for iOS. Only tests and the gallery switch it on.</summary>
    public static bool IsIOS { get; internal set; }
    public static bool IsAndroid => true;
    public static bool IsAndroidDevice => true;
    public static bool IsWindows => false;

    /// <summary>Whether the game was made for the shop of a desktop system.</summary>
    public static bool IsWSA => false;

    public static string PlatformString => "Android";
}
