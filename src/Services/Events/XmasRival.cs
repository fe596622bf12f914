namespace Skelmoor.Services;

/// <summary>
/// The rival in a wave of the Xmas event. With each wave, he has more units to choose from, at higher levels. His deck grows slowly,
/// because the rival is a matter of luck, while the zombies are the same for everybody.
/// </summary>
public static class XmasRival
{
    public const int LastWave = 1000;

    const int WaterAtFirst = 20, WaterPerWave = 2, WavesPerLevel = 2;

    public static int LeagueOf(int wave) => Math.Min(wave + 1, LeagueRoom.TopLeague);

    public static GridDeck MakeDeck(Roster roster, int wave, Random dice) =>
        new DeckMaker(roster, LeagueOf(wave), dice).Make(WaterAtFirst + WaterPerWave * wave, level: wave / WavesPerLevel + 1);
}
