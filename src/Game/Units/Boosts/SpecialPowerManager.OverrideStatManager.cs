/*
 * Parses powers that change stats, and applies them to units. ParseData cuts the words into groups
 * of three: stat, operation and number. One group becomes an OverrideValue, several become an
 * OverrideValues that hands each request to its parts. Execute wraps the operation in a function
 * from old to new value, and ChangeStat finds the property to run it on; Revert takes the same
 * route with the inverse function. The records hold only what was parsed and remember nothing
 * about a unit, so one record can serve many units.
 */
using static Skelmoor.SpecialPowerManager.Operations;

namespace Skelmoor;

public sealed partial class SpecialPowerManager
{
    /// <summary>Powers that change stats of the unit.</summary>
    public static class OverrideStatManager
    {
        public enum OverrideStatType
        {
            /// <summary>
            /// ParseStat reads these names from a power's words, and FindUnimprovedStat returns
            /// them as text, so renaming a member also changes what the configuration must contain.
            /// </summary>
            None, MoveSpeed, BulletClip, Shield, MeleeDamage, WeaponDamage, WeaponPush, WeaponCrit, WeaponReload, AntiRangeResist,
            BulletFire, CritMultiplier,
        }

        /// <summary>Changes one stat of the unit.</summary>
        public sealed record OverrideValue(OverrideStatType StatType, OverrideOperation Operation, float Value) : PowerArguments
        {
            /// <summary>
            /// Stats described in percent: Multiply 1.3 on MeleeDamage shows 30, and Add 0.1 on
            /// WeaponCrit shows 10. Other stats show the configured number itself, even for a
            /// multiplication.
            /// </summary>
            bool IsPercentage => StatType is OverrideStatType.MeleeDamage or OverrideStatType.WeaponDamage or OverrideStatType.WeaponCrit;

            /// <summary>The share that a multiplication adds, because a factor of 1.3 is described as "30% more".</summary>
            float Gain => Operation == OverrideOperation.Multiply ? Value - 1 : Value;

            public override object[] DescriptionArgs => [IsPercentage ? Percent(Gain) : FormatNumber(Value)];

            public override void Execute(CommonUnitBehaviour unit) =>
                ChangeStat(unit, StatType, old => ApplyOperation(Operation, old, Value));

            /// <summary>
            /// The last arm covers the weapon's stats, but also AntiRangeResist, WeaponReload and
            /// BulletFire, which likewise need a ranged creature.
            /// </summary>
            public override string? ExplainNoEffect(CreatureTemplate creature) => StatType switch
            {
                OverrideStatType.CritMultiplier => creature.MeleeDamage.CritChance > 0 ? null : "its blows are never critical",
                OverrideStatType.MoveSpeed or OverrideStatType.Shield or OverrideStatType.MeleeDamage => null,
                _ => creature.IsRanged ? null : "it has no weapon",
            };

            /// <summary>
            /// An improvement is a factor above 1, or a value above 0 for Add and Set. Multiply 0.9
            /// on Shield therefore returns "Shield".
            /// </summary>
            public override string? FindUnimprovedStat() => IsGain(Operation, Value) ? null : $"{StatType}";

            /// <summary>Undoes an Add or a Multiply. The value from before a Set isn't kept.</summary>
            public override void Revert(CommonUnitBehaviour unit)
            {
                // These two stats keep their changed value.
                if (StatType is OverrideStatType.BulletFire or OverrideStatType.CritMultiplier)
                    return;

                // Stats stored as whole numbers may come back slightly lower, because each step
                // cuts off the fraction: damage of 7 times 1.5 becomes 10, and 10 divided by 1.5
                // becomes 6.
                if (Operation == OverrideOperation.Add)
                    ChangeStat(unit, StatType, old => old - Value);
                else if (Operation == OverrideOperation.Multiply)
                    ChangeStat(unit, StatType, old => old / Value);
            }
        }

        /// <summary>Changes several stats of the unit.</summary>
        public sealed record OverrideValues(IReadOnlyList<OverrideValue> Values) : PowerArguments
        {
            /// <summary>
            /// Each part supplies exactly one argument, so the arguments stand in the same order as
            /// the configured stats. Reordering the stats means reordering the placeholders in the
            /// text.
            /// </summary>
            public override object[] DescriptionArgs => [.. Values.SelectMany(it => it.DescriptionArgs)];

