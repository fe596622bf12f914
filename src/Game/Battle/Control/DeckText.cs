using System.Globalization;

namespace Skelmoor;

/// <summary>
/// Waves as people write them: "5 3z_naked^2 z_cop" waits five seconds, then brings three Waders of level 2 and a constable. Only names
/// whose first "_" is their second letter can be written.
/// </summary>
public static class DeckText
{
    const char LevelIndicator = '^';

    /// <summary>An empty text is an empty wave. What can't be read throws a <see cref="FormatException"/> that names it.</summary>
    public static List<DeckItem> Parse(string text)
    {
        var deck = new List<DeckItem>();
        foreach (string token in text.Split([' ', '\r'], StringSplitOptions.RemoveEmptyEntries))
        {
            var (card, amount) = ParseToken(token);
            for (int i = 0; i < amount; i++)
                deck.Add(card);
        }
        return deck;
    }

    /// <summary>A wave that begins again when it ends. Without a pause it would never end.</summary>
    public static List<DeckItem> ParseLoop(string text)
    {
        var deck = Parse(text);
        return DelaysIn(deck) > 0 ? deck : throw new FormatException("a wave that repeats needs a pause: " + text);
    }

    /// <summary>All pauses together, in seconds.</summary>
    public static int DelaysIn(IEnumerable<DeckItem> deck) => deck.Sum(static card => card.DelaySec);

    /// <summary>How long it takes until the first creature comes, in seconds.</summary>
    public static int DelaysBeforeFirst(IEnumerable<DeckItem> deck) =>
        DelaysIn(deck.TakeWhile(static card => card.Type == DeckItem.ItemType.Delay));

    static (DeckItem Card, int Amount) ParseToken(string token)
    {
        if (TryNumber(token, out int seconds))
            return (DeckItem.Delay(seconds), 1);
        var (creature, level) = SplitLevel(token);
        int underscore = creature.IndexOf('_');
        if (underscore < 0)
            throw new FormatException("Could not find '_' character: " + creature);
        // "3z_naked": the name begins one letter before its "_"
        int nameStart = Math.Max(0, underscore - 1);
        int amount = nameStart == 0 ? 1 : Number(creature[..nameStart], token);
        var type = CreatureTemplate.ParseUnit(creature[nameStart..]);
        return type == CreatureType.None
            ? throw new FormatException("Invalid token element: " + token)
            : (DeckItem.Creature(type, level), amount);
    }

    static (string Creature, int Level) SplitLevel(string token)
    {
        if (!token.Contains(LevelIndicator))
            return (token, 0);
        string[] parts = token.Split(LevelIndicator, StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 2
            ? (parts[0], Number(parts[1], token))
            : throw new FormatException("Failed to parse creature level: " + token);
    }

    static int Number(string text, string token) =>
        TryNumber(text, out int number) ? number : throw new FormatException($"{text} is no number in {token}");

    static bool TryNumber(string text, out int number) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
}
