namespace Skelmoor;

/// <summary>The event that makes a synergy act.</summary>
public abstract class SynergyTriggerCondition
{
    /// <summary>Raised with the unit concerned when the trigger fires.</summary>
    public event Action<ICommonBehaviour> TriggerSuccess = delegate { };

    public abstract void Subscribe(TeamContent team);

    public abstract void Unsubscribe(TeamContent team);

    protected void RaiseTriggerSuccess(ICommonBehaviour unit) => TriggerSuccess(unit);

    protected void RaiseIfInSet(UnitSet set, ICommonBehaviour unit)
    {
        if (BattleSynergyManager.IsUnitFromSet(set, unit))
            RaiseTriggerSuccess(unit);
    }
}

/// <summary>A member of a set joins its side.</summary>
public sealed class SynergyTriggerConditionSpawnTeammate(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");

    public override void Subscribe(TeamContent team) => team.Spawner.UnitSpawned += OnSpawned;

    public override void Unsubscribe(TeamContent team) => team.Spawner.UnitSpawned -= OnSpawned;

    void OnSpawned(CommonUnitBehaviour unit) => RaiseIfInSet(UnitSet, unit);
}

/// <summary>A member of a set dies.</summary>
public sealed class SynergyTriggerConditionTeammateDeath(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");

    public override void Subscribe(TeamContent team) => team.TeammateDied += OnDied;

    public override void Unsubscribe(TeamContent team) => team.TeammateDied -= OnDied;

    void OnDied(CommonUnitBehaviour unit) => RaiseIfInSet(UnitSet, unit);
}

/// <summary>A zombie dies, from any cause.</summary>
public sealed class SynergyTriggerConditionZombieDeath : SynergyTriggerCondition
{
    public override void Subscribe(TeamContent team) => GameController.Instance.UnitRegister.UnitDied += OnDied;

    public override void Unsubscribe(TeamContent team) => GameController.Instance.UnitRegister.UnitDied -= OnDied;

    void OnDied(ICommonBehaviour dead)
    {
        if (dead.Type == UnitType.Zombie)
            RaiseTriggerSuccess(dead);
    }
}

/// <summary>A member of a set kills an enemy.</summary>
public sealed class SynergyTriggerConditionOnKilledByTeammate(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet DealerUnitSet { get; } = parameters.GetUnitSet("DealerUnitSet");

    public override void Subscribe(TeamContent team) => team.KilledByTeammate += OnKilled;

    public override void Unsubscribe(TeamContent team) => team.KilledByTeammate -= OnKilled;

    void OnKilled(ICommonBehaviour victim, ICommonBehaviour dealer) => RaiseIfInSet(DealerUnitSet, dealer);
}

/// <summary>A member of a set is hit.</summary>
public sealed class SynergyTriggerConditionTeammateWasAttacked(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");

    public override void Subscribe(TeamContent team) => team.TeammateWasAttacked += OnAttacked;

    public override void Unsubscribe(TeamContent team) => team.TeammateWasAttacked -= OnAttacked;

    void OnAttacked(ICommonBehaviour unit) => RaiseIfInSet(UnitSet, unit);
}
