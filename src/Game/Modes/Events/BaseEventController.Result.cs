namespace Skelmoor;

/// <summary>The battle's connection to the current event: its closing time, and the player's score. A test battle has neither.</summary>
public abstract partial class BaseEventController
{
    /// <summary>Ends the battle when the event closes. Null in a test battle.</summary>
    WECommonBattleController? closingTimer;

    /// <summary>Whether the result screen has opened, which sends the score.</summary>
    bool isResultShown;

    /// <summary>Whether this attempt counts for the current event.</summary>
    bool IsScored => closingTimer != null;

    static WeeklyEventManager Manager => WeeklyEventManager.Instance;

    void JoinEvent()
    {
        if (GameController.Settings.IsTestBattle || Manager.ActiveEvent is not { } activeEvent)
            return;

        var end = TimeUtils.ConvertToDateTime(activeEvent.Inactive) - Manager.Config.ForceBattleExit;
        closingTimer = new WECommonBattleController(end, Manager.Config.BattleWarnings, ConfigAndDateLoader.BestKnownDate);
        closingTimer.TimeUp += () => EndEarly("timeUp");
        closingTimer.Warned += WECommonBattleController.ShowWarning;
        ConfigAndDateLoader.Instance.NTPDateChanged += OnDateChanged;
        Game.Instance.BeforeLastSave += OnGameClosing;
    }

    void LeaveEvent()
    {
        if (closingTimer == null)
            return;

        ConfigAndDateLoader.Instance.NTPDateChanged -= OnDateChanged;
        Game.Instance.BeforeLastSave -= OnGameClosing;
    }

    /// <summary>Ends the attempt when the game is closed, and sends the score unless the result screen has done so.</summary>
    void OnGameClosing()
    {
        Abandon();
        if (!isResultShown && Manager.IsScoreActual(Manager.PersonalScore))
            Manager.Communication.SendResults(ScoreInCurrentBattle);
    }

    void OnDateChanged(DateTime now)
    {
        if (Battle is { IsInProgress: true, ExitProcessStarted: false })
            closingTimer!.OnDateChanged(now);
    }

    public override void RecordResult()
    {
        if (IsScored)
            Manager.GivePersonalReward(ScoreInCurrentBattle);
    }

    public override IEnumerator<float> CoEndScenario() =>
        TimedWait.CoAwait("the wreck", () => Battle.AreLeftExplosionsFinished || closingTimer is { WasForceBattleExit: true });

    /// <summary>Shows the result, or leaves at once after a test battle.</summary>
    public override void PresentResult(MenuManager menus)
    {
        isResultShown = true;

        if (!GameController.Settings.IsTestBattle && Manager.BeforeBattleScore is { } before)
            WeeklyBattleMenu.Open(this, before);
        else
            Battle.ExitFromBattle();
    }
}
