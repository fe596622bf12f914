using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>A data folder of its own, and a program that can be started in it again and again.</summary>
public abstract class DataFolderTest : EngineTest
{
    readonly string before = DataFolder.Path;

    protected string Folder { get; } = Directory.CreateTempSubdirectory("skelmoor").FullName;

    protected DataFolderTest() => DataFolder.Path = Folder;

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
