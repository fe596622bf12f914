/*
 * Changes stats of units and drops items near them. ChangeStat reads one stat, passes the value
 * through the caller's function and writes back the result; stats it has no case for go on to
 * ChangeWeaponStat if the creature has a weapon. DropItem settles which item falls and how far
 * from the unit, then SpawnItem limits the place to the road and calls the unit's spawner. The two
 * halves share no mutable state here: everything they change belongs to the unit they are given or
 * is reached through the GameController.
 */
namespace Skelmoor;

/// <summary>Applies powers to units, and drops items where units die.</summary>
public sealed partial class SpecialPowerManager
{
    /// <summary>Maximum distance from the unit to a single medkit, and minimum distance to each of two.</summary>
    const float MedkitScatter = 30;

    /// <summary>Maximum distance from the unit to each of two medkits.</summary>
    const float MaxMedkitDistance = 45;

    /// <summary>How far two medkits may deviate from opposite directions, in degrees.</summary>
    const float MaxOppositeDeviationDegrees = 70;

    /// <summary>
    /// Multiplied by the unit's MoveDirectionX, so the sign of that value decides the side on which
    /// the bottle appears.
    /// </summary>
    const float MolotovOffsetX = 80;

    /// <summary>
    /// Only items without special placement belong here, since DropItem looks them up after its own
    /// cases and spawns them with no offset.
    /// </summary>
    static readonly Dictionary<DeathrattleItem, CreatureType> creatureByItem = new()
    {
        [DeathrattleItem.Barrel] = CreatureType.item_barrel,
        [DeathrattleItem.RedBarrel] = CreatureType.item_red_barrel,
        [DeathrattleItem.Nitrogen] = CreatureType.item_nitrogen,
        [DeathrattleItem.Turret] = CreatureType.item_turret,
        [DeathrattleItem.Generator] = CreatureType.item_generator,
    };

    /// <summary>
    /// An operation without an arm, such as None, leaves the old value as it is. For an old value
    /// of 10 and a value of 1.5, Add gives 11.5, Multiply 15 and Set 1.5.
    /// </summary>
    static float ApplyOperation(OverrideOperation operation, float old, float value) => operation switch
    {
        OverrideOperation.Add => old + value,
        OverrideOperation.Multiply => old * value,
        OverrideOperation.Set => value,
        _ => old,
    };

    /// <summary>Changes a stat if the unit has it.</summary>
    static void ChangeStat(CommonUnitBehaviour unit, OverrideStatType stat, Func<float, float> change)
    {
        var creature = unit.Creature;
        // Null for units of other classes. The cases for reload and burning bullets then do
        // nothing, and don't even call the function.
        var shooter = unit as HumanRangeBehaviour;
        switch (stat)
        {
            case OverrideStatType.MoveSpeed:
                // The result is added to the speed. Powers should only set it, because the old value passed here is a multiplier.
                creature.Speed.SetCustomMoverDelta(change(creature.Speed.CustomMoverMult));
                break;
            case OverrideStatType.Shield:
                // The cast cuts off the fraction: a shield of 25 times 1.3 becomes 32. Small
                // values may not change at all, as 3 times 1.3 is 3 again.
                creature.HealthPoints.SetShield((int)change(creature.HealthPoints.ShieldMax));
                break;
            case OverrideStatType.MeleeDamage:
                creature.MeleeDamage.Value = (int)change(creature.MeleeDamage.Value);
                break;
            case OverrideStatType.AntiRangeResist:
                creature.DamageResist.SetAntiResist(DamageType.Range, change(creature.DamageResist.GetAntiResist(DamageType.Range)));
                break;
            case OverrideStatType.CritMultiplier:
                creature.CritMultiplier = change(creature.CritMultiplier);
                break;
            case OverrideStatType.WeaponReload:
                shooter?.ReloadSpeed = change(shooter.ReloadSpeed);
                break;
            // The function gets 0 instead of the current setting, so the result doesn't depend on
            // earlier powers. Anything but exactly 1 turns the fire off.
            case OverrideStatType.BulletFire:
                // "Set 1" turns it on.
                shooter?.IsFireBullet = change(0) == 1;
                break;
            default:
                // Without a weapon the change is dropped silently, so callers needn't check for
                // one first.
                if (creature.Weapon is { } weapon)
                    ChangeWeaponStat(weapon, stat, change);
                break;
        }
    }

