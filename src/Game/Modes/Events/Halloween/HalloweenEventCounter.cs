namespace Skelmoor;

/// <summary>Counts pumpkins, from the road and from zombies that wear one. Each is given to the player immediately.</summary>
public sealed class HalloweenEventCounter : KillEventCounter
{
    public override string IconName => "bar_pumpkin";

    public int PumpkinsLeft => GameController.Settings.IsTestBattle
        ? WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap - ScoreInCurrentBattle
        : WeeklyEventManager.Instance.PumpkinsLeft;

    /// <summary>Whether the unit wears a pumpkin. Resurrected zombies count, too.</summary>
    protected override bool Counts(CommonUnitBehaviour unit) =>
        unit.CreatureType is CreatureType.z_pumpkinNaked or CreatureType.z_pumpkinNakedRun;

    protected override void Count() => AddPumpkin();

    /// <summary>Gives the player a pumpkin within the daily limit, which resurrected zombies could otherwise exceed.</summary>
    public void AddPumpkin()
    {
        if (PumpkinsLeft <= 0)
            return;

        if (!GameController.Settings.IsTestBattle)
        {
            var todaysScore = WeeklyEventManager.Instance.SpecialScore;
            todaysScore?.ApplyScore(todaysScore.Score + 1);
            MoneyManager.Instance.AddCurrency(InGameCurrencies.Pumpkin, 1);
        }

        ScoreInCurrentBattle++;
    }
}
