namespace Skelmoor.Plugins;

/// <summary>On a phone, asks for time to run in the background. Not needed on a desktop.</summary>
public sealed class IOSBackgroundTasks
{
    /// <param name="cb">would be called when the time is up</param>
    /// <returns>the task's number</returns>
    public uint BeginBackgroundTask(Action<uint> cb) => 0;

    public void EndBackgroundTask(uint taskId) { }
}
