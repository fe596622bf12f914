namespace Skelmoor;

/// <summary>What a synergy does once, for whomever its trigger tells of.</summary>
public abstract class SynergyTriggerAction(SynergyParameters parameters) : SynergyActivity
{
    /// <summary>From 0 to 1.</summary>
    public float TriggerChance { get; } = parameters.Number("TriggerChance", orElse: 1);

    /// <summary>Brings somebody new, which some battles don't allow.</summary>
    public virtual bool IsSpawnAction => false;
}

public sealed class SynergyTriggerActionRepairBase(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int RepairHp { get; } = parameters.Whole("RepairHp");
}

/// <summary>A pep talk for all of a set.</summary>
public sealed class SynergyTriggerActionApplyEnhancedTeam(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
}

public sealed class SynergyTriggerActionApplyShield(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public float HealthToShieldMultiplier { get; } = parameters.Number("HealthToShieldMultiplier");
}

/// <summary>Another one of the set comes along for nothing.</summary>
public sealed class SynergyTriggerActionSpawnOtherUnitFromBus(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
    public override bool IsSpawnAction => true;
}

public sealed class SynergyTriggerActionChangeRandomUnitHireCost(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int CostDelta { get; } = parameters.Whole("CostDelta");
}

public sealed class SynergyTriggerActionAddRage(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int RageAmount { get; } = parameters.Whole("RageAmount");
}

public sealed class SynergyTriggerActionSpawnCreatureNearBase(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public CreatureType CreatureType { get; } = parameters.Member<CreatureType>("CreatureType");
    public override bool IsSpawnAction => true;
}

/// <summary>He neither hesitates nor dawdles any more.</summary>
public sealed class SynergyTriggerActionActivateAgilityAggressionCombo(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int Agility { get; } = parameters.Whole("Agility");
    public int Aggression { get; } = parameters.Whole("Aggression");
}

public sealed class SynergyTriggerActionSpawnBalloon(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public UnitReplics.ReplicType ReplicType { get; } = parameters.Member<UnitReplics.ReplicType>("ReplicType");
}

public sealed class SynergyTriggerActionMakeNextAttackCritical(SynergyParameters parameters) : SynergyTriggerAction(parameters);

public sealed class SynergyTriggerActionSpawnLootNearUnit(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int Amount { get; } = parameters.Whole("Amount");
    public BattleLoot.InBattleItemType LootType { get; } = parameters.Member<BattleLoot.InBattleItemType>("LootType");
}
