namespace Skelmoor.SaveGame;

public sealed partial class SaveGameService
{
    /// <summary>The game goes on, but what the player earns from now on may be lost. Raised once until a save succeeds again.</summary>
    public event Action SavingFailed = delegate { };

    /// <summary>The last save couldn't be written.</summary>
    public bool HasFailed { get; private set; }

    void SaveOnPause() => SaveUserData("OnApplicationPaused");

    /// <param name="reason">for the log</param>
    /// <param name="ignoreBlock">writes the profile even while a sync owns it</param>
    public void SaveUserData(string reason, SaveMode mode = SaveMode.LocalAndServer, bool saveEvenIfSavingIsDisabled = false,
        bool ignoreBlock = false)
    {
        if (IsCrashed)
        {
            Log.Warning("SaveGameService.SaveUserData, skipping because game is crashed");
            return;
        }
        if (IsServerModeSaveBlocked && !ignoreBlock)
        {
            if (mode == SaveMode.OnlyServer)
            {
                Log.Line("SaveGameService.SaveUserData, ignoring mode OnlyServer");
                return;
            }
            if (mode == SaveMode.LocalAndServer)
                Log.Line("SaveGameService.SaveUserData, changing mode from LocalAndServer to OnlyLocal");
            mode = SaveMode.OnlyLocal;
        }
        if (!IsLoaded)
        {
            Log.Warning("SaveGameService.SaveUserData, can not save because did not load");
            return;
        }
        if (saveEvenIfSavingIsDisabled || !Settings.Instance.LocalSave.IsSavingDisabled)
            Save(reason, mode);
        else
            Log.Line("SaveGameService.SaveUserData, DISABLED");
    }

    void Save(string reason, SaveMode mode)
    {
        Log.Line($"SaveGameService.Save, mode={mode}, reason \"{reason}\"");
        var local = new SaveGameJsonSaver();
        var profile = new SaveGameJsonSaver();
        Collect(mode == SaveMode.OnlyServer ? SaveGameSavers.Default : local, mode == SaveMode.OnlyLocal ? SaveGameSavers.Default : profile);

        bool isWritten = true;
        if (mode != SaveMode.OnlyLocal)
            isWritten = Write(SyncManager.StorageName, () => SyncManager.Instance.SaveToDataset(profile.JsonObject));
        if (mode != SaveMode.OnlyServer)
        {
            localLoader = null;
            isWritten &= Write(SaveGameJsonSaver.Filename, local.SaveToStorage);
        }
        HasFailed = !isWritten;
    }

    void Collect(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var saveable in saveables)
            saveable.OnSave(saverLocal, saverServer);
    }

    /// <summary>A full disk or a folder that can't be written to is no reason to end the game: what was saved before still stands.</summary>
    bool Write(string file, Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"FAILED to write file {file}\n{error.Message}");
            if (!HasFailed)
                Log.Guard(SavingFailed);
            HasFailed = true;
            return false;
        }
    }
}
