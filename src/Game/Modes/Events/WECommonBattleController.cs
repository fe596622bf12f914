namespace Skelmoor;

/// <summary>Ends a battle shortly before its event closes, while the score can still be sent, with warnings beforehand.</summary>
public sealed class WECommonBattleController(DateTime forceBattleExitDate, IReadOnlyList<TimeSpan> warnings, DateTime start)
{
    public const float WarningSeconds = 1.5f;

    /// <summary>Warnings due until then aren't shown any more.</summary>
    DateTime passedWarningDate = start;

    /// <summary>Raised when the battle will end soon, with the time left.</summary>
    public event Action<TimeSpan> Warned = delegate { };

    public event Action TimeUp = delegate { };

    public bool WasForceBattleExit { get; private set; }

    public static void ShowWarning(TimeSpan remaining) => WarningMessageManager.ShowMessage(
        Texts.Format("weeklyevent.battle.warning.timeleft", TimeUtils.GetSpanText(remaining)),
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
        // The earliest warning comes first, so only the first one that hasn't passed can be due.
        foreach (var remaining in warnings)
        {
            var warningDate = forceBattleExitDate - remaining;
            if (warningDate <= passedWarningDate)
                continue;
            if (warningDate <= now)
            {
                passedWarningDate = now;
                Warned(remaining);
            }
            return;
        }
    }
}
