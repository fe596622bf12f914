namespace Skelmoor.Utils;

/// <summary>
/// For which shop and which services the game was made, whatever machine it runs on: texts, offers and the sync of progress hang on
/// it. What the machine really is concerns the window alone.
/// </summary>
public static class Platform
{
    /// <summary>Only tests and the gallery switch it on.</summary>
    public static bool IsIOS { get; internal set; }
    public static bool IsAndroid => true;
    public static bool IsAndroidDevice => true;
    public static bool IsWindows => false;

    /// <summary>A desktop shop.</summary>
    public static bool IsWSA => false;

    public static string PlatformString => "Android";
}
