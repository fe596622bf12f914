namespace Skelmoor;

/// <summary>Creates the parts of synergies: maps the class names in their rows to factory methods.</summary>
static class SynergyTypesStorage
{
    public delegate T Factory<out T>(SynergyParameters parameters);

    public static readonly Dictionary<string, Factory<SynergyCondition>> Conditions = new()
    {
        [nameof(SynergyConditionUnitSetDeckMin)] = it => new SynergyConditionUnitSetDeckMin(it),
        [nameof(SynergyConditionUnitSetDeckMax)] = it => new SynergyConditionUnitSetDeckMax(it),
        [nameof(SynergyConditionHasAliveTeammate)] = it => new SynergyConditionHasAliveTeammate(it),
    };

    public static readonly Dictionary<string, Factory<SynergyEffect>> Effects = new()
    {
        [nameof(SynergyEffectSpawnCooldown)] = it => new SynergyEffectSpawnCooldown(it),
        [nameof(SynergyEffectSpawnMedKits)] = it => new SynergyEffectSpawnMedKits(it),
        [nameof(SynergyEffectDamageMultiplier)] = it => new SynergyEffectDamageMultiplier(it),
        [nameof(SynergyEffectDenyTeammatesZombieResurrection)] = _ => new SynergyEffectDenyTeammatesZombieResurrection(),
    };

    public static readonly Dictionary<string, Factory<SynergyTriggerCondition>> TriggerConditions = new()
    {
        [nameof(SynergyTriggerConditionSpawnTeammate)] = it => new SynergyTriggerConditionSpawnTeammate(it),
        [nameof(SynergyTriggerConditionTeammateDeath)] = it => new SynergyTriggerConditionTeammateDeath(it),
        [nameof(SynergyTriggerConditionZombieDeath)] = _ => new SynergyTriggerConditionZombieDeath(),
        [nameof(SynergyTriggerConditionOnKilledByTeammate)] = it => new SynergyTriggerConditionOnKilledByTeammate(it),
        [nameof(SynergyTriggerConditionTeammateWasAttacked)] = it => new SynergyTriggerConditionTeammateWasAttacked(it),
    };

    public static readonly Dictionary<string, Factory<SynergyTriggerAction>> TriggerActions = new()
    {
        [nameof(SynergyTriggerActionRepairBase)] = it => new SynergyTriggerActionRepairBase(it),
        [nameof(SynergyTriggerActionApplyEnhancedTeam)] = it => new SynergyTriggerActionApplyEnhancedTeam(it),
        [nameof(SynergyTriggerActionApplyShield)] = it => new SynergyTriggerActionApplyShield(it),
        [nameof(SynergyTriggerActionSpawnOtherUnitFromBus)] = it => new SynergyTriggerActionSpawnOtherUnitFromBus(it),
        [nameof(SynergyTriggerActionChangeRandomUnitHireCost)] = it => new SynergyTriggerActionChangeRandomUnitHireCost(it),
        [nameof(SynergyTriggerActionAddRage)] = it => new SynergyTriggerActionAddRage(it),
        [nameof(SynergyTriggerActionSpawnCreatureNearBase)] = it => new SynergyTriggerActionSpawnCreatureNearBase(it),
        [nameof(SynergyTriggerActionActivateAgilityAggressionCombo)] =
            it => new SynergyTriggerActionActivateAgilityAggressionCombo(it),
        [nameof(SynergyTriggerActionSpawnBalloon)] = it => new SynergyTriggerActionSpawnBalloon(it),
        [nameof(SynergyTriggerActionMakeNextAttackCritical)] = it => new SynergyTriggerActionMakeNextAttackCritical(it),
        [nameof(SynergyTriggerActionSpawnLootNearUnit)] = it => new SynergyTriggerActionSpawnLootNearUnit(it),
    };

    public static bool IsKnown(string name) =>
        Conditions.ContainsKey(name) || Effects.ContainsKey(name)
            || TriggerConditions.ContainsKey(name) || TriggerActions.ContainsKey(name);
}
