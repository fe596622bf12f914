namespace Skelmoor.Debugging;

/// <summary>Shifts the game's date and its time zone.</summary>
sealed class DebugMenuLocalTime : DebugPanel
{
    static readonly (string Name, TimeSpan Step)[] steps =
        [("minute", TimeSpan.FromMinutes(1)), ("hour", TimeSpan.FromHours(1)), ("day", TimeSpan.FromDays(1))];

    static DateTime ShiftedDate => ConfigAndDateLoader.BestKnownDate + Switches.DebugLocalTimeOffset;

    protected override void AddEntries()
    {
        Rows.Button(() => Switches.DebugLocalTimeActive ? "ENABLED" : "DISABLED", ToggleLocalTime);
        Rows.Text(() => FormattableString.Invariant($"NTP: {ShiftedDate:dd_MMM HH_mm_ss}"));
        Rows.Text(() => FormattableString.Invariant($"LOC: {ShiftedDate + Switches.DebugTimeZoneOffset:dd_MMM HH_mm_ss}"));
        Rows.Text(() => FormattableString.Invariant($"Zone: {Switches.DebugTimeZoneOffset.TotalHours:F1}"));

        foreach (var (name, step) in steps)
        {
            Rows.Button("- 1 " + name, () => Switches.DebugLocalTimeOffset -= step);
            Rows.Button("+ 1 " + name, () => Switches.DebugLocalTimeOffset += step);
        }

        Rows.Button("Zone west", () => Switches.DebugTimeZoneOffset -= TimeSpan.FromHours(1));
        Rows.Button("Zone east", () => Switches.DebugTimeZoneOffset += TimeSpan.FromHours(1));
        Rows.NewLine();
        NetworkTimeExample.AddTo(Rows);
    }

    static void ToggleLocalTime()
    {
        Switches.DebugLocalTimeActive = !Switches.DebugLocalTimeActive;
        // the real clock can only take over after a restart
        if (!Switches.DebugLocalTimeActive)
            Game.Quit();
    }
}
