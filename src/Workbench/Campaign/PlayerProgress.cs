using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>A player's progress at one point of the campaign.</summary>
/// <param name="Deck">mean level of the cards in the deck</param>
sealed record PlayerProgress(int Rank, int Stars, int Bus, double Deck, int Coins, int Items, int Prem)
{
    public const string Titles = "rank  stars  bus  deck   coins  items  batteries";

    /// <summary>How many levels the player may be above or below a target.</summary>
    const double Tolerance = 1;

    /// <summary>Targets for the end of each set. Battles are balanced for players near these levels.</summary>
    static readonly (int Rank, int Bus, double Deck)[] expected =
        [(5, 4, 3.5), (7, 7, 5.5), (8, 8, 7), (10, 10, 9), (11, 11, 10.5), (12, 12, 12), (14, 13, 13), (15, 13, 13)];

    public static PlayerProgress Now(IEnumerable<CreatureType> deck) => new(
        RankStorage.Instance.PlayerLevel,
        StarsManager.Instance.Stars ?? 0,
        BusManager.Instance.Level,
        deck.Average(UnitsManager.GetPersonOrItemLevel),
        MoneyManager.Instance.Coins,
        ItemStorage.Instance.AvailableItemsCount,
        MoneyManager.Instance.Prem);

    /// <summary>Returns the target for the end of this set; null if the player is close enough to it.</summary>
    public string? FindMissedTarget(int set)
    {
        var (rank, bus, deck) = expected[set - 1];
        double[] distances = [Rank - rank, Bus - bus, Deck - deck];
        if (distances.All(it => Math.Abs(it) <= Tolerance))
            return null;

        return string.Create(CultureInfo.InvariantCulture, $"rank {rank}, bus {bus}, deck {deck:0.0} were expected");
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Rank,4} {Stars,6} {Bus,4} {Deck,5:0.0} {Coins,7} {Items,6} {Prem,10}");
}
