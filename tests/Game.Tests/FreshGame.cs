using System.Runtime.CompilerServices;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>
/// Resets the game before each test, because most managers exist once for a process. Every test begins without configuration and without a
/// player, and always gets the same random numbers.
/// </summary>
static partial class FreshGame
{
    const int Seed = 7;

    [ModuleInitializer]
    internal static void Prepare()
    {
        UseOwnDataFolder();
        InstallTools();
        // tables of cases may use the game before the first test resets it
        FreshStart.Reset();
        EngineTest.Preparing += Reset;
    }

    /// <summary>Adds the developer's tools, in the tests of his game only.</summary>
    static partial void InstallTools();

    /// <summary>
    /// Gives this process a data folder of its own, so that no test meets the progress of somebody who plays on this machine, or the files
    /// of tests in another process.
    /// </summary>
    static void UseOwnDataFolder()
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-tests");
        DataFolder.Path = folder.FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);
    }

    public static void Reset()
    {
        FreshStart.Reset();
        DropManager.Instance.StartAnew(Seed);
    }
}
