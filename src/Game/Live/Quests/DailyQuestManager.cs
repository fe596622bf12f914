using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// One quest a day, picked at random from the unlocked ones until each has had its turn. An unfinished quest is replaced when its day ends,
/// or at once if it has become impossible; a finished one waits to be claimed.
/// </summary>
public sealed class DailyQuestManager : CommonReader, ISaveable
{
    public enum DailyQuestType { None, Kill, TakeStars, WinMissions, SpendFuel }

    /// <param name="Description">the key of a text with a placeholder for the target</param>
    public sealed record DailyQuestData(DailyQuestType Type, int Target, string Param, Lazy<QuestReward> Reward, string Description);

    const int InvalidQuestId = 0;
    const string FeaturePrefix = "Feature.quest_", SavePrefix = "DailyQuest.";

    /// <summary>
    /// How many stars must be left for each one that a new quest asks for. The last ones are the hardest: when fewer than twenty are left,
    /// a player wins one in seven battles.
    /// </summary>
    const int StarsLeftPerStar = 5;

    readonly Dictionary<int, DailyQuestData> dailyQuestsConfig = [];

    /// <summary>The quests that were finished or missed in this round.</summary>
    readonly List<int> doneQuests = [];

    TimeSpan duration;

    /// <summary>When an unfinished quest is replaced; DateTime.MaxValue until a profile has been loaded.</summary>
    DateTime expireCurrentQuestDateTime = DateTime.MaxValue;

    /// <summary>How much of the current quest's target has been reached.</summary>
    int doneTarget;

    public static DailyQuestManager Instance { get; } = new();

    public int CurrentQuestId { get; private set; }
    public DailyQuestData? CurrentQuestConfig => dailyQuestsConfig.GetValueOrDefault(CurrentQuestId);
    public bool HasQuest => CurrentQuestConfig != null;
    public bool IsComplete => doneTarget >= CurrentQuestConfig?.Target;

    /// <summary>Whether the quest has appeared, made first progress or been finished since the player last looked.</summary>
    public bool IsUpdated { get; private set; }

    public QuestReward Reward => CurrentQuestConfig?.Reward.Value ?? new QuestReward();
    public float Progress => CurrentQuestConfig is { } quest ? Math.Min(1, (float)doneTarget / quest.Target) : 0;
    public string ProgressText => CurrentQuestConfig is { } quest ? $"{doneTarget}/{quest.Target}" : "";

    /// <summary>The time until an unfinished quest is replaced and its progress lost.</summary>
    public TimeSpan TimeLeft => CorrectEnd(ConfigAndDateLoader.BestKnownDate) - ConfigAndDateLoader.BestKnownDate;

    public string Description
    {
        get
        {
            if (CurrentQuestConfig is not { } quest)
                return "";

            string greeting = doneTarget > 0 ? "agitation" : "begin";
            if (IsComplete)
                greeting = "complete";

            return Texts.Get("gui.menu.dailyquest." + greeting) + "\n\n" + Texts.Format(quest.Description, quest.Target);
        }
    }

    DailyQuestManager() : base("quest_") { }

    /// <summary>Starts tracking progress, and replacing expired quests.</summary>
    public void Init()
    {
        ConfigAndDateLoader.Instance.NTPDateChanged += RenewIfExpired;

        Events.Instance.UnitKilled += unit =>
        {
            if (unit.Type == UnitType.Zombie || UnitsManager.IsBandit(unit.CreatureType))
                Count(DailyQuestType.Kill, 1);
        };

        StaminaManager.Instance.StaminaChanged += (before, now) => Count(DailyQuestType.SpendFuel, before - now);

        MissionsStorage.Instance.MissionWon += (_, _, oldRecord, newRecord) =>
        {
            Count(DailyQuestType.WinMissions, 1);
            Count(DailyQuestType.TakeStars, newRecord - oldRecord);
        };
    }

