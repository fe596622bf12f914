namespace Skelmoor;

/// <summary>The parts of a reward that can fly from different positions. Parts of the bus count as items.</summary>
public enum RewardType
{
    Coins, Prem, Tickets, Experience, Stamina, ShopBox1, LegBox, Items, Buffs, Paints, SafeCoins,
    SeasonalEventCurrency, SeasonalEventBox, Default,
}
