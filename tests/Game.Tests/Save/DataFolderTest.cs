using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>A test with a data folder of its own, in which the game can be started several times.</summary>
public abstract class DataFolderTest : EngineTest
{
    readonly string before = DataFolder.Path;

    protected string Folder { get; } = Directory.CreateTempSubdirectory("skelmoor").FullName;

    protected DataFolderTest() => DataFolder.Path = Folder;

    /// <summary>Starts the program with these saved objects, without a scene. A first load may follow.</summary>
    protected static SaveGameService Start(params ReadOnlySpan<ISaveable> saveables)
    {
        FreshStart.Restart(saveables);
        return SaveGameService.Instance;
    }

    protected string PathOf(string file) => Path.Combine(Folder, file);

    public override void Dispose()
    {
        ServiceHosts.WaitUntilIdle();
        DataFolder.Path = before;
        Directory.Delete(Folder, recursive: true);
        base.Dispose();
    }
}
