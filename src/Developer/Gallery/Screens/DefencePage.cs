/*
 * Opens the arena's deck editor over a map whose player has won no missions. PreparePlayer runs
 * before the map is created and hands out units. Open then turns the placed units into a server
 * deck and shows it, with the warning about the unsaved deck on top if the page asks for it.
 */
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The editor for the arena's defence.</summary>
/// <param name="placedUnits">the units that have already been placed</param>
/// <param name="isUnsaved">the player switches to another deck without saving this one</param>
sealed class DefencePage(CreatureType[] placedUnits, bool isUnsaved = false) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("defence", () => new DefencePage(smallTeam)),
        new("defence:full", () => new DefencePage([.. smallTeam, h_builder, h_jailer, h_judi, h_medic])),
        new("defence:unsaved", () => new DefencePage(smallTeam, isUnsaved: true)),
    ];

    static readonly CreatureType[] smallTeam = [h_naked, h_farmer, h_cop];
    /// <summary>
    /// Paired by index with the placed units. Zip stops at the shorter list: three units take cells
    /// 3, 9 and 14, seven take all of these, and an eighth would be left out silently.
    /// </summary>
    static readonly int[] cells = [3, 9, 14, 0, 6, 8, 11];

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Take(10))
            UnitsManager.Instance.SetUnitOwned(person.UnitId);

        UnitsManager.Instance.SetUnitOwned(h_heavyGuard);
    }

    protected override void Open()
    {
        ServerUnit[] deck = [.. placedUnits.Zip(cells, (person, cell) => new ServerUnit(person, cell, SkinId: 0))];
        Menus.BackBars.AddSheet().AddIcon("league/hall", TextAnchor.MiddleCenter, 0, 0, scale: 2.7f);
        EditDeckView.Add(Menus.BackBars).Show([deck], activeDeckIndex: 0, currentLeague: 3);

        if (isUnsaved)
            Menus.Present<UnsavedDeckMenu>(menu => menu.Init(deckNumber: 1, onConfirmed: () => { }));
    }
}
