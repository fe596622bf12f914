namespace Skelmoor.Services;

/// <summary>The rival in a wave of the Xmas event: with each wave it has more units to choose from, on higher levels.</summary>
public static class XmasRival
{
    public const int LastWave = 1000;

    const int WaterAtFirst = 25, WaterPerWave = 7;

    public static int LeagueOf(int wave) => Math.Min(wave + 1, LeagueRoom.TopLeague);

    public static GridDeck MakeDeck(Roster roster, int wave, Random dice) =>
        new DeckMaker(roster, LeagueOf(wave), dice).Make(WaterAtFirst + WaterPerWave * wave, level: wave + 1);
}
