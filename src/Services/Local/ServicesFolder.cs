using static System.IO.Path;

namespace Skelmoor.Services;

/// <summary>
/// Where the local services keep their files. Unless another folder is chosen, that is within the data folder, and goes with it.
/// </summary>
public static class ServicesFolder
{
    static string? chosen;

    public static string Path
    {
        get => chosen ?? Combine(DataFolder.Path, "services");
        set => chosen = value;
    }

    /// <summary>Lets the services keep their files outside the data folder, so that the copy of a player's progress outlives it.</summary>
    public static void UseOwnFolder()
    {
        string wished = SettingsFile.GetText("services.folder");
        chosen = wished == "" ? TrimEndingDirectorySeparator(DataFolder.Path) + "-services" : Combine(wished, GetFileName(DataFolder.Path));
    }
}
