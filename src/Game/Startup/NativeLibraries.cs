using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>
/// Checks the libraries next to the program. A truncated one would end the program when it is loaded, and our own window needs one of
/// them, so this check comes first.
/// </summary>
static class NativeLibraries
{
    /// <summary>The list of libraries, written by the build. Paths are relative to the program's folder.</summary>
    public const string ListName = "content/libraries.txt";

    static readonly ContentManifest list = new(AppContext.BaseDirectory, ListName);

    /// <summary>
    /// The OpenSSL versions that .NET can use on Linux. Without one, it ends the program when it computes the first hash. The library
    /// isn't bundled, because the system keeps it up to date.
    /// </summary>
    static readonly string[] openSslNames = ["libssl.so.3", "libssl.so.1.1"];

    /// <summary>Returns the first library that is missing or damaged; null if there is none.</summary>
    public static string? FindDamaged() => list.FindDamaged();

    /// <summary>Returns the first library that this system can't load, or OpenSSL if it has none; null if all can be loaded.</summary>
    public static string? FindLoadFailure()
    {
        string? failedLibrary = list.Names.FirstOrDefault(name => !CanLoad(Path.Combine(AppContext.BaseDirectory, name)));
        if (failedLibrary != null)
            return failedLibrary;

        bool lacksOpenSsl = OperatingSystem.IsLinux() && !openSslNames.Any(CanLoad);
        return lacksOpenSsl ? openSslNames[0] : null;
    }

    static bool CanLoad(string library) => NativeLibrary.TryLoad(library, out _);
}
