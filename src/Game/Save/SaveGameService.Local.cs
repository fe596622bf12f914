using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>Reads the local save, which contains the settings of this device.</summary>
public sealed partial class SaveGameService
{
    /// <summary>Older versions whose local files are read if this version has none, newest first.</summary>
    static readonly int[] olderVersions =
    [
        32000, 31000, 30600, 30500, 30400, 30000, 29200, 29100, 29000, 28200, 28100, 28000, 27800, 27000, 26100, 26000, 25100, 25000,
        24100, 24000, 23000, 22300, 22100, 22000, 21100, 20300, 20100, 20000, 19000, 18000, 17000, 16000, 15000, 14900, 14800, 14700,
        14600, 14500, 14400, 14300, 14200, 14000, 13000, 12000, 11000,
    ];

    /// <summary>The last local save; null if it must be read again.</summary>
    ILoader? localLoader;

    /// <summary>Null before the first load.</summary>
    bool? isFirstLaunch;

    /// <summary>Reads the last local save. For code that needs an item before the first load.</summary>
    public ILoader LocalLoader => localLoader ??= CreateLocalLoader();

    /// <summary>Whether no local save could be read at the start.</summary>
    public bool IsFirstLaunch => isFirstLaunch ?? !HasLocalSave;

    /// <summary>Whether a local save of any version could be read.</summary>
    bool HasLocalSave => LocalLoader is not SaveGameDefaultLoader;

    static ILoader CreateLocalLoader()
    {
        var current = new SaveGameJsonLoader(SaveGameJsonSaver.Version, SaveGameJsonSaver.Filename);
        if (current.LoadFromStorage())
            return current;

        AtomicFile.RenameUnreadable(Path.Combine(DataFolder.Path, SaveGameJsonSaver.Filename));
        var older = olderVersions.Select(version => new SaveGameJsonLoader(version, SaveGameJsonSaver.GetFileName(version)));
        return older.FirstOrDefault(loader => loader.LoadFromStorage()) ?? SaveGameLoaders.Default;
    }
}
