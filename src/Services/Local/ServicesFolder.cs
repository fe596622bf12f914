using static System.IO.Path;

namespace Skelmoor.Services;

/// <summary>
/// The folder in which the local services store their files. By default, it is inside the data folder and is deleted with it.
/// </summary>
public static class ServicesFolder
{
    static string? customPath;

    public static string Path
    {
        get => customPath ?? Combine(DataFolder.Path, "services");
        set => customPath = value;
    }

    /// <summary>Moves the services' files outside the data folder, so that the copy of the player's progress outlives it.</summary>
    public static void UseSeparateFolder()
    {
        string configuredFolder = SettingsFile.GetString("services.folder");
        customPath = configuredFolder == ""
            ? TrimEndingDirectorySeparator(DataFolder.Path) + "-services"
            : Combine(configuredFolder, GetFileName(DataFolder.Path));
    }
}
