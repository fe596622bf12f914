namespace Skelmoor.Debugging;

/// <summary>The editor of the arena's defence, with three people seated.</summary>
/// <param name="isLeft">the player turns to another plan, and hasn't saved this one</param>
sealed class DefencePage(bool isLeft) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("defence", () => new DefencePage(isLeft: false)),
        new("defence:unsaved", () => new DefencePage(isLeft: true)),
    ];

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Take(10))
            UnitsManager.Instance.SetUnitOwned(person.UnitId);
    }

    protected override void Open()
    {
        ServerUnit[] deck =
            [.. UnitsManager.Instance.UnitsAvailableForPVP.Zip([3, 9, 14], static (it, cell) => new ServerUnit(it.UnitId, cell, 0))];
        Menus.BackBars.AddSheet().AddIcon("league/hall", TextAnchor.MiddleCenter, 0, 0, 2.7f);
        EditDeckView.Add(Menus.BackBars).Show([deck], activeDeckIndex: 0, currentLeague: 3);
        if (isLeft)
            Menus.Present<UnsavedPlanMenu>(static menu => menu.Init(1, static () => { }));
    }
}
