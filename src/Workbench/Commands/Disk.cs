using System.Runtime.InteropServices;

namespace Skelmoor.Workbench;

/// <summary>Makes this process see a disk that takes no more, or a folder that belongs to another user.</summary>
static partial class Disk
{
    /// <summary>The bytes that a file may have: less than a save needs, so that writing stops in the middle of it.</summary>
    const ulong Room = 5_000;

    const int FileSize = 1, FileTooLarge = 25, Nobody = 65534;

    /// <summary>
    /// The powers by which an administrator reads and writes whatever the rights of a file say; and the call that gives them away.
    /// </summary>
    const int OverrideRights = 1, SearchEverywhere = 2, GiveAway = 24;
    const uint ReadAll = 0b101_101_101, WriteOwner = 0b010_000_000;

    [StructLayout(LayoutKind.Sequential)]
    struct Limit
    {
        public ulong Soft, Hard;
    }

    /// <summary>Lets no file grow any further, as on a full disk.</summary>
    public static void Fill()
    {
        // otherwise the system ends a program that writes on
        signal(FileTooLarge, 1);
        SetRoom(Room);
    }

    public static void Free() => SetRoom(ulong.MaxValue);

    static void SetRoom(ulong bytes)
    {
        getrlimit(FileSize, out var limit);
        limit.Soft = Math.Min(bytes, limit.Hard);
        setrlimit(FileSize, limit);
    }

    /// <summary>Starts something that has to obey the rights of files even if this process needn't.</summary>
    public static void WithoutPowers(Action start)
    {
        // the powers are those of a thread, and go down to what it starts
        var thread = new Thread(() =>
        {
            if (OperatingSystem.IsLinux())
            {
                prctl(GiveAway, OverrideRights, 0, 0, 0);
                prctl(GiveAway, SearchEverywhere, 0, 0, 0);
            }
            start();
        });
        thread.Start();
        thread.Join();
    }

    /// <summary>Closes this folder to writing. An administrator becomes another user until <see cref="Unprotect"/>.</summary>
    public static void Protect(string folder)
    {
        chmod(folder, ReadAll);
        // an administrator may write everywhere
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