    public override bool LoadItems(ConfigValues dict)
    {
        const int secondsPerDay = 86_400;
        int seconds = dict.WithPrefix("param_").GetInt("DailyBonusDuration", secondsPerDay, min: 1, max: 7 * secondsPerDay);
        duration = TimeSpan.FromSeconds(seconds);

        foreach (var (id, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            var type = row.GetParsed("type", EnumUtils.Parse<DailyQuestType>, kind: "quest type");
            // The type can't be read, which has already been reported.
            if (type == DailyQuestType.None)
                break;

            dailyQuestsConfig[id] = new DailyQuestData(
                type, row.GetInt("target", 1, min: 1, max: GetMaxTarget(type)), row.Optional.GetString("param", ""),
                new(() => row.GetReward("reward")), row.GetString("description", kind: TextKinds.TextKey));
        }

        return true;
    }

    /// <summary>Returns the highest target that can be reached in a day.</summary>
    static int GetMaxTarget(DailyQuestType type) => type switch
    {
        DailyQuestType.Kill => 1000,
        DailyQuestType.SpendFuel => 500,
        _ => 30,
    };

    public override void PostLoadItems()
    {
        // Rewards refer to items and boxes, which have all been loaded by now.
        foreach (var quest in dailyQuestsConfig.Values)
            _ = quest.Reward.Value;
    }

    public override void ClearLoadedItems() => dailyQuestsConfig.Clear();

    internal void Count(DailyQuestType type, int amount)
    {
        if (amount <= 0 || CurrentQuestConfig?.Type != type || IsComplete)
            return;

        IsUpdated |= doneTarget == 0;
        doneTarget += amount;
        IsUpdated |= IsComplete;
    }

    /// <summary>
    /// Picks a new quest if an unfinished one has expired, become impossible or been removed from the game. Quests always expire at the
    /// same hour, however long the player was away.
    /// </summary>
    public void RenewIfExpired(DateTime now)
    {
        if (expireCurrentQuestDateTime == DateTime.MaxValue || dailyQuestsConfig.Count == 0)
            return;

        bool isDue = CorrectEnd(now) < now || IsImpossible || IsUnknown;
        if (!isDue || IsComplete || IsLocked("ALL"))
            return;

        if (HasQuest)
            doneQuests.Add(CurrentQuestId);

        CurrentQuestId = InvalidQuestId;
        if (!TrySelectNewQuest())
            return;

        var lastEnd = expireCurrentQuestDateTime - duration * CountPeriodsAfter(now);
        expireCurrentQuestDateTime = lastEnd + duration;
    }

    /// <summary>Returns when the current quest expires. If that was saved while the clock was ahead, moves it back by whole days.</summary>
    DateTime CorrectEnd(DateTime now)
    {
        var storedEnd = expireCurrentQuestDateTime;
        var latestEnd = StoredDate.CorrectDistantEnd(ref storedEnd, duration, now);
        var end = expireCurrentQuestDateTime - duration * CountPeriodsAfter(latestEnd);

        // CorrectDistantEnd has changed storedEnd only if the correction should be kept.
        if (storedEnd != expireCurrentQuestDateTime)
            expireCurrentQuestDateTime = end;

        // If the saved end is just one day later, it is plausible again by then, and the quest goes on until the saved end.
        bool isOneDayLater = expireCurrentQuestDateTime - end == duration;
        return isOneDayLater ? expireCurrentQuestDateTime : end;
    }

    /// <summary>How many days to subtract from the end so that it is at this date, or less than a day before it.</summary>
    long CountPeriodsAfter(DateTime date) => (long)Math.Ceiling((expireCurrentQuestDateTime - date) / duration);

    // Each star can be won only once. Everything else is repeatable.
    bool IsImpossible => CurrentQuestConfig is { Type: DailyQuestType.TakeStars } quest
        && quest.Target - doneTarget > MissionsStorage.Instance.StarsLeft;

    /// <summary>Whether the quest was saved by a version whose configuration had more quests.</summary>
    bool IsUnknown => CurrentQuestId != InvalidQuestId && !HasQuest;

    /// <summary>Whether a new quest can be finished in a day.</summary>
    static bool IsWithinReach(DailyQuestData quest) =>
        quest.Type != DailyQuestType.TakeStars || quest.Target * StarsLeftPerStar <= MissionsStorage.Instance.StarsLeft;

    static bool IsLocked(object quest) => FeaturesLocker.Instance.IsLocked(FeaturePrefix + quest, defaultResult: true);

    bool TrySelectNewQuest()
    {
        var candidateIds = dailyQuestsConfig.Where(it => !IsLocked(it.Key) && IsWithinReach(it.Value))
            .Select(it => it.Key).ToList();
        if (candidateIds.TrueForAll(doneQuests.Contains))
            doneQuests.Clear();

        candidateIds.RemoveAll(doneQuests.Contains);
        if (candidateIds.Count == 0)
            return false;

        int index = DropManager.Instance.RandomInt(0, candidateIds.Count, DropManager.RandomSeed.Common);
        CurrentQuestId = candidateIds[index];
        doneTarget = 0;
        IsUpdated = true;

        return true;
    }

    public void SetViewed() => IsUpdated = false;

    /// <summary>Gives the reward of a finished quest. The next quest starts when the day ends.</summary>
    /// <returns>what was given; null if the quest isn't finished</returns>
    public QuestReward? ClaimReward(bool animate = true)
    {
        if (!IsComplete)
            return null;

        var reward = Reward.Clone();

        // Nothing is saved between these lines, so the reward can be given last.
        doneQuests.Add(CurrentQuestId);
        CurrentQuestId = InvalidQuestId;
        reward.Give(animate, markAsGiven: true, DropManager.RandomSeed.Common);

        return reward;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(SavePrefix + "currentQuest", CurrentQuestId.ToString(CultureInfo.InvariantCulture));
        saverServer.SaveItem(SavePrefix + "expireQuest", expireCurrentQuestDateTime);
        saverServer.SaveItem(SavePrefix + "doneQuests", new JsonArray([.. doneQuests.Select(id => (JsonNode)id)]));
        saverServer.SaveItem(SavePrefix + "doneTarget", doneTarget);
        // Unused here, but part of the saved quest.
        saverServer.SaveItem(SavePrefix + "param", CurrentQuestConfig?.Param ?? "");
        saverServer.SaveItem(SavePrefix + "isUpdated", IsUpdated);
    }

    public void CleanupBeforeOnLoad()
    {
        doneQuests.Clear();
        CurrentQuestId = InvalidQuestId;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // If the configuration no longer has this quest, there is no current quest.
        string? savedId = loaderServer.LoadItem(SavePrefix + "currentQuest", "");
        CurrentQuestId = int.TryParse(savedId, CultureInfo.InvariantCulture, out int id) ? id : InvalidQuestId;

        // By default the last midnight, so that a new player gets his first quest at once.
        expireCurrentQuestDateTime = loaderServer.LoadItem(SavePrefix + "expireQuest", ConfigAndDateLoader.BestKnownDate.Date);
        doneQuests.AddRange((loaderServer.LoadItem(SavePrefix + "doneQuests", (JsonArray?)null) ?? []).Select(it => (int)it!));
        doneTarget = loaderServer.LoadItem(SavePrefix + "doneTarget", 0);
        IsUpdated = loaderServer.LoadItem(SavePrefix + "isUpdated", false) || IsComplete;
    }
}
