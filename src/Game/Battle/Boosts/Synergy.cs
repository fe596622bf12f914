namespace Skelmoor;

/// <summary>
/// What several people of one set do for each other. A row of the configuration names the parts: conditions, and either lasting effects
/// or one trigger with its actions. The catalogue keeps one of each for lists and texts; each side of a battle makes its own.
/// </summary>
public abstract class Synergy(SynergyConfig config, SynergyCondition[] conditions)
{
    public SynergyConfig Config { get; } = config;
    public int ConfigIndex => Config.Index;
    public IReadOnlyList<SynergyCondition> Conditions { get; } = conditions;

    /// <summary>Every synergy has one: it says whose it is, and how many it takes.</summary>
    public SynergyConditionUnitSetDeckMin DeckMinimum { get; } = conditions.OfType<SynergyConditionUnitSetDeckMin>().First();

    public UnitSet UnitSet => DeckMinimum.UnitSet;

    public string Description => SynergyDescription.Of(Config);
}

/// <summary>Holds as long as its conditions do.</summary>
public sealed class SynergyContinuousEffect(SynergyConfig config, SynergyCondition[] conditions, SynergyEffect[] effects)
    : Synergy(config, conditions)
{
    public IReadOnlyList<SynergyEffect> Effects { get; } = effects;
}

/// <summary>Acts whenever something happens, each action with its own chance.</summary>
public sealed class SynergyWithTrigger(
    SynergyConfig config, SynergyCondition[] conditions, SynergyTriggerCondition trigger, SynergyTriggerAction[] actions)
    : Synergy(config, conditions)
{
    public SynergyTriggerCondition TriggerCondition { get; } = trigger;
    public IReadOnlyList<SynergyTriggerAction> TriggerActions { get; } = actions;
}
