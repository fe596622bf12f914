namespace Skelmoor;

/// <summary>One entry of a wave: a creature or a pause.</summary>
/// <param name="CreatureType">None for a pause</param>
/// <param name="DelaySec">0 for a creature</param>
public sealed record DeckItem(DeckItem.ItemType Type, CreatureType CreatureType, int DelaySec, int Level)
{
    public enum ItemType { Creature, Delay }

    /// <summary>Separates a creature's type from its level in the text of a wave.</summary>
    public const char LevelIndicator = '^';

    public static DeckItem Creature(CreatureType type, int level) => new(ItemType.Creature, type, DelaySec: 0, level);

    public static DeckItem Delay(int seconds) => new(ItemType.Delay, CreatureType.None, seconds, Level: 0);

    /// <summary>
    /// Reads a pause such as "5", or creatures such as "3z_naked^2". The first "_" of a name has to be its second character.
    /// </summary>
    /// <param name="amount">how many of the creature to spawn</param>
    /// <returns>null if there is no such creature</returns>
    public static DeckItem? FromString(string token, out int amount)
    {
        amount = 1;
        if (ContentNumber.TryParseInt(token.Trim(), out int seconds))
            return Delay(seconds);

        var (creature, level) = SplitLevel(token);
        int underscoreIndex = creature.IndexOf('_');
        if (underscoreIndex < 0)
            throw new FormatException("Could not find '_' character: " + creature);

        int nameStart = Math.Max(0, underscoreIndex - 1);
        if (nameStart > 0)
            amount = ParseNumber(creature[..nameStart], token);

        string name = creature[nameStart..];
        if (CreatureTemplate.TryParseUnit(name, out var type, warnIfFailed: true))
            return Creature(type, level);

        Log.Info($"Can not parse {name} as creature");
        amount = 0;
        return null;
    }

    static (string Creature, int Level) SplitLevel(string token)
    {
        if (!token.Contains(LevelIndicator))
            return (token, 0);

        string[] parts = token.Split(LevelIndicator);
        if (parts.Length != 2 || parts[1] == "")
            throw new FormatException("Failed to parse creature level: " + token);

        return (parts[0], ParseNumber(parts[1], token));
    }

    static int ParseNumber(string text, string token) =>
        ContentNumber.TryParseInt(text, out int number) ? number : throw new FormatException($"{text} isn't a number in {token}");
}
