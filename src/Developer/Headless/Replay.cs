namespace Skelmoor.Debugging;

/// <summary>
/// Lets all that would go another way next time follow from a seed: chance, the date, and when the work of other threads ends. A trial
/// then plays the same way again, as long as it draws what it does itself from that seed, too.
/// </summary>
static class Replay
{
    static readonly DateTime firstDate = new(2026, 1, 1, 7, 0, 0, DateTimeKind.Utc);

    /// <summary>A morning of some season.</summary>
    public static DateTime DateOf(int seed) => firstDate.AddDays(new Random(seed).Next(365));

    /// <summary>The last of what is prepared before the game starts, which forgets it with the next start.</summary>
    /// <param name="now">none is that of the seed</param>
    public static void Begin(int seed, DateTime? now = null)
    {
        Luck.Shared = new Random(seed);
        Clock.SetMachineDate(now ?? DateOf(seed));
        Worker.KeepsPace = true;
    }
}
