using static Skelmoor.UnitReplics;

namespace Skelmoor;

/// <summary>
/// Tracks the lines said in a battle. A line is repeated only after all others of its type, and each type has a cooldown.
/// </summary>
public sealed class Chatter
{
    const float CooldownSeconds = 25;

    readonly Dictionary<ReplicType, Queue<int>> linesLeft = [];
    readonly Dictionary<ReplicType, (int Line, double Time)> lastLines = [];
    readonly HashSet<string> saidOnce = [];

    /// <summary>For testing: whether every dying unit says a line.</summary>
    public bool AlwaysSaysLastWords { get; set; }

    public bool IsOnCooldown(ReplicType type) => lastLines.TryGetValue(type, out var last) && !Clock.HasReached(last.Time + CooldownSeconds);

    /// <summary>Returns the index of the next line, and marks it as said.</summary>
    /// <param name="count">number of lines of this type</param>
    public int PickLine(ReplicType type, int count)
    {
        if (!linesLeft.TryGetValue(type, out var lines) || lines.Count == 0)
        {
            lines = Shuffle(type, count);
            linesLeft[type] = lines;
        }

        int line = lines.Dequeue();
        lastLines[type] = (line, Clock.Fixed);
        return line;
    }

    /// <summary>Marks a line that may be said only once per battle.</summary>
    /// <returns>false if it had been said already</returns>
    public bool TryMarkAsSaid(ReplicType type, string key)
    {
        if (!saidOnce.Add(key))
            return false;

        // -1, because the line isn't one of those that are shuffled.
        lastLines[type] = (-1, Clock.Fixed);
        return true;
    }

    Queue<int> Shuffle(ReplicType type, int count)
    {
        int[] lines = [.. Enumerable.Range(0, count)];
        GameRandom.Shared.Shuffle(lines);
        // A new round doesn't start with the last line of the previous one.
        if (lastLines.TryGetValue(type, out var last) && lines[0] == last.Line)
            Array.Reverse(lines);

        return new Queue<int>(lines);
    }
}
