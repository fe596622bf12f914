using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>What ties the battle to the running event: its closing time, and the player's score. A trial has neither.</summary>
public abstract partial class BaseEventController
{
    WECommonBattleController? schedule;

    static WeeklyEventManager Manager => WeeklyEventManager.Instance;

    void JoinEvent()
    {
        if (GameController.Settings.IsTrial || Manager.ActiveEvent is not { } running)
            return;
        var end = TimeUtils.ConvertToDateTime(running.Inactive) - Manager.Config.ForceBattleExit;
        schedule = new WECommonBattleController(end, Manager.Config.BattleWarnings, ConfigAndDateLoader.TrustedDate);
        schedule.TimeUp += () => EndEarly("timeUp");
        schedule.Warned += WECommonBattleController.ShowWarning;
        ConfigAndDateLoader.Instance.NTPDateChanged += OnDate;
    }

    void LeaveEvent() => ConfigAndDateLoader.Instance.NTPDateChanged -= OnDate;

    void OnDate(DateTime now)
    {
        if (Battle is { BattleState: GameController.BattleStateEnum.InProgress, ExitProcessStarted: false })
            schedule!.OnDate(now);
    }

    public override void RecordResult()
    {
        if (schedule != null)
            Manager.GivePersonalReward(ScoreInCurrentBattle);
    }

    public override IEnumerator<float> CoEndScenario()
    {
        while (!Battle.LeftExplosionsFinished && schedule is not { WasForceBattleExit: true })
            yield return Timing.WaitForFrame;
    }

    /// <summary>A trial has nothing to show.</summary>
    public override void PresentResult(MenuManager menus)
    {
        if (!GameController.Settings.IsTrial && Manager.BeforeBattleScore is { } before)
            WeeklyBattleMenu.Open(this, before);
        else
            Battle.ExitFromBattle();
    }
}
