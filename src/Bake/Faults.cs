using System.Collections.Concurrent;

namespace Skelmoor.Bake;

/// <summary>Errors in the sources. They are collected, so that one build reports all of them.</summary>
public sealed class Faults
{
    /// <summary>The errors are the keys, so that each is reported once. The values mean nothing.</summary>
    readonly ConcurrentDictionary<(string File, string Reason), bool> all = [];

    public bool IsEmpty => all.IsEmpty;

    public IEnumerable<(string File, string Reason)> Sorted => all.Keys.OrderBy(fault => fault.File, StringComparer.Ordinal)
        .ThenBy(fault => fault.Reason, StringComparer.Ordinal);

    public void Add(string file, string reason) => all[(file, reason)] = true;
}
