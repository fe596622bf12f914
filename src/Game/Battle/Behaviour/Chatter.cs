using static Skelmoor.UnitReplics;

namespace Skelmoor;

/// <summary>
/// Remembers what has been said in a battle: no line comes again before the others of its kind, and a kind that was just heard takes a
/// rest.
/// </summary>
public sealed class Chatter
{
    const float RestSeconds = 25;

    readonly Dictionary<ReplicType, Queue<int>> unsaid = [];
    readonly Dictionary<ReplicType, (int Line, double At)> lastSaid = [];
    readonly HashSet<string> saidOnce = [];

    /// <summary>For trials: whether everybody who dies says a line.</summary>
    public bool GrantsLastWords { get; set; }

    public bool IsResting(ReplicType type) => lastSaid.TryGetValue(type, out var last) && Clock.Fixed < last.At + RestSeconds;

    /// <summary>Returns the number of the line to say now, and counts it as said.</summary>
    /// <param name="count">how many lines there are of this kind</param>
    public int Draw(ReplicType type, int count)
    {
        if (unsaid.GetValueOrDefault(type) is not { Count: > 0 } lines)
        {
            lines = Shuffle(type, count);
            unsaid[type] = lines;
        }
        int line = lines.Dequeue();
        lastSaid[type] = (line, Clock.Fixed);
        return line;
    }

    /// <summary>Counts a line as said that may come only once a battle.</summary>
    /// <returns>false if it has been said before</returns>
    public bool TrySayOnce(ReplicType type, string key)
    {
        if (!saidOnce.Add(key))
            return false;
        lastSaid[type] = (-1, Clock.Fixed);
        return true;
    }

    Queue<int> Shuffle(ReplicType type, int count)
    {
        int[] lines = [.. Enumerable.Range(0, count)];
        Luck.Shared.Shuffle(lines);
        // A new round doesn't open with the line that closed the last.
        if (lastSaid.TryGetValue(type, out var last) && lines[0] == last.Line)
            Array.Reverse(lines);
        return new Queue<int>(lines);
    }
}
