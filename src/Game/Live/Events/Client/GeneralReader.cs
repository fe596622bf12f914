using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>What holds for every event, and the numbers of each.</summary>
public sealed class GeneralReader() : CommonReader("weeklyEvent_")
{
    ConfigValues? instance;

    readonly Dictionary<EventTypes, SingleValuesReader<EventReader>> events = EventReader.FindAll();

    // Those for which others ask than their own battle.
    public CornFarmReader CornFarm => Of<CornFarmReader>();
    public RageReader Rage => Of<RageReader>();
    public XmasReader Xmas => Of<XmasReader>();
    public HalloweenReader Halloween => Of<HalloweenReader>();

    public QuestReward StartCost { get; private set; } = new();
    public QuestReward WelcomeReward { get; private set; } = new();

    /// <summary>So long before the close of play no attempt begins any more.</summary>
    public TimeSpan DenyStartByMenu { get; private set; }

    /// <summary>So long before it a battle is ended.</summary>
    public TimeSpan ForceBattleExit { get; private set; }

    /// <summary>So long before that end the player is warned.</summary>
    public TimeSpan[] BattleWarnings { get; private set; } = [];

    public bool UseServerStateCache { get; private set; }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var mode in events.Values)
            mode.LoadItems(dict);
        instance = GetValues(dict, ItemPrefix + "instance", warn: true);
        if (instance == null)
            return true;
        DenyStartByMenu = instance.Span(nameof(DenyStartByMenu), max: TimeSpan.FromHours(1));
        // a run that begins at the last moment lasts as long as the player is told
        ForceBattleExit = instance.Span(nameof(ForceBattleExit), max: DenyStartByMenu - CornFarm.MaxAttemptTime);
        BattleWarnings = instance.Parsed(nameof(BattleWarnings), ParseSeconds, "", "seconds") ?? [];
        if (!BattleWarnings.SequenceEqual(BattleWarnings.Distinct().OrderDescending()))
            instance.Note(nameof(BattleWarnings), "the longest stands first", isFatal: false);
        UseServerStateCache = instance.Switch(nameof(UseServerStateCache));
        return true;
    }

    static TimeSpan[] ParseSeconds(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static it => TimeSpan.FromSeconds(ContentNumber.Whole(it)))];

    public override void PostLoadItems()
    {
        if (instance != null)
            (StartCost, WelcomeReward) = (instance.Reward("StartCostQR", kind: TextKinds.Price), instance.Reward("WelcomeQR"));
    }

    /// <summary>The old values serve until the new ones are read.</summary>
    public override void ClearLoadedItems() { }

    /// <summary>The numbers of the event that has a class of its own for them.</summary>
    public T Of<T>() where T : EventReader => events.Values.Select(static it => it.Values).OfType<T>().First();

    public int? GetScoreForSimpleLootBox(EventTypes eventType) => events.GetValueOrDefault(eventType)?.Values.PersonalScoreForLootBox;

    public QuestReward GetSimpleLootBoxReward(EventTypes eventType) =>
        QuestRewardFactory.OneShopBox(EventKind.Of(eventType) is { IsDaily: true } ? Shop.Box.LegBox : Shop.Box.Shop_Box1);
}
