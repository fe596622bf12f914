using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>The cards that the campaign's player wants for each slot of the deck.</summary>
static class DeckWishes
{
    /// <summary>
    /// One line per slot, the best card last. Expensive units replace the medkit, so that the cheap ones stay in the deck.
    /// </summary>
    static readonly CreatureType[][] seats =
    [
        [h_naked],
        [h_builder, h_jailer],
        [item_medkit, h_chopper, h_berserker],
        [h_farmer, h_charlotte],
        [h_cop, h_judi, h_sniper],
        [item_barrel],
    ];

    public static IEnumerable<CreatureType> All => seats.SelectMany(static it => it);
    public static IEnumerable<CreatureType> FirstForEachSeat => seats.Select(static it => it[0]);

    /// <summary>The best owned unit for each slot, which gets the levels.</summary>
    public static IEnumerable<CreatureType> Favourites => OwnedBySeat.Select(static seat => seat[^1]);

    /// <summary>The best deck of owned cards. A better unit is only used if it is at most one level behind.</summary>
    public static IEnumerable<CreatureType> Deck =>
        OwnedBySeat.Select(static seat => seat.Last(it => LevelOf(it) + 1 >= seat.Max(LevelOf)));

    static IEnumerable<CreatureType[]> OwnedBySeat =>
        seats.Select(static seat => seat.Where(UnitsManager.Instance.IsUnitOwned).ToArray()).Where(static seat => seat.Length > 0);

    static int LevelOf(CreatureType card) => UnitsManager.GetPersonOrItemLevel(card);
}
