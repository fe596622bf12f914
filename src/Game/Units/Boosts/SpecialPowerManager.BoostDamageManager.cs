using static Skelmoor.SpecialPowerManager.Operations;

namespace Skelmoor;

public sealed partial class SpecialPowerManager
{
    /// <summary>Powers that change the damage of the unit's hits.</summary>
    public static class BoostDamageManager
    {
        /// <summary>
        /// How many kills a growing power counts. Without a limit, somebody who lives long would break every barricade with one blow.
        /// </summary>
        public const int MaxKillCount = 8;

        /// <param name="DesiredTarget">the only kind of target affected; None for all</param>
        public sealed record BoostValue(CreatureType DesiredTarget, OverrideOperation Operation, float Value) : PowerArguments
        {
            public override object[] DescriptionArgs => [FormatNumber(Value), MaxKillCount];

            public override string? FindUnimprovedStat() => IsGain(Operation, Value) ? null : "damage";

            /// <param name="count">how often the power has triggered; only a power for all targets stacks</param>
            public int Boost(int damage, ICommonBehaviour target, int count)
            {
                if (DesiredTarget == CreatureType.None)
                    return count == 0 ? damage : (int)ApplyOperation(Operation, damage, MathF.Pow(Value, count));

                bool isDesired = UnitsManager.IsBase(DesiredTarget)
                    ? UnitsManager.IsBase(target.CreatureType)
                    : target.CreatureType == UnitsManager.GetRealType(DesiredTarget);
                return isDesired ? (int)ApplyOperation(Operation, damage, Value) : damage;
            }
        }

        internal static BoostValue ParseData(string[] args) =>
            new(EnumUtils.Parse<CreatureType>(args[0]), ParseOperation(args[1]), ContentNumber.ParseFloat(args[2]));
    }
}
