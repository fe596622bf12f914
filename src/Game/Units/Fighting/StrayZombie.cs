namespace Skelmoor;

/// <summary>A zombie that may appear on the road of any mission, written as "z_freehugs 20 40 50".</summary>
/// <param name="Chance">in percent</param>
/// <param name="X">in percent of the way from the bus to the barricade</param>
/// <param name="Z">in percent of the road's depth</param>
public readonly record struct StrayZombie(CreatureType Type, int Chance, int X, int Z)
{
    public static StrayZombie[] ParseAll(string text) => [.. text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(Parse)];

    static StrayZombie Parse(string entry)
    {
        string[] tokens = entry.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (tokens.Length != 4)
            throw new FormatException("Invalid random zombies config value (need 4 tokens): " + entry);
        if (!CreatureTemplate.TryParseUnit(tokens[0], out var type, warnIfFailed: true))
            throw new FormatException("Failed to parse random zombie from config: " + tokens[0]);

        return new StrayZombie(type, Percent(1), Percent(2), Percent(3));

        int Percent(int token) => ContentNumber.ParseInt(tokens[token]);
    }
}
