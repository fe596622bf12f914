using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Shows a message in a native dialog, for players without a console when the game's window can't open.</summary>
public static partial class MessageBox
{
    const uint ErrorIcon = 0x10;

    /// <summary>Shows its two arguments. They have no names, because most good ones, such as "text", are words of the language.</summary>
    const string MacScript = "on run argv\ndisplay alert (item 1 of argv) message (item 2 of argv) as critical\nend run";

    /// <summary>Shows the message and, if the desktop supports that, waits until the player closes it.</summary>
    public static void Show(string title, string text)
    {
        Console.Error.WriteLine(text);

        if (OperatingSystem.IsWindows())
            _ = ShowBox(owner: 0, text, title, ErrorIcon);
        else if (OperatingSystem.IsMacOS())
            _ = TryRun("/usr/bin/osascript", "-e", MacScript, title, text);
        else
            _ = TryRunAny(title, text);
    }

    /// <summary>Shows the message with the first of these programs that is installed.</summary>
    static bool TryRunAny(string title, string text) =>
        TryRun("/usr/bin/zenity", "--error", "--no-markup", "--width=400", "--title", title, "--text", text)
        || TryRun("/usr/bin/kdialog", "--title", title, "--error", text)
        || TryRun("/usr/bin/xmessage", "-center", "-title", title, text.Replace(". ", ".\n"))
        || TryRun("/usr/bin/notify-send", title, text);

    /// <returns>false if the program isn't installed</returns>
    static bool TryRun(string program, params string[] parts)
    {
        try
        {
            using var process = Process.Start(program, parts);
            process.WaitForExit();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowBox(nint owner, string text, string title, uint kind);
}
