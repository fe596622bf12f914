using System.Diagnostics;

namespace Skelmoor.Engine;

/// <summary>
/// Waits for files that another program has opened. On Windows, virus scanners and backups do that for a moment, and then a file can't be
/// replaced, moved or perhaps even read.
/// </summary>
public static class BusyFile
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(1);

    /// <summary>Accesses a file, and keeps trying for up to a second if that fails.</summary>
    public static T Retry<T>(Func<T> access)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                return access();
            }
            catch (Exception error) when (MayBeBusy(error) && watch.Elapsed < timeout)
            {
                Thread.Sleep(10);
            }
        }
    }

    /// <inheritdoc cref="Retry{T}"/>
    public static void Retry(Action access) => Retry(() =>
    {
        access();
        return true;
    });

    static bool MayBeBusy(Exception error) =>
        error is (IOException or UnauthorizedAccessException) and not (FileNotFoundException or DirectoryNotFoundException);
}
