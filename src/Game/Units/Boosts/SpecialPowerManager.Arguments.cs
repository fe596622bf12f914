using System.Globalization;

namespace Skelmoor;

/// <summary>The parsed effects of special powers, with a class for each family.</summary>
public sealed partial class SpecialPowerManager
{
    public enum OverrideOperation { None, Add, Multiply, Set }

    /// <summary>What a special power can drop on the road.</summary>
    public enum DeathrattleItem
    {
        None = -1,
        Barrel, RedBarrel, Nitrogen, Molotov, Medkit, Grenade, Turret, Generator,

        /// <summary>Random drops one of the items before this.</summary>
        RandomItemCount,
        Random, DoubleMedkit,
    }

    public enum OverrideStatType
    {
        None, MoveSpeed, BulletClip, Shield, MeleeDamage, WeaponDamage, WeaponPush, WeaponCrit, WeaponReload, AntiRangeResist, BulletFire,
        CritMultiplier,
    }

    public enum TraitType { None, EliteTeamBoost, Berserker }

    public abstract record PowerArguments
    {
        /// <summary>Format arguments for the power's description.</summary>
        public virtual object[] DescriptionArgs => [];

        /// <summary>Applies the power to a unit. Powers that change single hits do nothing here.</summary>
        public virtual void Execute(CommonUnitBehaviour unit) { }

        /// <returns>why the power can't affect such a unit; null if it can</returns>
        public virtual string? ExplainNoEffect(CreatureTemplate creature) => null;

        /// <returns>the stat that the power fails to improve; null if there is none</returns>
        public virtual string? FindUnimprovedStat() => null;

        /// <summary>Undoes <see cref="Execute"/> as far as possible. Not used yet.</summary>
        public virtual void Revert(CommonUnitBehaviour unit) { }

        /// <summary>Returns a share in percent: "30" for 0.3.</summary>
        private protected static string Percent(float share) => MathF.Round(share * 100).ToString(CultureInfo.InvariantCulture);

        private protected static string FormatNumber(float value) => value.ToString(LocalizationManager.Instance.Culture);
    }

    /// <summary>Drops an item on the road.</summary>
    public sealed record SpawnValue(DeathrattleItem Item) : PowerArguments
    {
        public override void Execute(CommonUnitBehaviour unit) => DropItem(unit, Item);

        public override void Revert(CommonUnitBehaviour unit) => Log.Warning("Can't revert Deathrattle Power");
    }

    /// <summary>Changes one stat of the unit.</summary>
    public sealed record OverrideValue(OverrideStatType StatType, OverrideOperation Operation, float Value) : PowerArguments
    {
        bool IsPercentage => StatType is OverrideStatType.MeleeDamage or OverrideStatType.WeaponDamage or OverrideStatType.WeaponCrit;

        /// <summary>The share that a multiplication adds, because a factor of 1.3 is described as "30% more".</summary>
        float Gain => Operation == OverrideOperation.Multiply ? Value - 1 : Value;

        public override object[] DescriptionArgs => [IsPercentage ? Percent(Gain) : FormatNumber(Value)];

        public override void Execute(CommonUnitBehaviour unit) => ChangeStat(unit, StatType, old => ApplyOperation(Operation, old, Value));

        public override string? ExplainNoEffect(CreatureTemplate creature) => StatType switch
        {
            OverrideStatType.CritMultiplier => creature.MeleeDamage.CritChance > 0 ? null : "its blows are never critical",
            OverrideStatType.MoveSpeed or OverrideStatType.Shield or OverrideStatType.MeleeDamage => null,
            _ => creature.IsRanged ? null : "it has no weapon",
        };

        public override string? FindUnimprovedStat() => IsGain(Operation, Value) ? null : $"{StatType}";

        /// <summary>Undoes an Add or a Multiply. The value from before a Set isn't kept.</summary>
        public override void Revert(CommonUnitBehaviour unit)
        {
            if (StatType is OverrideStatType.BulletFire or OverrideStatType.CritMultiplier)
                return;

            if (Operation == OverrideOperation.Add)
                ChangeStat(unit, StatType, old => old - Value);
            else if (Operation == OverrideOperation.Multiply)
                ChangeStat(unit, StatType, old => old / Value);
        }
    }

    /// <summary>Changes several stats of the unit.</summary>
    public sealed record OverrideValues(IReadOnlyList<OverrideValue> Values) : PowerArguments
    {
        public override object[] DescriptionArgs => [.. Values.SelectMany(it => it.DescriptionArgs)];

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

        public override string? FindUnimprovedStat() =>
            Values.Select(it => it.FindUnimprovedStat()).FirstOrDefault(it => it != null);

