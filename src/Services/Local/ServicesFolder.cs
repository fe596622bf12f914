using static System.IO.Path;

namespace Skelmoor.Services;

/// <summary>
/// The folder in which the local services store their files. By default, it is inside the data folder and is deleted with it.
/// </summary>
public static class ServicesFolder
{
    static string? chosen;

    public static string Path
    {
        get => chosen ?? Combine(DataFolder.Path, "services");
        set => chosen = value;
    }

    /// <summary>Moves the services' files outside the data folder, so that the copy of the player's progress outlives it.</summary>
    public static void UseOwnFolder()
    {
        string wished = SettingsFile.GetText("services.folder");
        chosen = wished == "" ? TrimEndingDirectorySeparator(DataFolder.Path) + "-services" : Combine(wished, GetFileName(DataFolder.Path));
    }
}
