namespace Skelmoor;

/// <summary>The subject of an entry in the quest column, or of its window.</summary>
public enum QuestType
{
    CrashSupport, CoinsVideo, StaminaVideo, RateGame,
    DownloadBV, Roulette, DailyQuest, ShopSale, Reward, ValuePack, GenericMessage
}
