namespace Skelmoor.Services;

/// <summary>
/// The rival in a wave of the Xmas event. With each wave, he has more units to choose from, at higher levels. His deck grows slowly,
/// because the rival is a matter of luck, while the zombies are the same for everybody.
/// </summary>
public static class XmasRival
{
    public const int LastWave = 1000;

    const int BaseWater = 20, WaterPerWave = 2, WavesPerLevel = 2;

    public static int GetLeague(int wave) => Math.Min(wave + 1, LeagueRoom.TopLeague);

    public static GridDeck CreateDeck(Roster roster, int wave, Random dice) =>
        new DeckGenerator(roster, GetLeague(wave), dice).Create(BaseWater + WaterPerWave * wave, level: wave / WavesPerLevel + 1);
}
