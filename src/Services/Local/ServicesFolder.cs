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

    /// <summary>Chooses a folder outside the data folder, whose loss the second copy of a player's progress must outlive.</summary>
    public static void UseOwnFolder()
    {
        string wished = SettingsFile.GetText("services.folder");
        chosen = wished == "" ? TrimEndingDirectorySeparator(DataFolder.Path) + "-services" : Combine(wished, GetFileName(DataFolder.Path));
    }
}
