namespace Skelmoor.Services.Datasets;

/// <summary>A text under a key, as this machine or the cloud has it.</summary>
/// <param name="SyncCount">the cloud's count of changes when it took the value that this one is, or grew from</param>
/// <param name="DeviceLastModifiedDate">by the clock of the machine that wrote it</param>
/// <param name="IsModified">whether the cloud has yet to hear of the value</param>
public sealed record DatasetRecord(string Key, string Value, long SyncCount,
    DateTime? DeviceLastModifiedDate = null, bool IsModified = false);

/// <summary>What the cloud has that a machine hasn't seen, or what it has just taken from one.</summary>
/// <param name="SyncCount">rises with each change of the dataset</param>
public sealed record DatasetUpdates(DatasetRecord[] Records, long SyncCount, bool IsDeleted = false);
