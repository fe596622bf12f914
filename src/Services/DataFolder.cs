using System.Diagnostics;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// The folder in which this player's files live. The developers' program has one of its own, so that it can't spoil a real game.
/// </summary>
public static class DataFolder
{
    /// <summary>How long a claim is tried: the system needs a moment to clean up after a game that was killed.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(3);

    static string? path;

    /// <summary>The path of the folder, which is made on first use.</summary>
    public static string Path
    {
        get => path ??= Make(Usual("skelmoor"));
        set => path = Make(value);
    }

    /// <summary>Whether the folder is there. If it can't be made, whatever would lie in it counts as missing.</summary>
    public static bool Exists => Directory.Exists(Path);

    /// <summary>Whether the player may not look into the folder, since it belongs to somebody else.</summary>
    public static bool IsClosed => IsRefused(static () =>
    {
        foreach (string entry in Directory.EnumerateFileSystemEntries(Path).Take(1))
            File.GetAttributes(entry);
    });

    /// <summary>Whether this file is there but can't be opened: another program has locked it, or it belongs to somebody else.</summary>
    public static bool IsFileClosed(string name)
    {
        string file = System.IO.Path.Combine(Path, name);
        return File.Exists(file) && IsRefused(() => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite).Dispose());
    }

    static bool IsRefused(Action look)
    {
        try
        {
            look();
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    /// <summary>Returns the folder in which the system keeps the data of a program of that name.</summary>
    public static string Usual(string program) => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), program);

    static string Make(string folder)
    {
        try
        {
            MakePrivate(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The data folder can't be made: {error.Message}");
        }
        return folder;
    }

    /// <summary>
    /// Makes a folder that only this user can read, or closes one to others: proofs, tokens and passwords lie in it. On Windows the folder
    /// above decides who can read it.
    /// </summary>
    public static void MakePrivate(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);
            return;
        }
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Directory.CreateDirectory(folder, owner);
        var mode = File.GetUnixFileMode(folder);
        if ((mode & ~owner) == 0)
            return;
        try
        {
            File.SetUnixFileMode(folder, mode & owner);
        }
        catch (UnauthorizedAccessException)
        {
            Log.Warning($"{folder} belongs to somebody else, who can read it.");
        }
    }

    /// <summary>
    /// Keeps every other game out of the folder until the claim is disposed. The system holds the lock, so it ends with the process
    /// however that ends.
    /// </summary>
    /// <param name="claim">null where nothing can be written, and so nothing overwritten</param>
    /// <returns>false if another game has the folder</returns>
    public static bool TryClaim(out IDisposable? claim)
    {
        var waiting = Stopwatch.StartNew();
        while (!TryClaimAtOnce(out claim))
        {
            if (waiting.Elapsed > patience)
                return false;
            Thread.Sleep(50);
        }
        return true;
    }

    static bool TryClaimAtOnce(out IDisposable? claim)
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
            // Only a file that is there and can't be opened means that another game has it.
            return error is not IOException || !File.Exists(file);
        }
    }
}
