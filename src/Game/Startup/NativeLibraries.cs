using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>
/// What the program loads from beside itself. A library that is cut short would end it while it loads, and our own window needs one of
/// them, so they are looked at before anything else.
/// </summary>
static class NativeLibraries
{
    /// <summary>The build writes it, with names as seen from the program.</summary>
    static readonly ContentList list = new(AppContext.BaseDirectory, "content/libraries.txt");

    /// <summary>The first that is missing or damaged; none if all are whole.</summary>
    public static string? FindDamage() => list.FindDamage();

    /// <summary>The first that is whole, and that the system doesn't take all the same.</summary>
    public static string? FindRefused() =>
        list.Names.FirstOrDefault(static name => !NativeLibrary.TryLoad(Path.Combine(AppContext.BaseDirectory, name), out _));
}
