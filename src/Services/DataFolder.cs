namespace Skelmoor.Services;

/// <summary>The folder in which this player's files live. The developer build has one of its own, so that it can't spoil a real game.</summary>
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
}
