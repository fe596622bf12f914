namespace Skelmoor;

/// <summary>What has to happen for a synergy to act.</summary>
public abstract class SynergyTriggerCondition;

/// <summary>One of a set gets off the bus.</summary>
public sealed class SynergyTriggerConditionSpawnTeammate(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
}

/// <summary>One of a set falls.</summary>
public sealed class SynergyTriggerConditionTeammateDeath(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
}

/// <summary>One of the Sodden falls, whoever did it.</summary>
public sealed class SynergyTriggerConditionZombieDeath : SynergyTriggerCondition;

/// <summary>One of a set fells somebody.</summary>
public sealed class SynergyTriggerConditionOnKilledByTeammate(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet DealerUnitSet { get; } = parameters.Set("DealerUnitSet");
}

/// <summary>One of a set is hit.</summary>
public sealed class SynergyTriggerConditionTeammateWasAttacked(SynergyParameters parameters) : SynergyTriggerCondition
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
}
