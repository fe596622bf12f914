using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Reads the driver's occasional gifts for the local service that grants them.</summary>
public sealed class DriverGifts() : CommonReader("driverGift_")
{
    public static DriverGifts Instance { get; } = new();

    public override bool LoadItems(ConfigValues dict)
    {
        GrantedRewardsService.Gifts =
        [
            .. GetValuesByIncrement(dict, 1).Select(static it =>
                new GrantedRewardsService.Gift(it.Row.Text("reward", kind: TextKinds.Reward),
                    it.Row.Text("reason", kind: TextKinds.Words))),
        ];
        return true;
    }

    public override void ClearLoadedItems() => GrantedRewardsService.Gifts = [];
}
