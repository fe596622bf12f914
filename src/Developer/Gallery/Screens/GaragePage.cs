/*
 * Opens the garage with a bus of the given level. PreparePlayer sets the level and hands out parts
 * and items before the map is created. Open then presents the menu and attaches a debug controller
 * for the first bus in it.
 */
namespace Skelmoor.Debugging;

/// <summary>The garage with a bus of this level.</summary>
sealed class GaragePage(int level) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("garage", () => new GaragePage(7)),
        new("garage:new", () => new GaragePage(BusManager.StartLevel)),
        new("garage:last", () => new GaragePage(int.MaxValue)),
    ];

    protected override void PreparePlayer()
    {
        // The new garage ends here, with no parts, items or paint given.
        if (level == BusManager.StartLevel)
            return;

        // The cap lets "garage:last" pass int.MaxValue and still get the last level, whatever
        // MaxLevel is.
        BusManager.Instance.Level = Math.Min(level, BusManager.MaxLevel);

        var parts = CarPartsManager.Instance;
        (CarPartId Part, int Position)[] fittedParts = [(CarPartId.Window1, 9), (CarPartId.Window3, 8), (CarPartId.Step1, 10)];
        // AddOwnedPart is evaluated first, as an argument, so each part is owned before its result
        // is fitted.
        foreach (var (part, position) in fittedParts)
            parts.EquipPart(CarId.Bus1, parts.AddOwnedPart(part), new CarPartPositionId(position));

        parts.AddOwnedParts([CarPartId.Window2, CarPartId.Window2, CarPartId.BusWheels3]);
        Give("RandomItems 32 CommonItem;paint red");
    }

    protected override void Open()
    {
        var garage = Menus.Present<BusUpgradeMenu>()!;
        var bus = garage.Object.GetInChildren<BusPresenter>(includeInactive: true).First();
        garage.Object.Add(new BusDebugController(bus));
    }
}
