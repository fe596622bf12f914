using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>
/// Saves and loads all managers together, in the order in which they registered: what belongs to this machine in a local
/// file, what the player earned in his profile.
/// </summary>
public sealed partial class SaveGameService : ISaveable
{
    public enum SaveMode { LocalAndServer, OnlyLocal, OnlyServer }

    internal const string SyncOffKey = "SyncOff", SaverVersionKey = "saver.version";

    readonly List<ISaveable> saveables = [];

    internal SaveGameService() => saveables.Add(this);

    public static SaveGameService Instance { get; internal set; } = new();

    public IReadOnlyList<ISaveable> Saveables => saveables;

    /// <summary>Whether the first load is over. Nothing is saved before: it would be a game without its progress.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Whether the profile belongs to a sync at the moment, and isn't saved.</summary>
    public bool IsServerModeSaveBlocked { get; set; }

    /// <summary>
    /// Raised when all managers have loaded: at the start, and whenever another profile took over. Brings the profile's reader.
    /// </summary>
    public event Action<ILoader> LoadedMultiple = delegate { };

    /// <summary>Raised when the profile was written by a newer game, so that this one must not touch it.</summary>
    public event Action UpdateRequired = delegate { };

    /// <summary>Raised with the name of the profile's file if it can't be read now, because another program holds it.</summary>
    public event Action<string> ProfileClosed = delegate { };

    static bool IsCrashed => Game.Instance.Exists() && Game.Instance.IsCrashed;

    public void RegisterSaveable(ISaveable saveable) => saveables.Add(saveable);

    /// <summary>Loads everything for the first time.</summary>
    /// <returns>false if the profile can't be read now, or is of a newer version; then the game can't go on</returns>
    public bool LoadInitialUserData()
    {
        if (saveables.Count < 2)
            throw new InvalidOperationException("Nobody registered for the save.");
        Migration.Instance.ReadData();
        isFirstLaunch = LocalLoader is SaveGameDefaultLoader;
        if (OpenProfile() is not { } profile)
            return false;
        // Loaded twice, so that developers notice a manager that can't load again.
        if (!Game.IsProduction && !IsCrashed)
            profile = SyncManager.Instance.InitialOpenAccount();
        Migration.Instance.ClearUserIdPre110();
        if (profile.LoadedVersion > SaveGameJsonSaver.Version)
        {
            RefuseNewerProfile(profile.LoadedVersion);
            return false;
        }
        if (!IsLoaded && Game.Instance.Exists())
        {
            Game.Instance.ApplicationPaused += SaveOnPause;
            Game.Instance.Updated += SaveChanges;
        }
        IsLoaded = true;
        // The map's first picture shouldn't wait for a save.
        nextLook = Clock.Unscaled + SecondsBetweenLooks;
        Log.Guard(LoadedMultiple, profile);
        return true;
    }

    ILoader? OpenProfile()
    {
        try
        {
            return SyncManager.Instance.InitialOpenAccount();
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            // A game that went on would save an empty progress over the real one.
            Log.Warning(error.Message);
            if (Game.Instance.Exists())
                Game.Instance.IsCrashed = true;
            Log.Guard(ProfileClosed, SyncManager.StorageName);
            return null;
        }
    }

    public void LoadInitialInternal(ILoader serverProfileLoader) => Load(LocalLoader, serverProfileLoader);

    /// <summary>Loads another profile, which takes over from the present one.</summary>
    public void LoadWithCustomServerLoader(ILoader serverLoader)
    {
        Log.Line("SaveGameService.LoadWithCustomServerLoader");
        isFirstLaunch = false;
        Load(LocalLoader, serverLoader);
        Log.Guard(LoadedMultiple, serverLoader);
    }

    void Load(ILoader localLoader, ILoader serverLoader)
    {
        foreach (var saveable in saveables)
            saveable.CleanupBeforeOnLoad();
        foreach (var saveable in saveables)
            ForgivingLoad.Load(saveable, localLoader, serverLoader);
    }

    void RefuseNewerProfile(int version)
    {
        Log.Warning($"ConfigAndDateLoader, tried to load version {version}, but current is {SaveGameJsonSaver.Version}");
        if (Game.Instance.Exists())
            Game.Instance.IsCrashed = true;
        Log.Guard(UpdateRequired);
    }

    /// <summary>Saves the version, which is the first item of every profile.</summary>
    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(SaverVersionKey, saverServer.SaverVersion);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) { }

    /// <summary>Erases all that the player did on this machine, and quits.</summary>
    /// <param name="setPrefsSyncOff">so that the cloud doesn't bring it back at the next start</param>
    public void Wipe(bool setPrefsSyncOff)
    {
        writing?.Wait();
        localLoader = null;
        SyncManager.Instance.Wipe();
        foreach (string file in Directory.GetFiles(DataFolder.Path, "*.sav*"))
        {
            Log.Line("Deleting " + file);
            File.Delete(file);
        }
        Preferences.DeleteAll();
        if (setPrefsSyncOff)
            Preferences.Set(SyncOffKey, 1);
        Preferences.Save();
        Game.QuitWithoutSaving();
    }
}
