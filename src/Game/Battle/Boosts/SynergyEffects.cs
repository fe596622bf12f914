namespace Skelmoor;

/// <summary>All that a synergy does. Others know by it which synergy changed something of theirs.</summary>
public abstract class SynergyActivity;

/// <summary>Lasts as long as its synergy holds.</summary>
public abstract class SynergyEffect : SynergyActivity;

/// <summary>People or things are ready sooner.</summary>
public sealed class SynergyEffectSpawnCooldown(SynergyParameters parameters) : SynergyEffect
{
    public float MultiplySpawnCooldown { get; } = parameters.Number("MultiplySpawnCooldown");

    /// <summary>Whom it helps.</summary>
    public Func<CreatureType, bool> SpawnCooldownUnits { get; } = parameters.Text("SpawnCooldownUnits") switch
    {
        "AnyHumanPerson" => UnitsManager.IsAnyHumanPerson,
        "HumanItem" => UnitsManager.IsHumanItem,
        var other => throw new FormatException("SynergyCooldownEffect invalid parameter value SpawnCooldownUnits: " + other),
    };
}

/// <summary>A tea urn appears now and then.</summary>
public sealed class SynergyEffectSpawnMedKits(SynergyParameters parameters) : SynergyEffect
{
    // seconds
    public float InitialCooldown { get; } = parameters.Number("InitialCooldown");
    public float MedkitSpawnCooldown { get; } = parameters.Number("MedkitSpawnCooldown");
}

/// <summary>All others suffer more, or less, from one kind of damage.</summary>
public sealed class SynergyEffectDamageMultiplier(SynergyParameters parameters) : SynergyEffect
{
    public DamageType DamageType { get; } = parameters.Member<DamageType>("DamageType");
    public float DamageMultiplier { get; } = parameters.Number("DamageMultiplier");
}

/// <summary>Whoever falls on this side stays down.</summary>
public sealed class SynergyEffectDenyTeammatesZombieResurrection : SynergyEffect;
