namespace Skelmoor;

/// <summary>The subject of an entry in the quest column, or of its window.</summary>
public enum QuestType
{
    CrashSupport = 1, CoinsVideo, StaminaVideo = 4, RateGame = 6, DownloadBV = 8, Roulette = 10, DailyQuest = 12,
    ShopSale = 14, Reward, ValuePack, GenericMessage = 18,
}
