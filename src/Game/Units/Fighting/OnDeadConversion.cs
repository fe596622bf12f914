namespace Skelmoor;

/// <summary>Turns some kinds of units into others when they die, as the battle parameters say.</summary>
public sealed class OnDeadConversion
{
    /// <summary>The possible results for one kind, with their weights. None means a normal death.</summary>
    sealed class ConversionData
    {
        public OrderedDictionary<CreatureType, int> Chances { get; } = [];
    }

    public const CreatureType DefaultCreature = CreatureType.None;

    const string List = "onDeadConvertion_List", Entry = "onDeadConvertion_";

    readonly Dictionary<CreatureType, ConversionData> conversions = [];

    /// <summary>Reads all entries. Invalid ones are reported and skipped.</summary>
    /// <param name="battle">contains the list of entries, each written as "z_naked z_cop 1"</param>
    public OnDeadConversion Load(ConfigValues battle)
    {
        conversions.Clear();

        var entries = battle.Optional;
        foreach (string name in SplitWords(entries.GetString(List, "")))
        {
            string key = Entry + name;
            string? fault = entries.Has(key) ? Add(SplitWords(entries.GetString(key, ""))) : "Config key not found";
            if (fault != null)
                battle.ReportFault(key, $"{fault} {BattleParams.Prefix}{key}", isFatal: false);
        }

        return this;
    }

    static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <returns>an error message; null if it was added</returns>
    string? Add(string[] entry)
    {
        if (entry.Length != 3)
            return "Config. Tokens count != 3 at";

        if (!CreatureTemplate.TryParseUnit(entry[0], out var from, warnIfFailed: true)
            || !CreatureTemplate.TryParseUnit(entry[1], out var convertedType, warnIfFailed: true))
            return "Config. No such creature at";

        if (!ContentNumber.TryParseInt(entry[2], out int weight) || weight < 0)
            return "Config. Weight parse failed";

        if (!conversions.TryGetValue(from, out var conversion))
        {
            conversion = new ConversionData();
            conversions.Add(from, conversion);
        }

        return conversion.Chances.TryAdd(convertedType, weight) ? null : "Config. Detected dublicate of target convertion at";
    }

    /// <summary>Returns what a dying unit turns into; None if it simply dies.</summary>
    public CreatureType TryConvert(CreatureType creature, Dice dice)
    {
        if (!conversions.TryGetValue(creature, out var conversion))
            return DefaultCreature;

        int roll = dice.Next(0, conversion.Chances.Values.Sum());
        foreach (var (convertedType, weight) in conversion.Chances)
        {
            roll -= weight;
            if (roll < 0)
                return convertedType;
        }

        return conversion.Chances.Keys.Last();
    }
}
