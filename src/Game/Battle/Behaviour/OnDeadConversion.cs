using System.Globalization;

namespace Skelmoor;

/// <summary>Some don't stay dead: as they fall they turn into somebody else. The battle parameters say who, and how often.</summary>
public sealed class OnDeadConversion
{
    const string List = "onDeadConvertion_List", Entry = "onDeadConvertion_";

    /// <param name="Into">nobody is an end, too</param>
    /// <param name="Weight">against that of his other ends</param>
    readonly record struct Chance(CreatureType Into, int Weight);

    readonly Dictionary<CreatureType, List<Chance>> chances = [];

    /// <param name="battle">the list names the entries, and each is written as "z_naked z_cop 1"</param>
    public OnDeadConversion(ConfigValues battle)
    {
        foreach (string name in battle.Optional.Text(List, "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (from, chance) = battle.Parsed(Entry + name, Parse, kind: "pair of creatures and a weight");
            if (from == CreatureType.None)
                continue;
            if (!chances.TryGetValue(from, out var ends))
                chances[from] = ends = [];
            if (ends.Exists(it => it.Into == chance.Into))
                battle.Note(Entry + name, $"{from} turns into {chance.Into} already", isFatal: false);
            else
                ends.Add(chance);
        }
    }

    static (CreatureType From, Chance Chance) Parse(string text)
    {
        if (text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var from, var into, var weight])
            throw new FormatException("it has three words");
        return (Enum.Parse<CreatureType>(from), new Chance(Enum.Parse<CreatureType>(into), int.Parse(weight, CultureInfo.InvariantCulture)));
    }

    /// <returns>nobody if he simply dies</returns>
    public CreatureType TryConvert(CreatureType creature, Dice dice)
    {
        if (!chances.TryGetValue(creature, out var ends))
            return CreatureType.None;
        int left = dice.Next(0, ends.Sum(static it => it.Weight));
        foreach (var (into, weight) in ends)
        {
            left -= weight;
            if (left < 0)
                return into;
        }
        return ends[^1].Into;
    }
}
