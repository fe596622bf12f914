/*
 * Turns the text arguments of a power's row into typed, immutable records, and those records into
 * the values shown in the power's text. ParseSpecialPowerData picks the record by manager type and
 * reads the arguments by position. Each record then chooses its own DescriptionArgs, formatted by
 * Percent or Plain; the base supplies none.
 */
using System.Globalization;

namespace Skelmoor;

/// <summary>What the row of a power says to those who carry it out.</summary>
public sealed partial class SpecialPowerManager
{
    public enum OverrideOperation { None, Add, Multiply, Set }

    /// <summary>
    /// The order matters: numbering runs from Barrel = 0, so RandomItemCount is 8, the number of
    /// items before it. An item inserted ahead of it raises that count, while one appended at the
    /// end doesn't.
    /// </summary>
    public enum DeathrattleItem
    {
        None = -1,
        Barrel, RedBarrel, Nitrogen, Molotov, Medkit, Grenade, Turret, Generator,
        RandomItemCount, Random, DoubleMedkit,
    }

    public enum OverrideStatType
    {
        None, MoveSpeed, BulletClip, Shield, MeleeDamage, WeaponDamage, WeaponPush, WeaponCrit, WeaponReload, AntiRangeResist, BulletFire,
        CritMultiplier,
    }

    public enum TraitType { None, EliteTeamBoost, Berserker }

    public abstract record PowerArguments
    {
        /// <summary>What fills the gaps in the power's text.</summary>
        public virtual object[] DescriptionArgs => [];

        /// <summary>
        /// Drops whole hundreds, so a factor of 1.25 gives 125 and then 25, just as a share of 0.25
        /// does. Exactly 1 gives 0.
        /// </summary>
        private protected static string Percent(float share) => MathF.Round(share * 100 % 100).ToString(CultureInfo.InvariantCulture);

        private protected static string Plain(float value) => value.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Leaves something on the road.</summary>
    public sealed record SpawnValue(DeathrattleItem Item) : PowerArguments;

    /// <summary>Changes one stat of whoever has the power.</summary>
    public sealed record OverrideValue(OverrideStatType StatType, OverrideOperation Operation, float Value) : PowerArguments
    {
        /// <summary>
        /// These stats show 1.25 as 25; the others, such as MoveSpeed, show it as 1.25.
        /// </summary>
        bool IsShare => StatType is OverrideStatType.MeleeDamage or OverrideStatType.WeaponDamage or OverrideStatType.WeaponCrit;

        public override object[] DescriptionArgs => [IsShare ? Percent(Value) : Plain(Value)];
    }

    /// <summary>Changes what his hits do.</summary>
    /// <param name="DesiredTarget">only hits on these; None for all</param>
    public sealed record BoostValue(CreatureType DesiredTarget, OverrideOperation Operation, float Value) : PowerArguments
    {
        public override object[] DescriptionArgs => [Plain(Value)];
    }

    public sealed record TraitValue(TraitType Trait) : PowerArguments
    {
        /// <summary>
        /// The row holds only the trait's name, so the number comes from the battle parameters.
        /// </summary>
        public override object[] DescriptionArgs =>
            Trait == TraitType.Berserker ? [Percent(BattleParams.Instance.BerserkerAnimationBoost)] : [];
    }

    /// <summary>
    /// Enum names must match exactly, including case, or Enum.Parse throws. Types without a case
    /// here give null and their arguments are ignored.
    /// </summary>
    static PowerArguments? ParseSpecialPowerData(SpecialPowerManagerType managerType, string[] args) => managerType switch
    {
        SpecialPowerManagerType.Spawn => new SpawnValue(Enum.Parse<DeathrattleItem>(args[0])),
        SpecialPowerManagerType.ModifyStat =>
            new OverrideValue(Enum.Parse<OverrideStatType>(args[0]), Enum.Parse<OverrideOperation>(args[1]), Number(args[2])),
        SpecialPowerManagerType.BoostDamage =>
            new BoostValue(Enum.Parse<CreatureType>(args[0]), Enum.Parse<OverrideOperation>(args[1]), Number(args[2])),
        SpecialPowerManagerType.Trait => new TraitValue(Enum.Parse<TraitType>(args[0])),
        _ => null,
    };

    /// <summary>
    /// The invariant culture makes 1.5 read the same on every device, whatever its decimal sign.
    /// </summary>
    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
