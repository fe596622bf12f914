namespace Skelmoor;

/// <summary>Checks values that change from level to level.</summary>
static class LevelValues
{
    /// <summary>Whether no value is smaller than the one before.</summary>
    public static bool IsAscending<T>(IReadOnlyList<T> values) where T : IComparable<T> =>
        values.Zip(values.Skip(1)).All(it => it.First.CompareTo(it.Second) <= 0);

    /// <summary>Whether the values all rise or all fall. Waiting times, for example, improve by falling.</summary>
    public static bool IsMonotonic<T>(IReadOnlyList<T> values) where T : IComparable<T> =>
        IsAscending(values) || IsAscending([.. values.Reverse()]);
}
