using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>
/// Saves and loads all managers, in order of registration: device settings in a local file, the player's progress in his profile.
/// </summary>
public sealed partial class SaveGameService : ISaveable
{
    /// <summary>What to save. Local means the settings of this device, server the player's profile, which is also a file here.</summary>
    public enum SaveMode { LocalAndServer, OnlyLocal, OnlyServer }

    internal const string SyncOffKey = "SyncOff", SaverVersionKey = "saver.version";

    readonly List<ISaveable> saveables = [];

    internal SaveGameService() => saveables.Add(this);

    public static SaveGameService Instance { get; internal set; } = new();

    public IReadOnlyList<ISaveable> Saveables => saveables;

    /// <summary>Whether the first load has finished. Saving earlier would overwrite the player's progress.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Whether a sync prevents the profile from being saved. Setting this waits for a save that is running.</summary>
    public bool IsServerModeSaveBlocked
    {
        get;
        set
        {
            if (value)
                FinishSaving();

            field = value;
        }
    }

    /// <summary>Raised with the profile's reader when all managers have loaded: at the start, and whenever the profile changes.</summary>
    public event Action<ILoader> LoadedMultiple = delegate { };

    /// <summary>Raised when the profile was written by a newer version, so that this one mustn't change it.</summary>
    public event Action UpdateRequired = delegate { };

    /// <summary>
    /// Raised with the name of the profile's file if it can't be opened, for example because another program has locked it.
    /// </summary>
    public event Action<string> ProfileOpenFailed = delegate { };

    static bool IsCrashed => Game.Instance.Exists() && Game.Instance.IsCrashed;

    public void RegisterSaveable(ISaveable saveable) => saveables.Add(saveable);

    /// <summary>Loads everything for the first time.</summary>
    /// <returns>false if the profile can't be read or has a newer version, so that the game can't continue</returns>
    public bool LoadInitialUserData()
    {
        bool hasOnlyThis = saveables.Count == 1;
        if (hasOnlyThis)
            throw new InvalidOperationException("No saveables are registered.");

        Log.Info("SaveGameService.DoLoadUserData");
        Migration.Instance.ReadData();
        isFirstLaunch = !HasLocalSave;

        if (OpenProfile() is not { } profile)
            return false;

        // Load twice in development, to catch managers that can't load again.
        if (!Game.IsProduction && !IsCrashed)
            profile = SyncManager.Instance.InitialOpenAccount();

        Migration.Instance.ClearUserIdPre110();

        // Only checked now, because SyncManager opens and loads a profile in one step. Nothing has been saved yet.
        if (profile.LoadedVersion > SaveGameJsonSaver.Version)
        {
            RejectNewerProfile(profile.LoadedVersion);
            return false;
        }

        if (!IsLoaded && Game.Instance.Exists())
        {
            Game.Instance.ApplicationPaused += SaveOnPause;
            Game.Instance.Updated += SaveChanges;
            // After a crash, nothing else waits for a save that began before it.
            Game.Instance.ApplicationQuitting += FinishSaving;
        }

        IsLoaded = true;

        // Don't delay the map's first frame with a save.
        nextCheck = Clock.Unscaled + CheckIntervalSeconds;
        Log.SafeInvoke(LoadedMultiple, profile);
        SyncManager.Instance.OnProfileLoaded();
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
            Log.Warning(error.Message);

            // A game that counts as crashed saves nothing. Otherwise an empty profile would overwrite the real one.
            if (Game.Instance.Exists())
                Game.Instance.IsCrashed = true;

            Log.SafeInvoke(ProfileOpenFailed, SyncManager.StorageName);
            return null;
        }
    }

    /// <summary>
    /// Loads everything: local values from the file, the player's progress from this loader. Called by <see cref="SyncManager"/> when it
    /// has opened the profile.
    /// </summary>
    public void LoadInitialInternal(ILoader serverProfileLoader) => Load(LocalLoader, serverProfileLoader);

    /// <summary>Replaces the current profile with another one.</summary>
    public void LoadWithCustomServerLoader(ILoader serverLoader)
    {
        Log.Info("SaveGameService.LoadWithCustomServerLoader");
        isFirstLaunch = false;
        Load(LocalLoader, serverLoader);
        Log.SafeInvoke(LoadedMultiple, serverLoader);
        SyncManager.Instance.OnProfileLoaded();
    }

    void Load(ILoader localLoader, ILoader serverLoader)
    {
        if (!HasLocalSave)
            Log.Info("SaveGameService._Load, no savegame to load, using default loader");

        foreach (var saveable in saveables)
            saveable.CleanupBeforeOnLoad();

        foreach (var saveable in saveables)
            ForgivingLoad.Load(saveable, localLoader, serverLoader);
    }

    void RejectNewerProfile(int version)
    {
        Log.Warning($"ConfigAndDateLoader, tried to load version {version}, but current is {SaveGameJsonSaver.Version}");

        // A game that counts as crashed saves nothing.
        if (Game.Instance.Exists())
            Game.Instance.IsCrashed = true;

        Log.SafeInvoke(UpdateRequired);
    }

    /// <summary>Saves the version, which is the first item of every profile.</summary>
    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(SaverVersionKey, saverServer.SaverVersion);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) { }

    /// <summary>Deletes all progress and settings on this machine, and quits.</summary>
    /// <param name="setPrefsSyncOff">skips the sync at the next start, which would restore the progress</param>
    public void Wipe(bool setPrefsSyncOff)
    {
        saveTask?.Wait();
        localLoader = null;
        SyncManager.Instance.Wipe();

        foreach (string file in Directory.GetFiles(DataFolder.Path, "*.sav*"))
        {
            Log.Info("Deleting " + file);
            File.Delete(file);
        }

        Preferences.DeleteAll();
        if (setPrefsSyncOff)
            Preferences.Set(SyncOffKey, 1);

        Preferences.Save();
        Game.QuitWithoutSaving();
    }
}
