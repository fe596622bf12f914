using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Requests to the window on a Mac that the window library doesn't offer.</summary>
static unsafe partial class MacWindow
{
    /// <summary>The bit of a window's style that is set while it fills the screen.</summary>
    const nint FullScreenStyle = 1 << 14;

    public const string Library = "/usr/lib/libobjc.A.dylib";

    /// <summary>Whether the window fills the screen. The player can also change that with the green button in its title bar.</summary>
    public static bool IsFullScreen => (Send("styleMask") & FullScreenStyle) != 0;

    public static void ToggleFullScreen() => Send("toggleFullScreen:");

    /// <summary>Calls a method of the window, without a sender if it expects one.</summary>
    static nint Send(string method) => Send((nint)Raylib.GetWindowHandle(), GetSelector(method), sender: 0);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint GetSelector(string method);

    [LibraryImport(Library, EntryPoint = "objc_msgSend")]
    private static partial nint Send(nint receiver, nint selector, nint sender);
}
