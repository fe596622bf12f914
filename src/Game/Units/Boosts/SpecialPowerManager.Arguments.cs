using System.Globalization;

namespace Skelmoor;

/// <summary>What the row of a power tells the code that carries it out.</summary>
public sealed partial class SpecialPowerManager
{
    public enum OverrideOperation { None, Add, Multiply, Set }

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

        /// <summary>Carries the power out. One that changes single hits does nothing here.</summary>
        public virtual void Execute(CommonUnitBehaviour unit) { }

        /// <returns>why it would change nothing for one of them; none if it may</returns>
        public virtual string? FindWhyUselessFor(CreatureTemplate bearer) => null;

        /// <returns>what gets no better by it; none if all does</returns>
        public virtual string? FindLoss() => null;

        /// <summary>Takes it back, as far as that can be done.</summary>
        public virtual void Revert(CommonUnitBehaviour unit) { }

        private protected static string Percent(float share) => MathF.Round(share * 100 % 100).ToString(CultureInfo.InvariantCulture);

        private protected static string Plain(float value) => value.ToString(LocalizationManager.Instance.Culture);
    }

    /// <summary>Leaves something on the road.</summary>
    public sealed record SpawnValue(DeathrattleItem Item) : PowerArguments
    {
        public override void Execute(CommonUnitBehaviour unit) => LeaveItem(unit, Item);

        public override void Revert(CommonUnitBehaviour unit) => Log.Warning("Can't revert Deathrattle Power");
    }

    /// <summary>Changes one stat of a unit with the power.</summary>
    public sealed record OverrideValue(OverrideStatType StatType, OverrideOperation Operation, float Value) : PowerArguments
    {
        bool IsShare => StatType is OverrideStatType.MeleeDamage or OverrideStatType.WeaponDamage or OverrideStatType.WeaponCrit;

        public override object[] DescriptionArgs => [IsShare ? Percent(Value) : Plain(Value)];

        public override void Execute(CommonUnitBehaviour unit) => ChangeStat(unit, StatType, old => Operate(Operation, old, Value));

        public override string? FindWhyUselessFor(CreatureTemplate bearer) => StatType switch
        {
            OverrideStatType.CritMultiplier => bearer.MeleeDamage.CritChance > 0 ? null : "no blow is ever critical",
            OverrideStatType.MoveSpeed or OverrideStatType.Shield or OverrideStatType.MeleeDamage => null,
            _ => bearer.IsRanged ? null : $"{StatType} is about a weapon",
        };

        public override string? FindLoss() => IsGain(Operation, Value) ? null : $"{StatType}";

        /// <summary>The value from before a Set isn't kept, so that can't be undone.</summary>
        public override void Revert(CommonUnitBehaviour unit)
        {
            if (StatType is OverrideStatType.BulletFire or OverrideStatType.CritMultiplier)
                return;
            if (Operation is OverrideOperation.Add or OverrideOperation.Multiply)
                ChangeStat(unit, StatType, old => Operation == OverrideOperation.Add ? old - Value : old / Value);
        }
    }

    /// <summary>Changes several stats at once.</summary>
    public sealed record OverrideValues(IReadOnlyList<OverrideValue> Values) : PowerArguments
    {
        public override object[] DescriptionArgs => [.. Values.SelectMany(static it => it.DescriptionArgs)];

        public override void Execute(CommonUnitBehaviour unit)
        {
            foreach (var value in Values)
                value.Execute(unit);
        }

        public override void Revert(CommonUnitBehaviour unit)
        {
            foreach (var value in Values)
                value.Revert(unit);
        }

        public override string? FindLoss() => Values.Select(static it => it.FindLoss()).FirstOrDefault(static it => it != null);

        public override string? FindWhyUselessFor(CreatureTemplate bearer) =>
            Values.Select(it => it.FindWhyUselessFor(bearer)).FirstOrDefault(static it => it != null);
    }

    /// <summary>Changes what the unit's hits do.</summary>
    /// <param name="DesiredTarget">only hits on these; None for all</param>
    public sealed record BoostValue(CreatureType DesiredTarget, OverrideOperation Operation, float Value) : PowerArguments
    {
        public override object[] DescriptionArgs => [Plain(Value)];

        public override string? FindLoss() => IsGain(Operation, Value) ? null : "damage";

        /// <param name="count">how often it has grown; only one for all targets does</param>
        public int Boost(int damage, ICommonBehaviour target, int count)
        {
            if (count == 0)
                return damage;
            if (DesiredTarget == CreatureType.None)
                return (int)Operate(Operation, damage, MathF.Pow(Value, count));
            bool isDesired = UnitsManager.IsBase(DesiredTarget)
                ? UnitsManager.IsBase(target.CreatureType)
                : target.CreatureType == UnitsManager.GetRealType(DesiredTarget);
            return isDesired ? (int)Operate(Operation, damage, Value) : damage;
        }
    }

    public sealed record TraitValue(TraitType Trait) : PowerArguments
    {
        public override object[] DescriptionArgs =>
            Trait == TraitType.Berserker ? [Percent(BattleParams.Instance.BerserkerAnimationBoost)] : [];

        public override void Execute(CommonUnitBehaviour unit)
        {
            if (unit is not CommonHumanBehaviour human)
                return;
            // A power that acts on every kill must not add to the fury each time.
            if (Trait == TraitType.Berserker && human.Object.Get<BerserkerTraitBehaviour>() == null)
                human.Object.Add<BerserkerTraitBehaviour>().Init(human);
            else if (Trait == TraitType.EliteTeamBoost)
                human.SetCustomMainLoopAction(GestureOf(human), () => SoldierCapBehaviour.ApplyEliteBonusToUnitTeam(human));
        }

        public override void Revert(CommonUnitBehaviour unit)
        {
            if (Trait == TraitType.Berserker)
                unit.Object.Get<BerserkerTraitBehaviour>()?.Remove();
        }

        /// <summary>Any row may give this trait to anybody, and few have a clip for it.</summary>
        static int GestureOf(CommonHumanBehaviour human) =>
            human.BattleUnit.Animator.HasState(ClipData.HashSuper) ? ClipData.HashSuper : human.ClipSpecial;
    }

    static bool IsGain(OverrideOperation operation, float value) => value > (operation == OverrideOperation.Multiply ? 1 : 0);

    /// <summary>How many words a family takes, or many times as many.</summary>
    static int WordsOf(SpecialPowerManagerType family) => family switch
    {
        SpecialPowerManagerType.Spawn or SpecialPowerManagerType.Trait => 1,
        SpecialPowerManagerType.ModifyStat or SpecialPowerManagerType.BoostDamage => 3,
        _ => 0,
    };

    static PowerArguments? ParseSpecialPowerData(SpecialPowerManagerType managerType, string[] args) => managerType switch
    {
        _ when WordsOf(managerType) is > 0 and var words && (args.Length == 0 || args.Length % words != 0) =>
            throw new FormatException($"{managerType} takes {words} words, and then maybe an event"),
        SpecialPowerManagerType.Spawn => new SpawnValue(EnumNames.Parse<DeathrattleItem>(args[0])),
        SpecialPowerManagerType.ModifyStat when args.Length > 3 => new OverrideValues([.. args.Chunk(3).Select(ParseStat)]),
        SpecialPowerManagerType.ModifyStat => ParseStat(args),
        SpecialPowerManagerType.BoostDamage =>
            new BoostValue(EnumNames.Parse<CreatureType>(args[0]),
                EnumNames.Parse<OverrideOperation>(args[1]), ContentNumber.Number(args[2])),
        SpecialPowerManagerType.Trait => new TraitValue(EnumNames.Parse<TraitType>(args[0])),
        _ => null,
    };

    static OverrideValue ParseStat(string[] args) =>
        new(EnumNames.Parse<OverrideStatType>(args[0]), EnumNames.Parse<OverrideOperation>(args[1]), ContentNumber.Number(args[2]));
}
