using System.Globalization;

namespace Skelmoor;

/// <summary>What the parsed effects of all families of special powers share. Each family has a class of its own.</summary>
public sealed partial class SpecialPowerManager
{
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

    /// <summary>How a power changes a number.</summary>
    public static class Operations
    {
        public enum OverrideOperation { None, Add, Multiply, Set }

        internal static OverrideOperation ParseOperation(string text)
        {
            var operation = EnumUtils.Parse<OverrideOperation>(text);
            return operation != OverrideOperation.None ? operation : throw new FormatException("a power must change something");
        }

        internal static float ApplyOperation(OverrideOperation operation, float old, float value) => operation switch
        {
            OverrideOperation.Add => old + value,
            OverrideOperation.Multiply => old * value,
            OverrideOperation.Set => value,
            _ => old,
        };

        internal static bool IsGain(OverrideOperation operation, float value) => value > (operation == OverrideOperation.Multiply ? 1 : 0);
    }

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
            SpecialPowerManagerType.Spawn => DeathrattleManager.ParseData(args),
            SpecialPowerManagerType.ModifyStat => OverrideStatManager.ParseData(args),
            SpecialPowerManagerType.BoostDamage => BoostDamageManager.ParseData(args),
            SpecialPowerManagerType.Trait => TraitManager.ParseData(args),
            _ => null,
        };
    }
}
