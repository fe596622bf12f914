namespace Skelmoor.Workbench;

/// <summary>Gives the bus its levels, and puts on whatever is new.</summary>
sealed class Garage : Goal
{
    static BusManager Bus => BusManager.Instance;

    public override int Order => 20;

    public override bool Begin() =>
        (Bus.UpgradeAvailable || Bus.IsRedMarkActive) && Player.Press(MapController.Instance.Buttons.BusUpgradeButton);

    public override bool GoOn(CommonMenu screen) => screen switch
    {
        BusUpgradeMenu garage => Bus.UpgradeAvailable
            ? Player.PressPrice(garage.Object)
            : Player.Press(garage.SlotButtons.FirstOrDefault(static it => it.HasNewMark)?.Object.GetInChildren<Button>().FirstOrDefault()),
        PutItemMenu => MenuManager.Instance.GetMenuBelow(screen) is BusUpgradeMenu
            && Player.Press(screen.Object.GetInChildren<PutItemPanel>().LastOrDefault()?.Object.Get<Button>()),
        _ => false,
    };
}
