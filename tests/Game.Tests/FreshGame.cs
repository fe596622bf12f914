using System.Runtime.CompilerServices;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>
/// Most managers are one for a process. Every test finds them as a program does that has read nothing yet: no rows, no texts, no player,
/// and always the same dice.
/// </summary>
static class FreshGame
{
    const int Seed = 7;

    [ModuleInitializer]
    internal static void Prepare() => EngineTest.Preparing += Reset;

    static void Reset()
    {
        Belongings.Instance = new Belongings();
        RosterTies.Instance = new RosterTies();
        WebConfigLoader.Readers.Apply(ConfigValues.Empty);
        LocalizationManager.Instance.Apply("{}"u8, Language.English);
        foreach (var saveable in Saveables.InOrder)
            saveable.CleanupBeforeOnLoad();
        DropManager.Instance.StartAnew(Seed);
    }
}
