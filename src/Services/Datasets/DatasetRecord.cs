namespace Skelmoor.Services.Datasets;

/// <summary>A text stored under a key, on this machine or in the cloud.</summary>
/// <param name="SyncCount">the cloud's count of changes for the value on which this one is based</param>
/// <param name="DeviceLastModifiedDate">by the clock of the machine that wrote the value</param>
/// <param name="IsModified">whether the value still has to be sent to the cloud</param>
public sealed record DatasetRecord(string Key, string Value, long SyncCount,
    DateTime? DeviceLastModifiedDate = null, bool IsModified = false);

/// <summary>Changes that a machine hasn't seen yet, or that the cloud has just accepted from it.</summary>
/// <param name="SyncCount">rises with each change of the dataset</param>
public sealed record DatasetUpdates(DatasetRecord[] Records, long SyncCount, bool IsDeleted = false);
