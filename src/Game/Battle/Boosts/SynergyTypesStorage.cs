namespace Skelmoor;

/// <summary>Creates the parts of synergies: maps the class names in their rows to factory methods.</summary>
static class SynergyTypesStorage
{
    public delegate T Factory<out T>(SynergyParameters parameters);

    public static readonly Dictionary<string, Factory<SynergyCondition>> Conditions = new()
    {
        [nameof(SynergyConditionUnitSetDeckMin)] = static it => new SynergyConditionUnitSetDeckMin(it),
        [nameof(SynergyConditionUnitSetDeckMax)] = static it => new SynergyConditionUnitSetDeckMax(it),
        [nameof(SynergyConditionHasAliveTeammate)] = static it => new SynergyConditionHasAliveTeammate(it),
    };

    public static readonly Dictionary<string, Factory<SynergyEffect>> Effects = new()
    {
        [nameof(SynergyEffectSpawnCooldown)] = static it => new SynergyEffectSpawnCooldown(it),
        [nameof(SynergyEffectSpawnMedKits)] = static it => new SynergyEffectSpawnMedKits(it),
        [nameof(SynergyEffectDamageMultiplier)] = static it => new SynergyEffectDamageMultiplier(it),
        [nameof(SynergyEffectDenyTeammatesZombieResurrection)] = static _ => new SynergyEffectDenyTeammatesZombieResurrection(),
    };

    public static readonly Dictionary<string, Factory<SynergyTriggerCondition>> TriggerConditions = new()
    {
        [nameof(SynergyTriggerConditionSpawnTeammate)] = static it => new SynergyTriggerConditionSpawnTeammate(it),
        [nameof(SynergyTriggerConditionTeammateDeath)] = static it => new SynergyTriggerConditionTeammateDeath(it),
        [nameof(SynergyTriggerConditionZombieDeath)] = static _ => new SynergyTriggerConditionZombieDeath(),
        [nameof(SynergyTriggerConditionOnKilledByTeammate)] = static it => new SynergyTriggerConditionOnKilledByTeammate(it),
        [nameof(SynergyTriggerConditionTeammateWasAttacked)] = static it => new SynergyTriggerConditionTeammateWasAttacked(it),
    };

    public static readonly Dictionary<string, Factory<SynergyTriggerAction>> TriggerActions = new()
    {
        [nameof(SynergyTriggerActionRepairBase)] = static it => new SynergyTriggerActionRepairBase(it),
        [nameof(SynergyTriggerActionApplyEnhancedTeam)] = static it => new SynergyTriggerActionApplyEnhancedTeam(it),
        [nameof(SynergyTriggerActionApplyShield)] = static it => new SynergyTriggerActionApplyShield(it),
        [nameof(SynergyTriggerActionSpawnOtherUnitFromBus)] = static it => new SynergyTriggerActionSpawnOtherUnitFromBus(it),
        [nameof(SynergyTriggerActionChangeRandomUnitHireCost)] = static it => new SynergyTriggerActionChangeRandomUnitHireCost(it),
        [nameof(SynergyTriggerActionAddRage)] = static it => new SynergyTriggerActionAddRage(it),
        [nameof(SynergyTriggerActionSpawnCreatureNearBase)] = static it => new SynergyTriggerActionSpawnCreatureNearBase(it),
        [nameof(SynergyTriggerActionActivateAgilityAggressionCombo)] =
            static it => new SynergyTriggerActionActivateAgilityAggressionCombo(it),
        [nameof(SynergyTriggerActionSpawnBalloon)] = static it => new SynergyTriggerActionSpawnBalloon(it),
        [nameof(SynergyTriggerActionMakeNextAttackCritical)] = static it => new SynergyTriggerActionMakeNextAttackCritical(it),
        [nameof(SynergyTriggerActionSpawnLootNearUnit)] = static it => new SynergyTriggerActionSpawnLootNearUnit(it),
    };

    public static bool IsKnown(string name) =>
        Conditions.ContainsKey(name) || Effects.ContainsKey(name)
            || TriggerConditions.ContainsKey(name) || TriggerActions.ContainsKey(name);
}
