namespace Skelmoor;

/// <summary>
/// Tells quests, achievements and others what happens in battles. It outlives them, so listeners that belong to one battle must
/// unsubscribe.
/// </summary>
public sealed class Events
{
    public static Events Instance { get; } = new();

    /// <summary>Raised when a hit has killed a person, before the death begins.</summary>
    public event Action<CommonUnitBehaviour> UnitReceivedFatalDamage = delegate { };

    /// <summary>Raised when any unit begins to die.</summary>
    public event Action<CommonUnitBehaviour> UnitKilled = delegate { };
    public event Action ZombieKilledByBarrel = delegate { };

    /// <summary>Raised when a unit has been paid for and waits at the door.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    /// <summary>Raised when a drop onto the road has been paid for: an item, or a unit with a parachute.</summary>
    public event Action<CreatureType> ActionHired = delegate { };

    /// <summary>Raised with the mission's number when a battle of the campaign begins.</summary>
    public event Action<int> BattleStart = delegate { };

    /// <summary>Raised with the amount of each noise that could wake zombies.</summary>
    public event Action<int> BattleNoise = delegate { };

    /// <summary>Raised when the driver begins or ends a speech.</summary>
    public event Action TutorialUIActiveChanged = delegate { };

    /// <summary>Raised once for each unit or item, when it reaches the part of the road that is visible without scrolling.</summary>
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

    /// <summary>Raises <see cref="AppearedOnBattlefield"/>.</summary>
    public void EnteredInClickableZone(CommonBehaviour behaviour) => AppearedOnBattlefield(behaviour);

    public void RaiseFinalWaveBegin() => FinalWaveBegin();
}
