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
}
