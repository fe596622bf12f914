using System.Runtime.CompilerServices;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>A data folder of its own, and a program that can be started in it again and again.</summary>
public abstract class SaveTest : EngineTest
{
    readonly string before = DataFolder.Path;

    protected string Folder { get; } = Directory.CreateTempSubdirectory("skelmoor").FullName;

    protected SaveTest()
    {
        DataFolder.Path = Folder;
        Start();
    }

    /// <summary>No test reads what somebody plays on this machine.</summary>
    [ModuleInitializer]
    internal static void LeaveThePlayerAlone()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "data");
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        DataFolder.Path = folder;
    }

    protected static SaveGameService Start(params ReadOnlySpan<ISaveable> saveables)
    {
        Preferences.Reload();
        Saveables.StartAnew(saveables);
        return SaveGameService.Instance;
    }

    protected string PathOf(string file) => Path.Combine(Folder, file);

    public override void Dispose()
    {
        DataFolder.Path = before;
        Start();
        Directory.Delete(Folder, recursive: true);
        base.Dispose();
    }
}
