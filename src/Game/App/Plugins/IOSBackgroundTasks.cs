namespace Skelmoor.Plugins;

/// <summary>Would ask a phone's system for time after the program has left the screen. A desktop lets it run anyway.</summary>
public sealed class IOSBackgroundTasks
{
    /// <param name="cb">would be called when the time is up</param>
    /// <returns>the task's number</returns>
    public uint BeginBackgroundTask(Action<uint> cb) => 0;

    public void EndBackgroundTask(uint taskId) { }
}
