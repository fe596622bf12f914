using Skelmoor.Services;

namespace Skelmoor;

/// <summary>External addresses, from the program's settings. An empty one counts as missing.</summary>
public static class PlatformConstants
{
    /// <summary>The names of the addresses. KORV is this game, and BV another one by the same publisher.</summary>
    public enum Keys { None, WriteReviewAddress, DownloadKORV, DownloadBV, DeeplinkBV, SourceAppBV, PrivacyPolicy }

    public static string WriteReviewAddress => GetValue(Keys.WriteReviewAddress);
    public static string DownloadKORV => GetValue(Keys.DownloadKORV);
    public static string DownloadBV => GetValue(Keys.DownloadBV);
    public static string DeeplinkBV => GetValue(Keys.DeeplinkBV);
    public static string SourceAppBV => GetValue(Keys.SourceAppBV);
    public static string PrivacyPolicy => GetValue(Keys.PrivacyPolicy);

    /// <summary>Whether this address is set. Check this first, because reading a missing one throws.</summary>
    public static bool HaveValue(Keys key) => SettingsFile.GetString($"addresses.{key}") != "";

    public static string GetValue(Keys key) => HaveValue(key)
        ? SettingsFile.GetString($"addresses.{key}")
        : throw new InvalidOperationException($"PlatformConstants. Failed to GetValue: {key}; Platform: {Utils.Platform.PlatformString}");
}
