using System.ComponentModel;
using System.Diagnostics;

namespace Skelmoor;

/// <summary>Opens the system's settings and browser.</summary>
public static class NativeSettings
{
    public static void OpenDateSettings()
    {
        Log.Info("NativeSettings.OpenDateSettings");

        // Full paths, because a bare name could start a program from the current folder.
        if (OperatingSystem.IsWindows())
            Start(Path.Combine(Environment.SystemDirectory, "timedate.cpl"));
        else if (OperatingSystem.IsMacOS())
            Start("/usr/bin/open", "/System/Library/PreferencePanes/DateAndTime.prefPane");
        else
            Start("/usr/bin/gnome-control-center", "system");
    }

    /// <summary>Opens a web page in the player's browser. Any other address is only logged.</summary>
    public static void OpenUrl(string url)
    {
        if (IsWebUrl(url))
            Start(new Uri(url).AbsoluteUri);
        else
            Log.Warning("Not a web address: " + url);
    }

    /// <summary>Whether this is a web address. Anything else could open a file or start a program.</summary>
    public static bool IsWebUrl(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var page) && page.Scheme is "https" or "http";

    static void Start(string fileName, params string[] arguments)
    {
        try
        {
            using var started = Process.Start(new ProcessStartInfo(fileName, arguments) { UseShellExecute = true });
        }
        catch (Exception error) when (error is Win32Exception or FileNotFoundException)
        {
            Log.Warning($"{fileName} could not be opened: {error.Message}");
        }
    }
}
