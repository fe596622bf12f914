namespace Skelmoor;

/// <summary>
/// Tells quests, achievements and others what happens in battles. It outlives them, so a listener that belongs to one battle must stop
/// listening with it.
/// </summary>
public sealed class Events
{
    public static Events Instance { get; } = new();

    /// <summary>Raised when a hit has killed a person, whose death is about to begin.</summary>
    public event Action<CommonUnitBehaviour> UnitReceivedFatalDamage = delegate { };
    public event Action<CommonUnitBehaviour> UnitKilled = delegate { };
    public event Action ZombieKilledByBarrel = delegate { };

    /// <summary>Raised when a unit has been paid for and waits at the door.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    /// <summary>Raised when something that drops onto the road has been paid for: a thing, or a unit with a parachute.</summary>
    public event Action<CreatureType> ActionHired = delegate { };

    /// <summary>Raised when a battle of the campaign begins, with the number of its mission.</summary>
    public event Action<int> BattleStart = delegate { };
    public event Action<int> BattleNoise = delegate { };
    public event Action TutorialUIActiveChanged = delegate { };

    /// <summary>Raised once for each unit or thing that comes where the player can see it.</summary>
    public event Action<CommonBehaviour> AppearedOnBattlefield = delegate { };
    public event Action FinalWaveBegin = delegate { };

    public void RaiseUnitReceivedFatalDamage(CommonUnitBehaviour unit) => UnitReceivedFatalDamage(unit);

    public void RaiseUnitKilled(CommonUnitBehaviour unit) => UnitKilled(unit);

    public void RaiseZombieKilledByBarrel() => ZombieKilledByBarrel();

    public void RaiseUnitHired(CreatureType unitType) => UnitHired(unitType);

    public void RaiseActionHired(CreatureType actionType) => ActionHired(actionType);

    public void RaiseBattleStart(int missionId) => BattleStart(missionId);

    public void RaiseBattleNoise(int noiseAmount) => BattleNoise(noiseAmount);

    public void RaiseTutorialUIActiveChanged() => TutorialUIActiveChanged();

    public void EnteredInClickableZone(CommonBehaviour behaviour) => AppearedOnBattlefield(behaviour);

    public void RaiseFinalWaveBegin() => FinalWaveBegin();
}
