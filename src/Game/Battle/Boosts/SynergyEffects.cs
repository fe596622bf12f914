using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>An effect or action of a synergy. Changes of prices and cooldowns store it as their source.</summary>
public abstract class SynergyActivity
{
    /// <summary>Set when the synergy is activated for a side.</summary>
    public Synergy Synergy { get; internal set; } = null!;
}

/// <summary>An effect that lasts as long as the synergy's conditions hold.</summary>
public abstract class SynergyEffect : SynergyActivity
{
    /// <summary>Turns the effect on or off. Called only when that changes.</summary>
    public abstract void SetActive(TeamContent team, bool isActive);

    /// <summary>Whether the effect, if it is on, currently has anything to do, so that the badge glows. Some effects only blink.</summary>
    public virtual bool IsWorking(TeamContent team) => false;
}

/// <summary>Changes the cooldown of people or items.</summary>
public sealed class SynergyEffectSpawnCooldown(SynergyParameters parameters) : SynergyEffect
{
    public float MultiplySpawnCooldown { get; } = parameters.GetFloat("MultiplySpawnCooldown", 0.1f, 2);

    /// <summary>Whether the effect applies to this unit.</summary>
    public Func<CreatureType, bool> SpawnCooldownUnits { get; } = parameters.GetString("SpawnCooldownUnits") switch
    {
        "AnyHumanPerson" => UnitsManager.IsAnyHumanPerson,
        "HumanItem" => UnitsManager.IsHumanItem,
        var other => throw new FormatException("SynergyCooldownEffect invalid parameter value SpawnCooldownUnits: " + other),
    };

    public override void SetActive(TeamContent team, bool isActive)
    {
        if (!GameController.Instance.HasHiring)
            return;

        var cooldowns = GameController.Instance.CooldownManager;
        if (isActive)
            cooldowns.ApplyCooldownMult(this, MultiplySpawnCooldown, SpawnCooldownUnits);
        else
            cooldowns.RemoveCooldownMult(this);
    }

    public override bool IsWorking(TeamContent team) =>
        GameController.Instance.HasHiring && !GameController.Instance.CooldownManager.IsCooldownOverForAll(SpawnCooldownUnits);
}

/// <summary>Drops a medkit somewhere on the road from time to time.</summary>
public sealed class SynergyEffectSpawnMedKits(SynergyParameters parameters) : SynergyEffect
{
    const float BlinkHeight = 7;

    RoutineHandle? routine;

    /// <summary>Seconds until the first medkit.</summary>
    public float InitialCooldown { get; } = parameters.GetFloat("InitialCooldown", 0, 600);

    /// <summary>Seconds from one medkit to the next.</summary>
    public float MedkitSpawnCooldown { get; } = parameters.GetFloat("MedkitSpawnCooldown", 1, 600);

    public override void SetActive(TeamContent team, bool isActive)
    {
        Timing.KillAndNull(ref routine);
        // A row without any cooldown turns the effect off.
        bool hasCooldown = InitialCooldown > 0 || MedkitSpawnCooldown > 0;
        if (isActive && hasCooldown)
            routine = GameController.Instance.RunRoutineOnSceneObject(CoSpawnMedkits(team.Spawner), Segment.FixedStep);
    }

    IEnumerator<float> CoSpawnMedkits(Spawner spawner)
    {
        yield return Timing.WaitForSeconds(InitialCooldown);

        while (GameController.Instance.IsInProgress)
        {
            var dice = GameController.Instance.Dice;
            float x = dice.Range(GameController.DefaultBusBorderX, GameController.DefaultBarricadeBorderX);
            float z = dice.Range(GameController.RoadMinZ, GameController.RoadMaxZ);

            // Unset is the side's own level of this item. SpawnAction gets the position separately.
            int level = spawner.UnitUpgradesProvider.HasItemLevels ? Spawner.Options.UnsetLevel : 0;
            var options = new Spawner.Options(CreatureType.item_medkit, x: 0, z: 0, level);
            if (spawner.SpawnAction(CreatureType.item_medkit, new Vector3(x, 0, z), options: options) is { } medkit)
                Synergy.SpawnFxSynergyBlinkOnObject(medkit, BlinkHeight);

            yield return Timing.WaitForSeconds(MedkitSpawnCooldown);
        }
    }
}

/// <summary>Changes how much one type of damage hurts everybody who isn't on this side.</summary>
public sealed class SynergyEffectDamageMultiplier(SynergyParameters parameters) : SynergyEffect
{
    readonly HashSet<ICommonBehaviour> blinkedTargets = [];

    public DamageType DamageType { get; } = parameters.GetEnum<DamageType>("DamageType");
    public float DamageMultiplier { get; } = parameters.GetFloat("DamageMultiplier", 0, 5);

    public override void SetActive(TeamContent team, bool isActive)
    {
        foreach (var other in GameController.AllTeams.Where(it => it != team.Team))
        {
            var modifications = GameController.Instance.GetDamageModifications(other);
            if (isActive)
            {
                modifications.SetReceivedDamageMultiplier(this, DamageType, DamageMultiplier);
                modifications.DamageModified += OnDamageModified;
            }
            else
            {
                modifications.ClearReceivedDamageMultiplier(this, DamageType);
                modifications.DamageModified -= OnDamageModified;
            }
        }
    }

    /// <summary>Whether an enemy burns. Bonuses to other types of damage only blink.</summary>
    public override bool IsWorking(TeamContent team) => DamageType == DamageType.Fire
        && GameController.Instance.FireManager.IsAnyTargetBurning(target => target.Team != team.Team && !target.IsDead);

    void OnDamageModified(ICommonBehaviour target, DamageType damageType)
    {
        // One blink on each target is enough.
        if (damageType != DamageType || !blinkedTargets.Add(target))
            return;

        if (target is CommonUnitBehaviour unit)
            Synergy.SpawnAttachedFxSynergyBlinkOnUnit(unit);
        else
            Synergy.SpawnFxSynergyBlinkOnUnit(target);
    }
}

/// <summary>Keeps the dead of this side from rising as zombies.</summary>
public sealed class SynergyEffectDenyTeammatesZombieResurrection : SynergyEffect
{
    public override void SetActive(TeamContent team, bool isActive)
    {
        var corpses = GameController.Instance.CorpseManager;
        if (isActive)
        {
            corpses.LockZombieResurrection(team.Team, this);
            corpses.ZombieResurrectionDenied += OnDenied;
        }
        else
        {
            corpses.UnlockZombieResurrection(team.Team, this);
            corpses.ZombieResurrectionDenied -= OnDenied;
        }
    }

    void OnDenied(IReadOnlyCollection<object> lockers, FxCreatureCorpse corpse)
    {
        if (!lockers.Contains(this))
            return;

        var blink = Synergy.SpawnFxSynergyBlinkOnObject(corpse.Object, Synergy.BlinkHeight);
        blink?.Object.Position += new Vector3(corpse.VisualOffset, 0, 0);
    }
}
