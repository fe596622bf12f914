namespace Skelmoor;

/// <summary>Creates simple rewards.</summary>
public static class QuestRewardFactory
{
    public static QuestReward FromCurrency(InGameCurrencies currencyType, int amount) => new() { Currencies = { [currencyType] = amount } };

    /// <summary>Returns a reward that is a single box.</summary>
    public static QuestReward OneShopBox(Shop.Box boxType) => new() { Packs = { [boxType] = 1 } };
}
