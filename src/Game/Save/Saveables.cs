namespace Skelmoor.SaveGame;

/// <summary>Whose state outlives the program. They save and load in this order, and some need what an earlier one has loaded.</summary>
public static class Saveables
{
    public static IReadOnlyList<ISaveable> InOrder =>
    [
        SyncManager.Instance,
        LocalizationManager.Instance,
        Settings.Instance,
    ];

    public static void Register()
    {
        foreach (var saveable in InOrder)
            SaveGameService.Instance.RegisterSaveable(saveable);
    }
}
