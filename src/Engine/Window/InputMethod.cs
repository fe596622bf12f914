using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// The system's input method, which composes characters from several keys, such as Chinese ones. On Windows it takes letters and digits away
/// from the game, so it is only on while the player edits a text.
/// </summary>
static unsafe partial class InputMethod
{
    /// <summary>The number of a request to the system for the window's usual input method instead of none.</summary>
    const uint UsualMethod = 0x10;

    static bool isOn = true;

    public static void Set(bool on)
    {
        if (isOn == on || !OperatingSystem.IsWindows())
            return;

        isOn = on;
        _ = Associate((nint)Raylib.GetWindowHandle(), method: 0, on ? UsualMethod : 0);
    }

    [LibraryImport("imm32.dll", EntryPoint = "ImmAssociateContextEx")]
    private static partial int Associate(nint window, nint method, uint request);
}
