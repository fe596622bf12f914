namespace Skelmoor;

public partial class BattleLoot
{
    /// <summary>What can be picked up on the road.</summary>
    public enum InBattleItemType { Fuel, Coins, Water, Rage, XmasBox }
}
