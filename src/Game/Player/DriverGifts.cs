/*
 * Converts configuration rows to gifts and hands the finished list to GrantedRewardsService; the
 * reader keeps nothing itself, and each load replaces the previous list.
 */
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Reads the driver's occasional gifts for the local service that grants them.</summary>
public sealed class DriverGifts() : CommonReader("driverGift_")
{
    public static DriverGifts Instance { get; } = new();

    public override bool LoadItems(ConfigValues dict)
    {
        // Rows are counted from 1, and the list keeps the order in which they are read.
        GrantedRewardsService.Gifts =
        [
            .. GetValuesByIncrement(dict, startValue: 1).Select(it =>
                new GrantedRewardsService.Gift(it.Row.GetString("reward", kind: TextKinds.Reward),
                    it.Row.GetString("reason", kind: TextKinds.TextKey))),
        ];

        return true;
    }

    public override void ClearLoadedItems() => GrantedRewardsService.Gifts = [];
}
