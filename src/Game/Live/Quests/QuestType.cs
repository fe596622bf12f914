namespace Skelmoor;

/// <summary>What an entry of the quest column, or its window, is about.</summary>
public enum QuestType { CrashSupport, CoinsVideo, StaminaVideo, RateGame,
    DownloadBV, Roulette, DailyQuest, ShopSale, Reward, ValuePack, GenericMessage }
