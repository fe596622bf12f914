namespace Skelmoor;

/// <summary>
/// A bonus for a side with several people of one set. A row of the configuration names the parts: conditions, and either lasting effects
/// or one trigger with its actions. <see cref="SynergyManager"/> has an instance of each for lists and texts; each side of a battle
/// creates its own.
/// </summary>
public abstract partial class Synergy(SynergyConfig config, SynergyCondition[] conditions)
{
    public SynergyConfig Config { get; } = config;
    public int ConfigIndex => Config.Index;
    public IReadOnlyList<SynergyCondition> Conditions { get; } = conditions;

    /// <summary>The condition that every synergy has: the set, and how many of its members are needed.</summary>
    public SynergyConditionUnitSetDeckMin DeckMinimum { get; } = conditions.OfType<SynergyConditionUnitSetDeckMin>().First();

    public UnitSet UnitSet => DeckMinimum.UnitSet;

    public string Description => SynergyDescription.Get(Config);

    /// <returns>why no deck could ever have this synergy; null if a deck could</returns>
    public string? GetReasonIfImpossible()
    {
        // A deck contains each unit only once, in any skin.
        int peopleCount = UnitSetManager.Instance.GetUnits(UnitSet).DistinctBy(it => it.CreatureType).Count();
        if (peopleCount < DeckMinimum.DeckMin)
            return $"{UnitSet} has only {peopleCount} people";

        bool isAboveMaximum = Conditions.OfType<SynergyConditionUnitSetDeckMax>()
            .Any(it => it.UnitSet == UnitSet && it.DeckMax < DeckMinimum.DeckMin);
        return isAboveMaximum ? "DeckMin is greater than DeckMax" : null;
    }

    /// <summary>Whether the synergy's badge glows, because one of its lasting effects is currently at work.</summary>
    public virtual bool GlowActive => false;

    public abstract void Begin(TeamContent team);

    public abstract void End();

    /// <summary>Whether all conditions hold.</summary>
    protected bool TryPassConditions(TeamContent team)
    {
        foreach (var condition in Conditions)
        {
            if (!condition.TryPass(team))
                return false;
        }

        return true;
    }
}

/// <summary>A synergy whose effects last as long as its conditions hold.</summary>
public sealed class SynergyContinuousEffect(SynergyConfig config, SynergyCondition[] conditions, SynergyEffect[] effects)
    : Synergy(config, conditions)
{
    TeamContent team = null!;
    bool isActive;

    public IReadOnlyList<SynergyEffect> Effects => effects;

    public override bool GlowActive => isActive && effects.Any(effect => effect.IsWorking(team));

    public override void Begin(TeamContent team)
    {
        this.team = team;
        foreach (var effect in Effects)
            effect.Synergy = this;

        team.Spawner.UnitSpawned += OnConditionCheckRequired;
        team.TeammateRemoved += OnConditionCheckRequired;
        SetEffectsActive(TryPassConditions(team));
    }

    public override void End()
    {
        team.Spawner.UnitSpawned -= OnConditionCheckRequired;
        team.TeammateRemoved -= OnConditionCheckRequired;
        SetEffectsActive(false);
    }

    void OnConditionCheckRequired(CommonBehaviour unit) => SetEffectsActive(TryPassConditions(team));

    void SetEffectsActive(bool isActive)
    {
        if (this.isActive == isActive)
            return;

        this.isActive = isActive;
        foreach (var effect in Effects)
            effect.SetActive(team, isActive);
    }
}

/// <summary>A synergy that acts whenever its trigger fires. Each action has its own chance.</summary>
public sealed class SynergyWithTrigger(
    SynergyConfig config, SynergyCondition[] conditions, SynergyTriggerCondition trigger, SynergyTriggerAction[] actions)
    : Synergy(config, conditions)
{
    TeamContent team = null!;

    public SynergyTriggerCondition TriggerCondition { get; } = trigger;
    public IReadOnlyList<SynergyTriggerAction> TriggerActions { get; } = actions;

    public override void Begin(TeamContent team)
    {
        this.team = team;
        foreach (var action in TriggerActions)
            action.Synergy = this;

        TriggerCondition.TriggerSuccess += PerformTriggerActions;
        TriggerCondition.Subscribe(team);
    }

    public override void End()
    {
        TriggerCondition.Unsubscribe(team);
        TriggerCondition.TriggerSuccess -= PerformTriggerActions;
    }

    void PerformTriggerActions(ICommonBehaviour triggeredBy)
    {
        // Units that are still dying when the battle ends would otherwise bring barrels and loot that nobody can use.
        if (!GameController.Instance.IsInProgress || !TryPassConditions(team))
            return;

        foreach (var action in TriggerActions)
        {
            // In these modes no unit joins during a wave.
            if (action.IsSpawnAction && GameController.Instance.BattleMode.IsWaveByWaveGameplay)
                continue;

            // A chance of 0 switches the action off, so that it doesn't even use the dice.
            if (action.TriggerChance > 0 && GameController.Instance.Dice.Chance(action.TriggerChance))
                action.Perform(team, triggeredBy);
        }
    }
}
