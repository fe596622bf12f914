using UpgradeType = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>A value of an effect: fixed, or an upgrade of an item from the roof rack, whose level depends on the owner.</summary>
/// <param name="Item">None if the value is fixed</param>
public readonly record struct AoeAmount(int FixedValue, CreatureType Item = CreatureType.None, UpgradeType Type = default)
{
    public static AoeAmount From(CreatureType item, UpgradeType type) => new(0, item, type);

    /// <summary>Returns the value for this area.</summary>
    public float GetValue(AoeObject aoe)
    {
        if (Item == CreatureType.None)
            return FixedValue;

        var upgrades = aoe.SpawnInfo.Spawner.UnitUpgradesProvider;
        return upgrades.GetItemParameterValue(Item, Type, aoe.SpawnInfo);
    }
}

/// <summary>Hits every unit that is in the area when it begins, like an explosion. Bases, items and corpses aren't hit.</summary>
public class AoeEffect_damageOnce(AoeAmount damage) : AoeEffectEvents
{
    public override void OnTargetsUpdated(AoeObject aoe, bool firstTime)
    {
        if (!firstTime)
            return;

        int value = GetDamage(aoe);
        var cause = aoe.SpawnInfo.SpawnedByUnit;
        // Without a unit the cause is the item itself, which the player dropped or the mission placed.
        if (cause == CreatureType.None)
            cause = aoe.SpawnInfo.Options.RealType;

        foreach (var target in aoe.TargetsInArea.OfType<ICommonUnitBehaviour>())
        {
            // The death of an earlier target may have killed this one, too.
            if (target.IsDead || target.Type == UnitType.Base)
                continue;

            int direction = target.XZ.X > aoe.XYZ.X ? 1 : -1;
            AttackManager.DoAttack(dealer: null, target, value, DamageType.Explosion, direction, it => it.CausedBy = cause);
        }
    }

    protected virtual int GetDamage(AoeObject aoe) => (int)damage.GetValue(aoe);
}

/// <summary>A unit that throws its own grenades.</summary>
public interface IGrenadeThrower
{
    int GetGrenadeDamage { get; }
}

/// <summary>Explodes with the thrower's own grenade damage, or else with the default one.</summary>
public sealed class AoeEffect_grenadeDamageOnce(AoeAmount defaultDamage) : AoeEffect_damageOnce(defaultDamage)
{
    protected override int GetDamage(AoeObject aoe) =>
        aoe.SpawnInfo.BattleUnit?.Behaviour is IGrenadeThrower thrower ? thrower.GetGrenadeDamage : base.GetDamage(aoe);
}

/// <summary>Ignites each unit that enters the area for the first time. Corpses burn up.</summary>
/// <param name="item">credited with the damage</param>
public sealed class AoeEffect_igniter(AoeAmount damage, CreatureType item) : AoeEffectEvents
{
    public override void OnTargetAppeared(AoeObject aoe, IBounds target, bool firstTime)
    {
        if (!firstTime)
            return;

        var battle = GameController.Instance;
        if (target is ICommonBehaviour unit)
            battle.FireManager.MakeRepeatDamage(
                unit, FireManager.DefaultInterval, (int)damage.GetValue(aoe), item, aoe.SpawnInfo.Spawner.Team);
        else if (target is FxCreatureCorpse corpse)
            battle.CorpseManager.Burn(corpse);
    }
}

/// <summary>Makes the road burn: every unit in the area is hurt once per second, and people walk round it.</summary>
/// <param name="item">credited with the damage</param>
public sealed class AoeEffect_zoneFireDamage(AoeAmount damage, CreatureType item) : AoeEffectEvents
{
    public override void OnInit(AoeObject aoe) => GameController.Instance.FireZonesTracker.Track(aoe);

    public override void OnDestroy(AoeObject aoe)
    {
        if (GameController.Instance.Exists())
            GameController.Instance.FireZonesTracker.Untrack(aoe);
    }

    public override void OnTargetsUpdated(AoeObject aoe, bool firstTime)
    {
        int value = (int)damage.GetValue(aoe);
        foreach (var target in aoe.TargetsInArea.OfType<ICommonBehaviour>())
        {
            if (target.Exists())
                GameController.Instance.FireManager.MakeDamageOnce(target, value, item, aoe.SpawnInfo.Spawner.Team);
        }
    }
}

/// <summary>Freezes everybody who is in the area when it begins.</summary>
public sealed class AoeEffect_freeze(CreatureType item) : AoeEffectEvents
{
    public override void OnTargetsUpdated(AoeObject aoe, bool firstTime)
    {
        if (!firstTime || aoe.TargetsInArea.Count == 0)
            return;

        float duration = AoeAmount.From(item, UpgradeType.Duration).GetValue(aoe);
        float strength = UnitsManager.GetTemplate(item).FreezeConfig!.Strength;
        int frozenZombies = 0;
        foreach (var target in aoe.TargetsInArea.OfType<ICommonBehaviour>())
        {
            var result = GameController.Instance.FreezeManager.AddZoneFreeze(target, duration, strength);
            if (result == FreezeManager.FreezeResult.Frozen && UnitsManager.IsZombie(target.CreatureType))
                frozenZombies++;
        }

        if (frozenZombies >= 3)
            AchievementService.Instance.Post(Achievement.Freeze3Zombies, 1);
    }
}

/// <summary>Spawns creatures at random places in the area whenever <see cref="Aoe.Event.Spawn"/> is raised.</summary>
public sealed class AoeEffect_spawner(CreatureType creature, int count) : AoeEffectEvents
{
    public override void OnEventRaised(AoeObject aoe, Aoe.Event eventType)
    {
        if (eventType != Aoe.Event.Spawn)
            return;

        var dice = GameController.Instance.Dice;
        for (int i = 0; i < count; i++)
        {
            float x = dice.Range(aoe.Left, aoe.Right);
            float z = dice.Range(aoe.Front, aoe.Back);
            GameController.Instance.ZombieSpawner.SpawnUnitOnRoad(creature, x, z, aoe.SpawnInfo.Options.Level);
        }
    }
}

/// <summary>Shows something when the area begins. It doesn't affect the fight.</summary>
public sealed class AoeEffectVisual(Action<AoeObject> show) : AoeEffectEvents
{
    public override void OnInit(AoeObject aoe)
    {
        if (BattleEffects.IsShown)
            show(aoe);
    }
}
