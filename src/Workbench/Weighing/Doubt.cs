namespace Skelmoor.Workbench;

/// <summary>Some of many figures miss by luck alone, so whatever misses is measured again, by more battles.</summary>
static class Doubt
{
    /// <summary>So many times the usual battles.</summary>
    const int Times = 5;

    /// <param name="measure">takes by how many times the usual battles</param>
    public static async Task<T> MeasureTwice<T>(Func<int, Task<T>> measure, Predicate<T> isRight)
    {
        var found = await measure(1);
        return isRight(found) ? found : await measure(Times);
    }
}
