namespace Skelmoor;

/// <summary>The parts of a bundle that can each fly from a place of their own. Parts of the bus count as items.</summary>
public enum RewardType
{
    Coins, Prem, Tickets, Experience, Stamina, ShopBox1, LegBox, Items, Buffs, Paints, SafeCoins,
    SeasonalEventCurrency, SeasonalEventBox, Default,
}
