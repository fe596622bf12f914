/*
 * Holds one set of quest objects and carries their state through a save and a load. A load needs
 * CleanupBeforeOnLoad first, which unhooks the old video quests and builds a fresh set, and then
 * OnLoad, which fills that set from the loaders. Code that asks Instance for a quest each time
 * therefore gets the current object.
 */
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Owns the special quests. They are recreated on every load, so other code must not keep references to them.</summary>
public sealed class SpecialQuestManager : ISaveable
{
    /// <summary>Quests that only save whether they are new and whether they have appeared, by their names in the save.</summary>
    readonly OrderedDictionary<string, SpecialQuest> simpleQuests = [];

    public static SpecialQuestManager Instance { get; } = new();

    public CoinsVideoQuest CoinsVideo { get; private set; } = null!;
    public StaminaVideoQuest StaminaVideo { get; private set; } = null!;
    public SkipTimeBoxCoinsVideoQuest SkipTimeBoxCoinsVideo { get; private set; } = null!;
    public VictoryVideoQuest VictoryVideo { get; private set; } = null!;
    public CrossPromoQuest CrossPromoQuestBV { get; private set; } = null!;
    public CrashQuest CrashQuest { get; private set; } = null!;
    public SpecialQuest TimeBoxesQuest => simpleQuests["TimeBoxes"];
    public SpecialQuest RouletteQuest => simpleQuests["Roulette"];
    public SpecialQuest RateGameQuest => simpleQuests["RateGame"];
    public SpecialQuest WeeklyEventQuest => simpleQuests["WeeklyEvent"];
    public SpecialQuest DailyQuest => simpleQuests["DailyQuest"];

    /// <summary>The only quest that isn't recreated on a load.</summary>
    public RestartMissionStaminaVideoQuest RestartMissionStamina { get; } = new();

    /// <summary>
    /// Built anew on each read, so it holds the current quests after they are recreated. A video
    /// quest left out here is neither saved, loaded nor disposed by this class, as with
    /// RestartMissionStamina.
    /// </summary>
    VideoQuest[] VideoQuests => [CoinsVideo, StaminaVideo, SkipTimeBoxCoinsVideo, VictoryVideo];

    SpecialQuestManager() => CreateQuests();

    /// <summary>Starts the daily quest. The others need no start.</summary>
    public static void Init() => DailyQuestManager.Instance.Init();

    void CreateQuests()
    {
        CoinsVideo = new CoinsVideoQuest("Quest.Video.");
        SkipTimeBoxCoinsVideo = new SkipTimeBoxCoinsVideoQuest();
        StaminaVideo = new StaminaVideoQuest("Quest.staminaLow_Video.");
        VictoryVideo = new VictoryVideoQuest("Quest.victoryVideo.");
        CrossPromoQuestBV = new CrossPromoQuest();
        CrashQuest = new CrashQuest();

        // The indexer replaces the quest under an existing name, so this can run again on a load,
        // where Add would throw.
        foreach (string name in (string[])["TimeBoxes", "Roulette", "RateGame", "WeeklyEvent", "DailyQuest"])
            simpleQuests[name] = new SpecialQuest();
    }

    public VideoQuest GetVideoQuest(QuestType type) => type switch
    {
        QuestType.CoinsVideo => CoinsVideo,
        QuestType.StaminaVideo => StaminaVideo,
        _ => throw new InvalidOperationException(type.ToString()),
    };

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var quest in VideoQuests)
            quest.OnSave(saverLocal, saverServer);

        CrossPromoQuestBV.OnSave(saverLocal, saverServer);
        CrashQuest.OnSave(saverLocal, saverServer);

        // The name becomes part of the saved key, as in Quest.RateGame.IsNew, so renaming an entry
        // would lose its saved state.
        foreach (var (name, quest) in simpleQuests)
            quest.OnSave($"Quest.{name}.", saverLocal, saverServer);
    }

    public void CleanupBeforeOnLoad()
    {
        // The old quests subscribed to events of longer-lived objects in their constructors.
        // Without this they would stay in memory and go on reacting to those events beside their
        // successors.
        foreach (var quest in VideoQuests)
            quest.Dispose();

        CreateQuests();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var quest in VideoQuests)
            quest.OnLoad(loaderLocal, loaderServer);

        CrossPromoQuestBV.OnLoad(loaderLocal, loaderServer);

        // After a crash the quest is activated afresh, and its saved state isn't read.
        if (CrashHandler.Instance.HasCrashedInLastSession())
            CrashQuest.ActivateNew();
        else
            CrashQuest.OnLoad(loaderLocal, loaderServer);

        foreach (var (name, quest) in simpleQuests)
            quest.OnLoad($"Quest.{name}.", loaderLocal, loaderServer);
    }
}
