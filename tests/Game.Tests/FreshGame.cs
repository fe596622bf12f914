using System.Net;
using System.Runtime.CompilerServices;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>
/// Resets the game before each test, because most managers are singletons. Every test begins without configuration and player, and always
/// gets the same random numbers.
/// </summary>
static partial class FreshGame
{
    const int Seed = 7;

    [ModuleInitializer]
    internal static void Prepare()
    {
        UseOwnDataFolder();
        InstallTools();
        // without a proxy, because this machine's proxy can't reach the servers of the tests
        HttpClient.DefaultProxy = new WebProxy();
        // test data may use the game before the first test resets it
        FreshStart.Reset();
        EngineTest.Preparing += Reset;
    }

    /// <summary>Adds the developer tools, only in the tests of the developers' game.</summary>
    static partial void InstallTools();

    /// <summary>
    /// Gives this process its own data folder, so that tests don't see a real player's progress, or files of tests in another process.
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
        DropManager.Instance.Reset(Seed);
    }
}
