namespace Skelmoor.Services;

/// <summary>The folder in which this player's files live. The developers' program has one of its own, so that it can't spoil a real game.</summary>
public static class DataFolder
{
    static string? path;

    /// <summary>Made on first use.</summary>
    public static string Path
    {
        get => path ??= Make(Usual("skelmoor"));
        set => path = Make(value);
    }

    /// <summary>Where the system keeps the data of a program of that name.</summary>
    public static string Usual(string program) => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), program);

    static string Make(string folder)
    {
        Directory.CreateDirectory(folder);
        return folder;
    }

    /// <summary>
    /// Keeps every other game out of the folder until the claim is disposed. The system holds the lock, so it ends with the process
    /// however that ends.
    /// </summary>
    /// <param name="claim">none where nothing can be written, and so nothing overwritten</param>
    /// <returns>false if another game has the folder</returns>
    public static bool TryClaim(out IDisposable? claim)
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
            return error is not IOException || !File.Exists(file);
        }
    }
}
