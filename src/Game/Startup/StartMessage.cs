using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>A message about the machine or the settings that the player must see before playing.</summary>
public sealed record StartMessage(string Key, params object[] Parts)
{
    /// <summary>The maximum number of messages about settings. A file of another kind would have a fault in every line.</summary>
    const int MaxSettingMessages = 3;

    const string AlreadyRunningKey = "alert.alreadyRunning";

    /// <summary>The files with the player's progress. If one couldn't be read, the game would start over and overwrite it.</summary>
    static readonly string[] progressFiles = [SyncManager.StorageName, SaveGameJsonSaver.Filename, Preferences.FileName];

    public bool IsAlreadyRunning => Key == AlreadyRunningKey;

    public string Text => string.Format(CultureInfo.InvariantCulture, Texts.Get(Key), Parts);

    public static IEnumerable<StartMessage> SettingMessages => SettingsFile.Faults.Take(MaxSettingMessages).Select(Describe);

    /// <summary>
    /// Locks the data folder. Returns why the game can't start with this folder and these settings, or null. Also prints faults to the
    /// console.
    /// </summary>
    /// <param name="claim">keeps the data folder locked until disposed</param>
    public static StartMessage? ClaimDataFolderOrFindError(out IDisposable? claim)
    {
        claim = null;
        foreach (var fault in SettingsFile.Faults)
            Console.Error.WriteLine(fault);

        if (SettingsFile.Faults.FirstOrDefault(it => it.IsFatal) is { } fatalFault)
            return Describe(fatalFault);

        if (!DataFolder.Exists)
        {
            Console.Error.WriteLine($"The folder {DataFolder.Path} can't be created.");
            return new StartMessage("alert.dataFolder", DataFolder.Path);
        }

        if (DataFolder.IsInaccessible)
            return ReportInaccessible(DataFolder.Path);
        if (!DataFolder.TryClaim(out claim))
            return new StartMessage(AlreadyRunningKey);

        string? inaccessibleFile = Array.Find(progressFiles, DataFolder.IsFileInaccessible);
        if (inaccessibleFile == null)
            return null;

        claim?.Dispose();
        return ReportInaccessible(Path.Combine(DataFolder.Path, inaccessibleFile));
    }

    static StartMessage ReportInaccessible(string path)
    {
        Console.Error.WriteLine($"{path} can't be opened.");
        return new StartMessage("alert.progressClosed", path);
    }

    static StartMessage Describe(SettingFault fault)
    {
        // Faults of the whole file have no line.
        if (fault.Line == 0)
            return new("alert.settings.file");
        if (fault.IsFatal)
            return new("alert.settings.key", fault.Line, fault.Text);

        var setting = ProgramSetting.All.GetValueOrDefault(fault.Name);
        if (setting == null || setting.Default == "")
            return new("alert.settings.line", fault.Line, fault.Text);

        string usedValue = SettingsFile.GetString(setting.Name);
        return new("alert.settings.value", fault.Line, fault.Text, usedValue);
    }
}
