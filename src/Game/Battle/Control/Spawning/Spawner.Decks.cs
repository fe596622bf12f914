namespace Skelmoor;

/// <summary>The text format of waves: "5 3z_naked^2 z_cop" waits five seconds, then spawns three z_naked of level 2 and a z_cop.</summary>
public abstract partial class Spawner
{
    /// <summary>Reads a wave, which may be empty. Throws a <see cref="FormatException"/> that names the invalid part.</summary>
    public static List<DeckItem> ParseDeckFromString(string text)
    {
        var deck = new List<DeckItem>();
        foreach (string token in text.Split([' ', '\r'], StringSplitOptions.RemoveEmptyEntries))
        {
            var card = DeckItem.FromString(token, out int amount) ?? throw new FormatException("Invalid token element: " + token);
            AddNItemsToList(deck, card, amount);
        }

        return deck;
    }

    public static void AddNItemsToList<T>(List<T> list, T item, int amount) => list.AddRange(Enumerable.Repeat(item, Math.Max(0, amount)));

    /// <summary>Whether the wave has no pause. If repeated, it would spawn creatures endlessly in one step.</summary>
    public static bool HasNoPause(IReadOnlyList<DeckItem> wave) => wave.Count > 0 && GetSeconds(wave) <= 0;

    static int GetSeconds(IEnumerable<DeckItem> cards) => cards.Sum(card => card.DelaySec);
}
