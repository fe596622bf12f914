using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>What holds for every event, and the numbers of each of the five.</summary>
public sealed class GeneralReader() : CommonReader("weeklyEvent_")
{
    ConfigValues? instance;

    readonly SingleValuesReader<CornFarmReader> cornFarm = new("weeklyEvent_cornFarm_", static camp => new CornFarmReader(camp));
    readonly SingleValuesReader<RageReader> rage = new("weeklyEvent_rage_", static rage => new RageReader(rage));
    readonly SingleValuesReader<WallMartReader> wallMart = new("weeklyEvent_wallMart_", static hall => new WallMartReader(hall));
    readonly SingleValuesReader<XmasReader> xmas = new("weeklyEvent_xmas_", static xmas => new XmasReader(xmas));
    readonly SingleValuesReader<HalloweenReader> halloween = new("weeklyEvent_halloween_", static night => new HalloweenReader(night));

    public CornFarmReader CornFarm => cornFarm.Values;
    public RageReader Rage => rage.Values;
    public WallMartReader WallMart => wallMart.Values;
    public XmasReader Xmas => xmas.Values;
    public HalloweenReader Halloween => halloween.Values;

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
        foreach (var mode in (CommonReader[])[cornFarm, rage, wallMart, xmas, halloween])
            mode.LoadItems(dict);
        instance = GetValues(dict, ItemPrefix + "instance", warn: true);
        if (instance == null)
            return true;
        DenyStartByMenu = instance.Span(nameof(DenyStartByMenu), max: TimeSpan.FromHours(1));
        ForceBattleExit = instance.Span(nameof(ForceBattleExit), max: DenyStartByMenu);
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

    public int? GetScoreForSimpleLootBox(EventTypes eventType) => eventType switch
    {
        EventTypes.CornFarm => CornFarm.PersonalScoreForLootBox,
        EventTypes.WallMart => WallMart.PersonalScoreForLootBox,
        EventTypes.Halloween => Halloween.PersonalScoreForLootBox,
        EventTypes.Xmas => Xmas.PersonalScoreForLootBox,
        EventTypes.Rage => Rage.PersonalScoreForLootBox,
        _ => null,
    };

    public QuestReward GetSimpleLootBoxReward(EventTypes eventType) =>
        QuestRewardFactory.OneShopBox(eventType is EventTypes.Halloween or EventTypes.Xmas ? Shop.Box.LegBox : Shop.Box.Shop_Box1);
}
