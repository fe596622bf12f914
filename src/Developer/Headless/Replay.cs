namespace Skelmoor.Debugging;

/// <summary>
/// Makes a simulation repeatable: random numbers, the date and the timing of other threads depend only on a seed. The simulation's own
/// random choices must use that seed, too.
/// </summary>
static class Replay
{
    static readonly DateTime firstDate = new(2026, 1, 1, 7, 0, 0, DateTimeKind.Utc);

    /// <summary>Returns a morning on some day of the year.</summary>
    public static DateTime GetDate(int seed) => firstDate.AddDays(new Random(seed).Next(365));

    /// <summary>
    /// Sets random numbers, date and threads for this seed. Call this last before the game starts; the next start resets it.
    /// </summary>
    /// <param name="now">null uses the seed's date</param>
    public static void Begin(int seed, DateTime? now = null)
    {
        GameRandom.Shared = new Random(seed);
        Clock.SetUtcNow(now ?? GetDate(seed));
        Worker.IsSynchronous = true;
    }
}
