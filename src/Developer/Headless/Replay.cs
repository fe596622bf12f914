namespace Skelmoor.Debugging;

/// <summary>
/// Makes a trial play the same way again: chance, the date, and when the work of other threads ends then follow from a seed alone. The
/// trial must draw its own random choices from that seed, too.
/// </summary>
static class Replay
{
    static readonly DateTime firstDate = new(2026, 1, 1, 7, 0, 0, DateTimeKind.Utc);

    /// <summary>Returns a morning on some day of the year.</summary>
    public static DateTime DateOf(int seed) => firstDate.AddDays(new Random(seed).Next(365));

    /// <summary>Sets chance, date and threads for this seed. Call it last before the game starts; the next start forgets it.</summary>
    /// <param name="now">null takes the date of the seed</param>
    public static void Begin(int seed, DateTime? now = null)
    {
        Luck.Shared = new Random(seed);
        Clock.SetMachineDate(now ?? DateOf(seed));
        Worker.KeepsPace = true;
    }
}
