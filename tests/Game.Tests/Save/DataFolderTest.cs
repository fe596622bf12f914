using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>A test with its own data folder, in which the game can be started several times.</summary>
public abstract class DataFolderTest : EngineTest
{
    readonly string previousPath = DataFolder.Path;

    protected string Folder { get; } = Directory.CreateTempSubdirectory("skelmoor").FullName;

    protected DataFolderTest() => DataFolder.Path = Folder;

    /// <summary>Starts the program with these saved objects, but without a scene or a loaded save.</summary>
    protected static SaveGameService Start(params ReadOnlySpan<ISaveable> saveables)
    {
        FreshStart.Restart(saveables);
        return SaveGameService.Instance;
    }

    protected string GetPath(string file) => Path.Combine(Folder, file);

    public override void Dispose()
    {
        ServiceHosts.WaitUntilIdle();
        DataFolder.Path = previousPath;
        Directory.Delete(Folder, recursive: true);
        base.Dispose();
    }
}
