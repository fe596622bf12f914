using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>The cards that the campaign's player wants for each slot of the deck.</summary>
static class DeckPreferences
{
    /// <summary>
    /// One line per slot, the best card last. Expensive units replace the medkit, so that the cheap ones stay in the deck.
    /// </summary>
    static readonly CreatureType[][] slots =
    [
        [h_naked],
        [h_builder, h_jailer],
        [item_medkit, h_chopper, h_berserker],
        [h_farmer, h_charlotte],
        [h_cop, h_judi, h_sniper],
        [item_barrel],
    ];

    public static IEnumerable<CreatureType> All => slots.SelectMany(it => it);

    /// <summary>Whom a newcomer hires before he buys levels. Items have to wait.</summary>
    public static IEnumerable<CreatureType> FirstPeople => slots.Select(it => it[0]).Where(UnitsManager.IsCollectableHumanPerson);

    /// <summary>The best owned unit for each slot, which gets the levels.</summary>
    public static IEnumerable<CreatureType> Favourites => OwnedBySlot.Select(slot => slot[^1]);

    /// <summary>
    /// The best deck of owned cards, or all of them if the player can't choose yet. A better unit is only used if it is at most one level
    /// behind.
    /// </summary>
    public static IEnumerable<CreatureType> Deck => UnitsManager.CanChooseDeck(UnitsManager.Instance.AvailableUnits.Count())
        ? OwnedBySlot.Select(slot => slot.Last(it => GetLevel(it) + 1 >= slot.Max(GetLevel)))
        : UnitsManager.Instance.UnitsSelectedForBattle;

    static IEnumerable<CreatureType[]> OwnedBySlot =>
        slots.Select(slot => slot.Where(UnitsManager.Instance.IsUnitOwned).ToArray()).Where(slot => slot.Length > 0);

    static int GetLevel(CreatureType card) => UnitsManager.GetPersonOrItemLevel(card);
}