    /// <summary>
    /// A stat without a case here, such as None, is ignored.
    /// </summary>
    static void ChangeWeaponStat(Weapon weapon, OverrideStatType stat, Func<float, float> change)
    {
        switch (stat)
        {
            case OverrideStatType.BulletClip:
                // The starting point is ConfigAmmoOnReload, and the result is cut to a whole
                // number: 5 times 1.5 passes 7.
                weapon.Cage.SetAmmoOnReload((int)change(weapon.Cage.ConfigAmmoOnReload), setCurrent: true);
                break;
            case OverrideStatType.WeaponDamage:
                weapon.Damage.Value = (int)change(weapon.Damage.Value);
                break;
            case OverrideStatType.WeaponPush:
                weapon.PushInfo.Push = (int)change(weapon.PushInfo.Push);
                break;
            case OverrideStatType.WeaponCrit:
                // The chance stays a fraction. A cast like those for damage and push would turn
                // every chance below 1 into 0.
                weapon.Damage.CritChance = change(weapon.Damage.CritChance);
                break;
        }
    }

    static void DropItem(CommonUnitBehaviour unit, DeathrattleItem item)
    {
        var dice = GameController.Instance.Dice;
        // Random must be resolved before the switch, so that the drawn item gets the placement of
        // its own case. Random itself has neither a case nor an entry in the dictionary.
        if (item == DeathrattleItem.Random)
            item = (DeathrattleItem)dice.Next(0, (int)DeathrattleItem.RandomItemCount);

        // Any direction in a full circle. Only the medkits use it.
        float angle = dice.Range(0, MathF.Tau);
        switch (item)
        {
            // Without a corpse there is no bottle either.
            case DeathrattleItem.Molotov when !unit.Disintegrated:
                SpawnItem(unit, CreatureType.item_molotov, new Vector2(MolotovOffsetX * unit.MoveDirectionX, 0));
                SoundManager.TryPlayOn<SoundsBattle>(it => it.SmallExplosion(unit.BattleUnit.AudioSource));
                break;
            case DeathrattleItem.Medkit:
                // The square root spreads them evenly over a circle.
                float distance = MedkitScatter * MathF.Sqrt(dice.Range(0, 1));
                SpawnItem(unit, CreatureType.item_medkit, GetOffset(angle, distance));
                break;
            case DeathrattleItem.Grenade:
                GrenadeBehaviour.SpawnGrenade(unit);
                break;
            case DeathrattleItem.DoubleMedkit:
                // Half a turn plus or minus 70 degrees puts the second medkit roughly across from
                // the first, with the unit between them.
                float turn = MathF.PI + float.DegreesToRadians(dice.Range(-MaxOppositeDeviationDegrees, MaxOppositeDeviationDegrees));
                SpawnItem(unit, CreatureType.item_medkit, GetOffset(angle, dice.Range(MedkitScatter, MaxMedkitDistance)));
                SpawnItem(unit, CreatureType.item_medkit, GetOffset(angle + turn, dice.Range(MedkitScatter, MaxMedkitDistance)));
                break;
            default:
                if (creatureByItem.TryGetValue(item, out var itemType))
                    SpawnItem(unit, itemType, Vector2.Zero);
                break;
        }
    }

    /// <summary>
    /// Angle 0 points along the road's X axis, and a quarter turn points along its depth.
    /// </summary>
    static Vector2 GetOffset(float angle, float distance) => distance * new Vector2(MathF.Cos(angle), MathF.Sin(angle));

    static void SpawnItem(CommonUnitBehaviour unit, CreatureType item, Vector2 offset)
    {
        var position = unit.XZ + offset;
        // An item whose offset leads past the edge of the road lands on the edge, because only the
        // depth is clamped.
        float z = Math.Clamp(position.Y, GameController.RoadMinZ, GameController.RoadMaxZ);
        unit.SpawnInfo.Spawner.SpawnAction(item, new Vector3(position.X, 0, z), unit);
    }
}
