using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>Restarts the game within one process, step by step. For tests, the gallery and the workbench.</summary>
static class FreshStart
{
    static readonly Lazy<StaticSnapshot> initialSnapshot = new(TakeFirstSnapshot);

    /// <summary>
    /// Resets engine, services and game to their state at the first call, which must therefore come before anything is loaded. Only the
    /// English texts are loaded. New managers, caches and static events are reset automatically.
    /// </summary>
    public static void Reset() => RestoreSnapshot(initialSnapshot.Value);

    static void RestoreSnapshot(StaticSnapshot snapshot)
    {
        Frame.Reset();
        ServiceHosts.WaitUntilIdle();
        snapshot.Restore();
    }

    /// <summary>Returns an action that restores the current state, for tools that restart hundreds of times.</summary>
    public static Action CaptureState()
    {
        var snapshot = TakeSnapshot();
        return () => RestoreSnapshot(snapshot);
    }

    static StaticSnapshot TakeFirstSnapshot()
    {
        LocalizationManager.Instance.LoadLanguage(Language.English, LocalizationManager.AssetLocation.Resources);
        return TakeSnapshot();
    }

    static StaticSnapshot TakeSnapshot()
    {
        // a type of each of our assemblies with state
        Type[] assemblyMarkers = [typeof(DataFolder), typeof(Game), typeof(FreshStart)];
        var types = assemblyMarkers.SelectMany(it => it.Assembly.GetTypes());
        // keep the tool's data folder, because resetting it would lead to the player's own
        return new StaticSnapshot(types.Except([typeof(FreshStart), typeof(DataFolder)]));
    }

    /// <summary>Loads pictures, fonts and the configuration.</summary>
    public static void LoadContent()
    {
        Assets.Load();
        FontsController.Create();
        LoadConfig();
    }

    /// <summary>Loads the game's own configuration immediately, without the loading screen.</summary>
    /// <exception cref="InvalidDataException">the readers reject it</exception>
    public static void LoadConfig()
    {
        var table = ConfigValues.Read(Assets.ReadBytes(WebConfigLoader.DefaultConfigFile), new ConfigReport());
        if (!WebConfigLoader.Readers.Apply(table))
            throw new InvalidDataException(string.Join('\n', table.Report.Faults));
    }

    /// <summary>Loads this profile into all managers; null is a new player's. No file is changed.</summary>
    public static void LoadPlayer(ILoader? profile = null) => Load(Saveables.InOrder, profile ?? SaveGameLoaders.Default);

    /// <summary>Loads a profile into these managers only, for tests of a part of the game.</summary>
    public static void Load(IReadOnlyList<ISaveable> saveables, ILoader profile)
    {
        foreach (var saveable in saveables)
            saveable.CleanupBeforeOnLoad();

        foreach (var saveable in saveables)
            saveable.OnLoad(SaveGameLoaders.Default, profile);
    }

    /// <summary>Returns the profile as a save would write it now, for <see cref="LoadPlayer"/>.</summary>
    public static ILoader CaptureProfile()
    {
        var profile = new SaveGameJsonSaver();
        // A profile in memory belongs to no account.
        foreach (var saveable in Saveables.InOrder.Where(it => it is not SyncManager))
            saveable.OnSave(SaveGameSavers.Default, profile);

        return SaveGameJsonLoader.FromServerJsonObject(profile.JsonObject);
    }

    /// <summary>Restarts the program without a scene. Its content is loaded, but no save yet.</summary>
    public static void Restart(params ReadOnlySpan<ISaveable> moreSaveables)
    {
        Reset();
        LoadContent();
        Saveables.Register();

        foreach (var saveable in moreSaveables)
            SaveGameService.Instance.RegisterSaveable(saveable);
    }
}
