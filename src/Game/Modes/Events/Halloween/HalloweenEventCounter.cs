namespace Skelmoor;

/// <summary>Counts pumpkins, from the road and from zombies that wear one. Each is the player's at once.</summary>
public sealed class HalloweenEventCounter : KillEventCounter
{
    public override string IconName => "bar_pumpkin";

    public int PumpkinsLeft => GameController.Settings.IsTrial
        ? WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap - ScoreInCurrentBattle
        : WeeklyEventManager.Instance.PumpkinsLeft;

    /// <summary>Whether the unit wears a pumpkin. Zombies that have risen again count, too.</summary>
    protected override bool Counts(CommonUnitBehaviour unit) =>
        unit.CreatureType is CreatureType.z_pumpkinNaked or CreatureType.z_pumpkinNakedRun;

    protected override void Count() => AddPumpkin();

    /// <summary>Gives the player a pumpkin, if the day has one left: zombies that rise again could bring more.</summary>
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
