using System.Globalization;

namespace Skelmoor;

/// <summary>Some don't stay dead: as they fall they turn into somebody else. The battle parameters say who, and how often.</summary>
public sealed class OnDeadConversion
{
    /// <summary>The ends that one kind may meet, each with its weight. Nobody is an end, too.</summary>
    sealed class ConversionData
    {
        public OrderedDictionary<CreatureType, int> Chances { get; } = [];
    }

    public const CreatureType DefaultCreature = CreatureType.None;

    const string List = "onDeadConvertion_List", Entry = "onDeadConvertion_";

    readonly Dictionary<CreatureType, ConversionData> conversions = [];

    /// <summary>An entry that is wrong is reported and left out.</summary>
    /// <param name="battle">the list names the entries, and each is written as "z_naked z_cop 1"</param>
    public OnDeadConversion Load(ConfigValues battle)
    {
        conversions.Clear();
        var entries = battle.Optional;
        foreach (string name in Words(entries.Text(List, "")))
        {
            string key = Entry + name;
            string? fault = entries.Has(key) ? Add(Words(entries.Text(key, ""))) : "Config key not found";
            if (fault != null)
                battle.Note(key, $"{fault} {BattleParams.Prefix}{key}", isFatal: false);
        }
        return this;
    }

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <returns>what is wrong with it, if anything</returns>
    string? Add(string[] entry)
    {
        if (entry.Length != 3)
            return "Config. Tokens count != 3 at";
        if (!CreatureTemplate.TryParseUnit(entry[0], out var from, warnIfFailed: true)
            || !CreatureTemplate.TryParseUnit(entry[1], out var into, warnIfFailed: true))
            return "Config. No such creature at";
        if (!int.TryParse(entry[2], CultureInfo.InvariantCulture, out int weight) || weight < 0)
            return "Config. Weight parse failed";
        if (!conversions.TryGetValue(from, out var ends))
            conversions[from] = ends = new ConversionData();
        return ends.Chances.TryAdd(into, weight) ? null : "Config. Detected dublicate of target convertion at";
    }

    /// <returns>nobody if he simply dies</returns>
    public CreatureType TryConvert(CreatureType creature, Dice dice)
    {
        if (!conversions.TryGetValue(creature, out var ends))
            return DefaultCreature;
        int left = dice.Next(0, ends.Chances.Values.Sum());
        foreach (var (into, weight) in ends.Chances)
        {
            left -= weight;
            if (left < 0)
                return into;
        }
        return ends.Chances.Keys.Last();
    }
}
