using System.Runtime.CompilerServices;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>
/// Most managers are one for a process. Every test finds them as a program does that has read nothing but its texts: no rows, no player,
/// and always the same dice.
/// </summary>
static partial class FreshGame
{
    const int Seed = 7;

    [ModuleInitializer]
    internal static void Prepare()
    {
        LeaveThePlayerAlone();
        InstallTools();
        // before any table of cases can touch the game
        FreshStart.Reset();
        EngineTest.Preparing += Reset;
    }

    /// <summary>A developer's game has some.</summary>
    static partial void InstallTools();

    /// <summary>No test reads what somebody plays on this machine, or what another process tests beside it.</summary>
    static void LeaveThePlayerAlone()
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