        public override string? ExplainNoEffect(CreatureTemplate creature) =>
            Values.Select(it => it.ExplainNoEffect(creature)).FirstOrDefault(it => it != null);
    }

    /// <summary>Changes the damage of the unit's hits.</summary>
    /// <param name="DesiredTarget">the only kind of target affected; None for all</param>
    public sealed record BoostValue(CreatureType DesiredTarget, OverrideOperation Operation, float Value) : PowerArguments
    {
        public override object[] DescriptionArgs => [FormatNumber(Value)];

        public override string? FindUnimprovedStat() => IsGain(Operation, Value) ? null : "damage";

        /// <param name="count">how often the power has triggered; only a power for all targets stacks</param>
        public int Boost(int damage, ICommonBehaviour target, int count)
        {
            if (count == 0)
                return damage;
            if (DesiredTarget == CreatureType.None)
                return (int)ApplyOperation(Operation, damage, MathF.Pow(Value, count));

            bool isDesired = UnitsManager.IsBase(DesiredTarget)
                ? UnitsManager.IsBase(target.CreatureType)
                : target.CreatureType == UnitsManager.GetRealType(DesiredTarget);
            return isDesired ? (int)ApplyOperation(Operation, damage, Value) : damage;
        }
    }

    /// <summary>Gives the unit a behaviour that other units have built in.</summary>
    public sealed record TraitValue(TraitType Trait) : PowerArguments
    {
        public override object[] DescriptionArgs =>
            Trait == TraitType.Berserker ? [Percent(BattleParams.Instance.BerserkerAnimationBoost - 1)] : [];

        public override void Execute(CommonUnitBehaviour unit)
        {
            if (unit is not CommonHumanBehaviour human)
                return;

            // A power that triggers on every kill adds the behaviour only once.
            if (Trait == TraitType.Berserker && human.Object.Get<BerserkerTraitBehaviour>() == null)
                human.Object.Add<BerserkerTraitBehaviour>().Init(human);
            else if (Trait == TraitType.EliteTeamBoost)
                human.SetCustomMainLoopAction(GetSpecialClip(human), () => SoldierCapBehaviour.ApplyEliteBonusToUnitTeam(human));
        }

        public override void Revert(CommonUnitBehaviour unit)
        {
            if (Trait == TraitType.Berserker)
                unit.Object.Get<BerserkerTraitBehaviour>()?.Remove();
        }

        /// <summary>Returns the unit's "Super" clip, or its special one if it has none.</summary>
        static int GetSpecialClip(CommonHumanBehaviour human) =>
            human.BattleUnit.Animator.HasState(ClipData.HashSuper) ? ClipData.HashSuper : human.ClipSpecial;
    }

    static bool IsGain(OverrideOperation operation, float value) => value > (operation == OverrideOperation.Multiply ? 1 : 0);

    /// <summary>Returns the number of words in an entry of this family; 0 for any number.</summary>
    static int GetWordCount(SpecialPowerManagerType managerType) => managerType switch
    {
        SpecialPowerManagerType.Spawn or SpecialPowerManagerType.Trait => 1,
        SpecialPowerManagerType.ModifyStat or SpecialPowerManagerType.BoostDamage => 3,
        _ => 0,
    };

    static PowerArguments? ParseSpecialPowerData(SpecialPowerManagerType managerType, string[] args)
    {
        int wordCount = GetWordCount(managerType);
        bool canRepeat = managerType == SpecialPowerManagerType.ModifyStat && args.Length > 0;
        int extraWords = canRepeat ? args.Length % wordCount : args.Length - wordCount;
        if (wordCount > 0 && extraWords != 0)
            throw new FormatException($"{managerType} takes {wordCount} words, optionally followed by an event");

        return managerType switch
        {
            SpecialPowerManagerType.Spawn => new SpawnValue(EnumUtils.Parse<DeathrattleItem>(args[0])),
            SpecialPowerManagerType.ModifyStat when args.Length > wordCount =>
                new OverrideValues([.. args.Chunk(wordCount).Select(ParseStat)]),
            SpecialPowerManagerType.ModifyStat => ParseStat(args),
            SpecialPowerManagerType.BoostDamage => ParseBoost(args),
            SpecialPowerManagerType.Trait => new TraitValue(EnumUtils.Parse<TraitType>(args[0])),
            _ => null,
        };
    }

    static BoostValue ParseBoost(string[] args) =>
        new(EnumUtils.Parse<CreatureType>(args[0]), EnumUtils.Parse<OverrideOperation>(args[1]), ContentNumber.ParseFloat(args[2]));

    static OverrideValue ParseStat(string[] args) =>
        new(EnumUtils.Parse<OverrideStatType>(args[0]), EnumUtils.Parse<OverrideOperation>(args[1]), ContentNumber.ParseFloat(args[2]));
}