            public override void Execute(CommonUnitBehaviour unit)
            {
                // The order matters when a stat occurs twice: Add 5 and then Multiply 2 turns 10
                // into 30, the other way round into 25.
                foreach (var value in Values)
                    value.Execute(unit);
            }

            public override void Revert(CommonUnitBehaviour unit)
            {
                foreach (var value in Values)
                    value.Revert(unit);
            }

            /// <summary>
            /// One part that isn't an improvement is enough to report the power, even if the others
            /// are. Only the first is named.
            /// </summary>
            public override string? FindUnimprovedStat() =>
                Values.Select(it => it.FindUnimprovedStat()).FirstOrDefault(it => it != null);

            /// <summary>
            /// Likewise, the first part without effect speaks for the whole power, although Execute
            /// would still apply the rest.
            /// </summary>
            public override string? ExplainNoEffect(CreatureTemplate creature) =>
                Values.Select(it => it.ExplainNoEffect(creature)).FirstOrDefault(it => it != null);
        }

        internal static PowerArguments ParseData(string[] args)
        {
            int wordCount = GetWordCount(SpecialPowerManagerType.ModifyStat);
            // Three words make a single change, six make a list of two. ParseSpecialPowerData has
            // already rejected an empty array and any length not divisible by three, so each chunk
            // is complete.
            return args.Length > wordCount ? new OverrideValues([.. args.Chunk(wordCount).Select(ParseStat)]) : ParseStat(args);
        }

        /// <summary>
        /// Needs three words. ParseOperation throws a FormatException for None, so a parsed change
        /// always has a real operation.
        /// </summary>
        static OverrideValue ParseStat(string[] args) =>
            new(EnumUtils.Parse<OverrideStatType>(args[0]), ParseOperation(args[1]), ContentNumber.ParseFloat(args[2]));

        /// <summary>Changes a stat if the unit has it.</summary>
        static void ChangeStat(CommonUnitBehaviour unit, OverrideStatType stat, Func<float, float> change)
        {
            var creature = unit.Creature;
            // Reload speed and burning bullets belong to this class rather than to the creature or
            // its weapon; for other units the cast gives null and their cases do nothing.
            var shooter = unit as HumanRangeBehaviour;
            switch (stat)
            {
                case OverrideStatType.MoveSpeed:
                    // The result is added to the speed. Powers should only set it, because the old value passed here is a multiplier.
                    creature.Speed.SetCustomMoverDelta(change(creature.Speed.CustomMoverMult));
                    break;
                case OverrideStatType.Shield:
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
                // Because the function starts from 0, Add 1 works like Set 1, while Multiply gives
                // 0 and so turns the fire off.
                case OverrideStatType.BulletFire:
                    // "Set 1" turns it on.
                    shooter?.IsFireBullet = change(0) == 1;
                    break;
                default:
                    // Reached by the stats of the weapon, and by None, for which ChangeWeaponStat
                    // has no case either.
                    if (creature.Weapon is { } weapon)
                        ChangeWeaponStat(weapon, stat, change);
                    break;
            }
        }

        static void ChangeWeaponStat(Weapon weapon, OverrideStatType stat, Func<float, float> change)
        {
            switch (stat)
            {
                case OverrideStatType.BulletClip:
                    weapon.Cage.SetAmmoOnReload((int)change(weapon.Cage.ConfigAmmoOnReload), setCurrent: true);
                    break;
                case OverrideStatType.WeaponDamage:
                    // The fraction is lost here too: damage of 15 times 1.5 is stored as 22.
                    weapon.Damage.Value = (int)change(weapon.Damage.Value);
                    break;
                case OverrideStatType.WeaponPush:
                    weapon.PushInfo.Push = (int)change(weapon.PushInfo.Push);
                    break;
                case OverrideStatType.WeaponCrit:
                    weapon.Damage.CritChance = change(weapon.Damage.CritChance);
                    break;
            }
        }
    }
}
