namespace Skelmoor;

/// <summary>The base of the events in which the player places a team before each wave.</summary>
public abstract class WaveEventController : BaseEventController
{
    public override bool IsWaveByWaveGameplay => true;
    public override bool FindsTargetsEverywhere => true;
    public override bool RisesImmediately => true;
    public override bool HasCustomOpening => true;
    public override IReadOnlyList<UnitSet> UselessSets { get; } = [UnitSet.Mechanics, UnitSet.Rednecks, UnitSet.Marines];

    /// <summary>Controls the waves. Null before <see cref="BattleMode.Begin"/>.</summary>
    public WaveGameplayController Waves { get; protected set; } = null!;

    /// <summary>Infinity while no card is left that costs rage: there is no roof gun either, so it would be sold for nothing.</summary>
    public override double RageOfferDelaySeconds => HasRageCard ? base.RageOfferDelaySeconds : double.PositiveInfinity;

    bool HasRageCard =>
        Waves?.Buttons.Any(card => !card.BlockedByCell && card.UnitCost.Resource == WaterManager.Resource.Rage) ?? false;
}
