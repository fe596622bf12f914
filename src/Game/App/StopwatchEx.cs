/*
 * Times consecutive sections with a single clock. Start closes the running section and opens
 * another, and Stop adds the clock's time to the last entry. GetMessage leaves out the time of a
 * section that is still running.
 */
using System.Diagnostics;
using System.Text;

namespace Skelmoor;

/// <summary>Measures the duration of each section of a task.</summary>
public sealed class StopwatchEx(string name, int capacity)
{
    readonly Stopwatch clock = new();
    readonly List<(string Key, TimeSpan Elapsed)> entries = new(capacity);

    /// <summary>Ends the current section and starts the next one.</summary>
    public void Start(string key)
    {
        Stop();
        entries.Add((key, TimeSpan.Zero));
        clock.Start();
    }

    public void Stop()
    {
        clock.Stop();

        if (entries.Count > 0)
        {
            var (key, elapsed) = entries[^1];
            // The entry is a value tuple, so the sum has to be written back into the list.
            entries[^1] = (key, elapsed + clock.Elapsed);
        }

        // Without this, a second Stop would add the same time to the last entry again.
        clock.Reset();
    }

    public string GetMessage()
    {
        var text = new StringBuilder($"StopwatchEx {name}, total ms: {entries.Sum(entry => entry.Elapsed.TotalMilliseconds)}\n");
        foreach (var (key, elapsed) in entries)
            text.Append($"{key}:{elapsed.TotalMilliseconds}\n");

        return text.ToString();
    }

    public string StopAndGetMessage()
    {
        Stop();
        return GetMessage();
    }

    public void Reset()
    {
        clock.Reset();
        entries.Clear();
    }
}
