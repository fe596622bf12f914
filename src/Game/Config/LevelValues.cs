namespace Skelmoor;

/// <summary>Rules for what goes from level to level.</summary>
static class LevelValues
{
    /// <summary>Nowhere is one smaller than the one before.</summary>
    public static bool Rise<T>(IReadOnlyList<T> values) where T : IComparable<T> =>
        values.Zip(values.Skip(1)).All(static it => it.First.CompareTo(it.Second) <= 0);

    /// <summary>All rise, or all fall: what is seconds gets better by getting smaller.</summary>
    public static bool GoOneWay<T>(IReadOnlyList<T> values) where T : IComparable<T> => Rise(values) || Rise([.. values.Reverse()]);
}
