namespace Skelmoor.Workbench;

/// <summary>Upgrades the bus, and puts on any new parts and paint.</summary>
sealed class Garage : Goal
{
    static BusManager Bus => BusManager.Instance;

    public override int Order => 20;

    public override bool Begin() =>
        (Bus.UpgradeAvailable || Bus.IsRedMarkActive) && Player.Press(MapController.Instance.Buttons.BusUpgradeButton);

    public override bool HandleScreen(CommonMenu screen) => screen switch
    {
        BusUpgradeMenu garage => Bus.UpgradeAvailable ? Player.PressPrice(garage.Object) : OpenNewSlot(garage),
        PutItemMenu => MenuManager.Instance.GetMenuBelow(screen) is BusUpgradeMenu && EquipLast(screen.Object),
        _ => false,
    };

    bool OpenNewSlot(BusUpgradeMenu garage)
    {
        var slot = garage.SlotButtons.FirstOrDefault(it => it.HasNewMark);
        return Player.Press(slot?.Object.GetInChildren<Button>().FirstOrDefault());
    }

    bool EquipLast(SceneObject list)
    {
        var lastItem = list.GetInChildren<PutItemPanel>().LastOrDefault();
        return Player.Press(lastItem?.Object.Get<Button>());
    }
}
