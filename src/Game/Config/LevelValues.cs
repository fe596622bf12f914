namespace Skelmoor;

/// <summary>Checks values that change from level to level.</summary>
static class LevelValues
{
    /// <summary>Whether no value is smaller than the one before.</summary>
    public static bool Rise<T>(IReadOnlyList<T> values) where T : IComparable<T> =>
        values.Zip(values.Skip(1)).All(static it => it.First.CompareTo(it.Second) <= 0);

    /// <summary>Whether the values all rise or all fall. Waiting times, for example, improve by falling.</summary>
    public static bool GoOneWay<T>(IReadOnlyList<T> values) where T : IComparable<T> => Rise(values) || Rise([.. values.Reverse()]);
}
