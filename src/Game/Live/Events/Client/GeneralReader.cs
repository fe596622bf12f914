using System.Globalization;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>What holds for every event, and the few numbers of each that the map needs. A battle mode reads the rest of its own.</summary>
public sealed class GeneralReader() : CommonReader("weeklyEvent_")
{
    readonly Dictionary<EventTypes, int> lootBoxScores = [];
    ConfigValues? instance;

    public QuestReward StartCost { get; private set; } = new();
    public QuestReward WelcomeReward { get; private set; } = new();

    /// <summary>So long before the close of play no attempt begins any more.</summary>
    public TimeSpan DenyStartByMenu { get; private set; }

    /// <summary>So long before it a battle is ended.</summary>
    public TimeSpan ForceBattleExit { get; private set; }

    /// <summary>So long before that end the player is warned.</summary>
    public TimeSpan[] BattleWarnings { get; private set; } = [];

    public bool UseServerStateCache { get; private set; }
    public int PumpkinDailyCap { get; private set; }
    public int MaxGiftsPerDay { get; private set; }

    public override bool LoadItems(ConfigValues dict)
    {
        ConfigValues Of(EventTypes type) => dict.Family($"{ItemPrefix}{char.ToLowerInvariant($"{type}"[0])}{$"{type}"[1..]}_").Optional;

        foreach (var type in Enum.GetValues<EventTypes>().Where(static it => it != EventTypes.None))
            lootBoxScores[type] = Of(type).Whole("personalScoreForLootBox", 1000);
        PumpkinDailyCap = Of(EventTypes.Halloween).Whole("pumpkinDailyCap", 0);
        MaxGiftsPerDay = Of(EventTypes.Xmas).Whole("maxGiftsPerDay", 99);
        instance = GetValues(dict, ItemPrefix + "instance", warn: true);
        if (instance == null)
            return true;
        DenyStartByMenu = instance.Span(nameof(DenyStartByMenu));
        ForceBattleExit = instance.Span(nameof(ForceBattleExit));
        BattleWarnings = instance.Parsed(nameof(BattleWarnings), ParseSeconds, "", "seconds");
        UseServerStateCache = instance.Switch(nameof(UseServerStateCache));
        return true;
    }

    static TimeSpan[] ParseSeconds(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static it => TimeSpan.FromSeconds(int.Parse(it, CultureInfo.InvariantCulture)))];

    public override void PostLoadItems()
    {
        if (instance != null)
            (StartCost, WelcomeReward) = (instance.Reward("StartCostQR"), instance.Reward("WelcomeQR"));
    }

    public override void ClearLoadedItems() => lootBoxScores.Clear();

    public int? GetScoreForSimpleLootBox(EventTypes eventType) => lootBoxScores.TryGetValue(eventType, out int score) ? score : null;

    public QuestReward GetSimpleLootBoxReward(EventTypes eventType) =>
        QuestRewardFactory.OneShopBox(eventType is EventTypes.Halloween or EventTypes.Xmas ? Shop.Box.LegBox : Shop.Box.Shop_Box1);
}
