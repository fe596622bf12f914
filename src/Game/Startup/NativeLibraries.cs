using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>
/// What the program loads from beside itself. A library that is cut short would end it while it loads, and our own window needs one of
/// them, so they are looked at before anything else.
/// </summary>
static class NativeLibraries
{
    /// <summary>The build writes it, with names as seen from the program.</summary>
    public const string ListName = "content/libraries.txt";

    static readonly ContentList list = new(AppContext.BaseDirectory, ListName);

    /// <summary>
    /// Versions of OpenSSL that .NET takes on Linux: without one it would end the program at the first digest. This library comes from the
    /// system, which keeps it up to date.
    /// </summary>
    static readonly string[] openSsl = ["libssl.so.3", "libssl.so.1.1"];

    /// <summary>The first that is missing or damaged; none if all are whole.</summary>
    public static string? FindDamage() => list.FindDamage();

    /// <summary>The first that is whole, and that the system doesn't take all the same, or lacks.</summary>
    public static string? FindRefused() =>
        list.Names.FirstOrDefault(static name => !CanLoad(Path.Combine(AppContext.BaseDirectory, name)))
        ?? (OperatingSystem.IsLinux() && !openSsl.Any(CanLoad) ? openSsl[0] : null);

    static bool CanLoad(string library) => NativeLibrary.TryLoad(library, out _);
}
