using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>
/// Checks the libraries that lie beside the program. One that is cut short would end the program when it is loaded, and our own window
/// needs one of them, so they are checked before anything else.
/// </summary>
static class NativeLibraries
{
    /// <summary>The list of the libraries, which the build writes. Names count from the program's folder.</summary>
    public const string ListName = "content/libraries.txt";

    static readonly ContentList list = new(AppContext.BaseDirectory, ListName);

    /// <summary>
    /// The versions of OpenSSL that .NET can use on Linux. Without one it would end the program at the first digest. The library comes from
    /// the system, which keeps it up to date.
    /// </summary>
    static readonly string[] openSsl = ["libssl.so.3", "libssl.so.1.1"];

    /// <summary>Returns the first library that is missing or damaged; null if there is none.</summary>
    public static string? FindDamage() => list.FindDamage();

    /// <summary>Returns the first library that this system can't load, or OpenSSL if it has none; null if all can be loaded.</summary>
    public static string? FindRefused() =>
        list.Names.FirstOrDefault(static name => !CanLoad(Path.Combine(AppContext.BaseDirectory, name)))
        ?? (OperatingSystem.IsLinux() && !openSsl.Any(CanLoad) ? openSsl[0] : null);

    static bool CanLoad(string library) => NativeLibrary.TryLoad(library, out _);
}
