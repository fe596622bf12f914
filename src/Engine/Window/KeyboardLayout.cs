using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>The player's keyboard layout. The window library only reports a key's position.</summary>
static partial class KeyboardLayout
{
    /// <summary>The letter keys of an English keyboard in the order of their codes, which have gaps between the rows.</summary>
    const string LetterKeys = "QWERTYUIOP____ASDFGHJKL_____ZXCVBNM";

    const int FirstCode = 16;

    /// <summary>The number of a request to the system for a key's letter.</summary>
    const uint ToLetter = 1;

    /// <summary>
    /// Whether this key types an A, such as the one beside Tab on a French keyboard. If it types no Latin letter, its position decides.
    /// </summary>
    public static bool IsLetterA(Key key)
    {
        int index = LetterKeys.IndexOf((char)key);
        char letter = index < 0 ? default : GetLetter(FirstCode + index);
        return char.IsAsciiLetter(letter) ? letter is 'a' or 'A' : key == Key.A;
    }

    static char GetLetter(int code)
    {
        if (OperatingSystem.IsWindows())
            return (char)Convert((uint)code, ToLetter);

        return OperatingSystem.IsLinux() ? Display.GetLetter(code) : default;
    }

    [LibraryImport("user32.dll", EntryPoint = "MapVirtualKeyW")]
    private static partial uint Convert(uint code, uint request);
}
