using Skelmoor.Skedra;

namespace Skelmoor.SaveGame;

/// <summary>Writes the local save and the profile, at once or on another thread.</summary>
public sealed partial class SaveGameService
{
    readonly record struct WriteResult(string File, Exception? Error);

    readonly HashSet<string> unsavedFiles = [];

    /// <summary>
    /// The save that is running on another thread, if any. The next save waits for it, so that an older one never replaces a newer one.
    /// </summary>
    Task<List<WriteResult>>? saveTask;

    /// <summary>
    /// Raised when a save fails, and not again until all files could be written. The game continues, but new progress may be lost.
    /// </summary>
    public event Action SavingFailed = delegate { };

    /// <summary>Whether one of the files failed to be written when it was last saved.</summary>
    public bool HasFailed => unsavedFiles.Count > 0;

    /// <summary>Whether the profile failed to be written when it was last saved.</summary>
    public bool HasProfileFailed => unsavedFiles.Contains(SyncManager.StorageName);

    void SaveOnPause() => SaveUserData("OnApplicationPaused");

    /// <param name="reason">for the log</param>
    /// <param name="ignoreBlock">saves the profile even while a sync blocks that</param>
    public void SaveUserData(string reason, SaveMode mode = SaveMode.LocalAndServer, bool saveEvenIfSavingIsDisabled = false,
        bool ignoreBlock = false)
    {
        if (!CanSave(ref mode, saveEvenIfSavingIsDisabled, ignoreBlock))
            return;

        var write = PrepareWrite(reason, mode);
        RecordResults(write());
    }

    /// <summary>
    /// Saves the current state on another thread, without blocking the game. The routine ends when everything is written.
    /// </summary>
    public IEnumerator<float> CoSaveUserData(string reason, SaveMode mode)
    {
        if (!CanSave(ref mode, saveEvenIfSavingIsDisabled: false, ignoreBlock: false))
            yield break;

        // The state is collected now, and only written on the other thread.
        var write = PrepareWrite(reason, mode);
        var own = Worker.Run(write);
        saveTask = own;

        while (!own.IsCompleted)
            yield return Timing.WaitForFrame;

        // Otherwise a newer save has already finished this one.
        if (saveTask == own)
            FinishSaving();
    }

    /// <summary>Waits for the running save, if any, without blocking the game.</summary>
    public IEnumerator<float> CoFinishSaving()
    {
        while (saveTask is { IsCompleted: false })
            yield return Timing.WaitForFrame;

        FinishSaving();
    }

    /// <summary>Waits for the running save, if any, and handles its result.</summary>
    void FinishSaving()
    {
        if (saveTask == null)
            return;

        var results = saveTask.Result;
        saveTask = null;
        RecordResults(results);
    }

    /// <summary>
    /// Returns whether to save now. While a sync blocks the profile, changes the mode so that only the local file is saved.
    /// </summary>
    bool CanSave(ref SaveMode mode, bool saveEvenIfSavingIsDisabled, bool ignoreBlock)
    {
        if (IsCrashed)
        {
            Log.Warning("SaveGameService.SaveUserData, skipping because game is crashed");
            return false;
        }

        if (IsServerModeSaveBlocked && !ignoreBlock)
        {
            if (mode == SaveMode.OnlyServer)
            {
                Log.Info("SaveGameService.SaveUserData, ignoring mode OnlyServer");
                return false;
            }

            if (mode == SaveMode.LocalAndServer)
                Log.Info("SaveGameService.SaveUserData, changing mode from LocalAndServer to OnlyLocal");

            mode = SaveMode.OnlyLocal;
        }

        if (!IsLoaded)
        {
            Log.Warning("SaveGameService.SaveUserData, can not save because did not load");
            return false;
        }

        if (saveEvenIfSavingIsDisabled || !Settings.Instance.LocalSave.IsSavingDisabled)
            return true;

        Log.Info("SaveGameService.SaveUserData, DISABLED");
        return false;
    }

    /// <returns>a function that writes the state as it is now, even if called later; it can be called from any thread</returns>
    Func<List<WriteResult>> PrepareWrite(string reason, SaveMode mode)
    {
        FinishSaving();
        Log.Info($"SaveGameService.Save, mode={mode}, reason \"{reason}\"");

        var local = new SaveGameJsonSaver();
        var profile = new SaveGameJsonSaver();
        // The default saver discards the side that isn't being saved.
        var localSide = mode == SaveMode.OnlyServer ? SaveGameSavers.Default : local;
        var profileSide = mode == SaveMode.OnlyLocal ? SaveGameSavers.Default : profile;
        Collect(localSide, profileSide);

        bool needsUpload = mode != SaveMode.OnlyLocal && SyncManager.Instance.HasChanges;
        return () =>
        {
            List<WriteResult> results = [];
            if (mode != SaveMode.OnlyLocal)
                results.Add(Write(SyncManager.StorageName, () => SyncManager.Instance.SaveToDataset(profile.JsonObject, needsUpload)));
            if (mode != SaveMode.OnlyServer)
                results.Add(Write(SaveGameJsonSaver.Filename, local.SaveToStorage));

            return results;
        };
    }

    void Collect(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var saveable in saveables)
            saveable.OnSave(saverLocal, saverServer);
    }

    static WriteResult Write(string file, Action write)
    {
        try
        {
            write();
            return new WriteResult(file, Error: null);
        }
        catch (Exception error)
        {
            return new WriteResult(file, error);
        }
    }

    /// <summary>Records which files were written. The first failure, such as a full disk, raises <see cref="SavingFailed"/>.</summary>
    void RecordResults(List<WriteResult> results)
    {
        if (results.Exists(it => it.File == SaveGameJsonSaver.Filename))
        {
            // The file has changed. If it couldn't be written, it still contains the same, so reading it again does no harm.
            localLoader = null;
        }

        bool hadFailed = HasFailed;
        foreach (var (file, error) in results)
        {
            if (error == null)
            {
                unsavedFiles.Remove(file);
                continue;
            }

            Log.Error($"FAILED to write file {file}\n{error.Message}");
            unsavedFiles.Add(file);
        }

        if (HasFailed && !hadFailed)
            Log.SafeInvoke(SavingFailed);
    }
}
