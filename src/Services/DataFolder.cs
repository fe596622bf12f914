using System.Diagnostics;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// The folder that contains this player's files. The developers' program has its own, so that it can't damage a real game.
/// </summary>
public static class DataFolder
{
    /// <summary>How long to try to lock the folder. After a game was killed, the system takes a moment to release it.</summary>
    static readonly TimeSpan lockTimeout = TimeSpan.FromSeconds(3);

    static string? path;

    /// <summary>The path of the folder, which is created on first use.</summary>
    public static string Path
    {
        get => path ??= CreateIfPossible(GetDefaultPath("skelmoor"));
        set => path = CreateIfPossible(value);
    }

    /// <summary>Whether the folder exists. If it can't be created, all files in it count as missing.</summary>
    public static bool Exists => Directory.Exists(Path);

    /// <summary>Whether the player has no access to the folder.</summary>
    public static bool IsInaccessible => IsAccessDenied(() =>
    {
        // A folder may list its files without giving access to them.
        foreach (string entry in Directory.EnumerateFileSystemEntries(Path).Take(1))
            File.GetAttributes(entry);
    });

    /// <summary>Whether this file exists but can't be opened, because another program has locked it or the player has no access.</summary>
    public static bool IsFileInaccessible(string name)
    {
        string file = System.IO.Path.Combine(Path, name);
        return File.Exists(file)
            && IsAccessDenied(() => BusyFile.Retry(() => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite).Dispose()));
    }

    static bool IsAccessDenied(Action access)
    {
        try
        {
            access();
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    /// <summary>Returns the system's default data folder for a program of this name.</summary>
    public static string GetDefaultPath(string program) => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), program);

    /// <summary>Creates the folder if possible, and returns its path in any case.</summary>
    static string CreateIfPossible(string folder)
    {
        try
        {
            CreatePrivate(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The data folder can't be created: {error.Message}");
        }

        return folder;
    }

    /// <summary>
    /// Creates a folder that only this user can read, or closes it to others, because it contains proofs, tokens and passwords. On
    /// Windows, the parent folder determines the access.
    /// </summary>
    public static void CreatePrivate(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);
            return;
        }

        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Directory.CreateDirectory(folder, owner);

        var mode = File.GetUnixFileMode(folder);
        bool isPrivate = (mode & ~owner) == 0;
        if (isPrivate)
            return;

        try
        {
            File.SetUnixFileMode(folder, mode & owner);
        }
        catch (UnauthorizedAccessException)
        {
            Log.Warning($"{folder} belongs to another user, who can read it.");
        }
    }

    /// <summary>
    /// Makes the player's and the services' files writable. After they were restored from a disc or a backup, they may be write-protected,
    /// and Windows doesn't replace such files.
    /// </summary>
    public static void RemoveWriteProtection()
    {
        try
        {
            foreach (string folder in new[] { Path, ServicesFolder.Path }.Where(Directory.Exists))
            {
                foreach (var file in new DirectoryInfo(folder).EnumerateFiles().Where(it => it.IsReadOnly))
                    file.IsReadOnly = false;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The player's files are write-protected: {error.Message}");
        }
    }

    /// <summary>
    /// Locks the folder against other games until the claim is disposed. The system releases the lock even after a crash.
    /// </summary>
    /// <param name="claim">null if nothing can be written, and so nothing can be overwritten</param>
    /// <returns>false if another game keeps it locked for three seconds</returns>
    public static bool TryClaim(out IDisposable? claim)
    {
        var watch = Stopwatch.StartNew();
        while (!TryClaimOnce(out claim))
        {
            if (watch.Elapsed > lockTimeout)
                return false;

            Thread.Sleep(50);
        }

        return true;
    }

    static bool TryClaimOnce(out IDisposable? claim)
    {
        string file = System.IO.Path.Combine(Path, "running.lock");
        claim = null;
        try
        {
            claim = new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            bool isLockedByOther = error is IOException && File.Exists(file);
            // If no other game has locked the file, nothing can be written here, so no lock is needed.
            return !isLockedByOther;
        }
    }
}
