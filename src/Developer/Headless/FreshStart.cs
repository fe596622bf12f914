using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>How tests, gallery and workbench start the game anew within one process, step by step.</summary>
static class FreshStart
{
    static readonly Lazy<StaticSnapshot> untouched = new(TakeFirstSnapshot);

    /// <summary>
    /// Puts engine, services and game back to their state at the first call, which must therefore come before anything is loaded. Only
    /// the English texts are there. A new manager, cache or static event needs no line here.
    /// </summary>
    public static void Reset() => GoBackTo(untouched.Value);

    static void GoBackTo(StaticSnapshot snapshot)
    {
        Frame.Reset();
        ServiceHosts.WaitUntilIdle();
        snapshot.Restore();
    }

    /// <summary>Returns an action that brings this very moment back, for tools that start anew hundreds of times.</summary>
    public static Action Remember()
    {
        var snapshot = TakeSnapshot();
        return () => GoBackTo(snapshot);
    }

    static StaticSnapshot TakeFirstSnapshot()
    {
        LocalizationManager.Instance.LoadLanguage(Language.English, LocalizationManager.AssetLocation.Resources);
        return TakeSnapshot();
    }

    static StaticSnapshot TakeSnapshot()
    {
        var types = ((Type[])[typeof(DataFolder), typeof(Game), typeof(FreshStart)]).SelectMany(static it => it.Assembly.GetTypes());
        // a tool has chosen its data folder for good: forgetting that would lead it to the player's own
        return new StaticSnapshot(types.Except([typeof(FreshStart), typeof(DataFolder)]));
    }

    /// <summary>Loads pictures, fonts and the configuration.</summary>
    public static void LoadContent()
    {
        Assets.Load();
        _ = new FontsController();
        LoadConfig();
    }

    /// <summary>Loads the configuration that comes with the game, at once and without the load screen.</summary>
    /// <exception cref="InvalidDataException">the readers refuse it</exception>
    public static void LoadConfig()
    {
        var table = ConfigValues.Read(Assets.ReadBytes(WebConfigLoader.DefaultConfig), new ConfigReport());
        if (!WebConfigLoader.Readers.Apply(table))
            throw new InvalidDataException(string.Join('\n', table.Report.Faults));
    }

    /// <summary>Makes every manager load this profile; null is that of a new player. No file is touched.</summary>
    public static void LoadPlayer(ILoader? profile = null) => Load(Saveables.InOrder, profile ?? SaveGameLoaders.Default);

    /// <summary>Makes only these managers load a profile, for tests of a part of the game.</summary>
    public static void Load(IReadOnlyList<ISaveable> saveables, ILoader profile)
    {
        foreach (var saveable in saveables)
            saveable.CleanupBeforeOnLoad();
        foreach (var saveable in saveables)
            saveable.OnLoad(SaveGameLoaders.Default, profile);
    }

    /// <summary>Returns the profile as a save would write it now, for <see cref="LoadPlayer"/>.</summary>
    public static ILoader SavePlayer()
    {
        var profile = new SaveGameJsonSaver();
        // A profile in memory belongs to no account.
        foreach (var saveable in Saveables.InOrder.Where(static it => it is not SyncManager))
            saveable.OnSave(SaveGameSavers.Default, profile);
        return SaveGameJsonLoader.FromServerJsonObject(profile.JsonObject);
    }

    /// <summary>Starts the program anew without a scene: it has its content, and the first load from the disk may follow.</summary>
    public static void Restart(params ReadOnlySpan<ISaveable> moreSaveables)
    {
        Reset();
        LoadContent();
        Saveables.Register();
        foreach (var saveable in moreSaveables)
            SaveGameService.Instance.RegisterSaveable(saveable);
    }
}
