namespace Skelmoor;

/// <summary>Pumpkins, from the road and from the necks of the dead. Each is the player's at once.</summary>
public sealed class HalloweenEventCounter : KillEventCounter
{
    public override string IconName => "bar_pumpkin";

    public int PumpkinsLeft => GameController.Settings.IsTrial
        ? WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap - ScoreInCurrentBattle
        : WeeklyEventManager.Instance.PumpkinsLeft;

    /// <summary>Zombies that have risen again count, too.</summary>
    protected override bool Counts(CommonUnitBehaviour unit) =>
        unit.CreatureType is CreatureType.z_pumpkinNaked or CreatureType.z_pumpkinNakedRun;

    protected override void Count() => AddPumpkin();

    /// <summary>Zombies that rise again could bring more than the day has.</summary>
    public void AddPumpkin()
    {
        if (PumpkinsLeft <= 0)
            return;
        if (!GameController.Settings.IsTrial)
        {
            var today = WeeklyEventManager.Instance.SpecialScore;
            today?.ApplyScore(today.Score + 1);
            MoneyManager.Instance.AddCurrency(InGameCurrencies.Pumpkin, 1);
        }
        ScoreInCurrentBattle++;
    }
}
