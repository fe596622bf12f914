using System.Runtime.InteropServices;

namespace Skelmoor.Workbench;

/// <summary>Simulates a full disk, and a folder that belongs to another user.</summary>
static partial class Disk
{
    /// <summary>Less than a save needs, so that writing stops halfway.</summary>
    const ulong MaxBytes = 5_000;

    // from Linux: RLIMIT_FSIZE, SIGXFSZ, SIG_IGN, the user nobody
    const int FileSize = 1, FileTooLarge = 25, Ignore = 1, Nobody = 65534;

    // from Linux: CAP_DAC_OVERRIDE, CAP_DAC_READ_SEARCH, PR_CAPBSET_DROP
    const int OverrideRights = 1, SearchEverywhere = 2, DropCapability = 24;

    const uint ReadAll = 0b101_101_101, WriteOwner = 0b010_000_000;

    [StructLayout(LayoutKind.Sequential)]
    struct Limit
    {
        public ulong Soft, Hard;
    }

    /// <summary>Keeps files from growing beyond <see cref="MaxBytes"/>, as on a full disk.</summary>
    public static void LimitFileSize()
    {
        // otherwise the system kills the program
        signal(FileTooLarge, Ignore);
        SetMaxBytes(MaxBytes);
    }

    public static void RemoveFileSizeLimit() => SetMaxBytes(ulong.MaxValue);

    static void SetMaxBytes(ulong bytes)
    {
        getrlimit(FileSize, out var limit);
        limit.Soft = Math.Min(bytes, limit.Hard);
        setrlimit(FileSize, limit);
    }

    /// <summary>Runs an action whose child processes must obey file permissions, even if an administrator started this one.</summary>
    public static void RunWithoutCapabilities(Action start)
    {
        // a child process inherits the capabilities of the thread that starts it
        var thread = new Thread(() =>
        {
            if (OperatingSystem.IsLinux())
            {
                prctl(DropCapability, OverrideRights, 0, 0, 0);
                prctl(DropCapability, SearchEverywhere, 0, 0, 0);
            }

            start();
        });
        thread.Start();
        thread.Join();
    }

    /// <summary>Makes a folder read-only until <see cref="Unprotect"/>.</summary>
    public static void Protect(string folder)
    {
        chmod(folder, ReadAll);
        // an administrator could still write there, so the process switches users
        if (Environment.IsPrivilegedProcess)
            seteuid(Nobody);
    }

    public static void Unprotect(string folder)
    {
        if (getuid() == 0)
            seteuid(0);

        chmod(folder, ReadAll | WriteOwner);
    }

    [LibraryImport("libc")]
    private static partial int getrlimit(int what, out Limit limit);

    [LibraryImport("libc")]
    private static partial int setrlimit(int what, in Limit limit);

    [LibraryImport("libc")]
    private static partial nint signal(int number, nint handler);

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int chmod(string path, uint mode);

    [LibraryImport("libc")]
    private static partial int prctl(int what, nuint value, nuint third, nuint fourth, nuint fifth);

    [LibraryImport("libc")]
    private static partial uint getuid();

    [LibraryImport("libc")]
    private static partial int seteuid(uint user);
}
