namespace Skelmoor;

/// <summary>Ends a battle shortly before its event closes, while the score can still be sent, with warnings beforehand.</summary>
public sealed class WECommonBattleController(DateTime forceBattleExitDate, IReadOnlyList<TimeSpan> warnings, DateTime start)
{
    public const float WarningSeconds = 1.5f;

    /// <summary>When the last warning was shown, or the battle began. Warnings due before that are skipped.</summary>
    DateTime passedWarningDate = start;

    /// <summary>Raised when the battle will end soon, with the time left.</summary>
    public event Action<TimeSpan> Warned = delegate { };

    public event Action TimeUp = delegate { };

    /// <summary>Whether the battle was ended because its event is about to close.</summary>
    public bool WasForceBattleExit { get; private set; }

    public static void ShowWarning(TimeSpan remaining) => WarningMessageManager.ShowMessage(
        Texts.Format("weeklyevent.battle.warning.timeleft", TimeUtils.GetShortDurationText(remaining)),
        WarningSeconds);

    /// <summary>Ends the battle, or warns the player, if it is time for that.</summary>
    public void OnDateChanged(DateTime now)
    {
        if (WasForceBattleExit)
            return;

        if (now >= forceBattleExitDate)
        {
            WasForceBattleExit = true;
            TimeUp();
            return;
        }

        if (FindNextWarning() is not { } remaining || now < forceBattleExitDate - remaining)
            return;

        passedWarningDate = now;
        Warned(remaining);
    }

    /// <returns>the time that will be left at the next warning; null if there are no more warnings</returns>
    TimeSpan? FindNextWarning()
    {
        // The earliest warning comes first.
        foreach (var remaining in warnings)
        {
            if (forceBattleExitDate - remaining > passedWarningDate)
                return remaining;
        }

        return null;
    }
}
