namespace Skelmoor;

/// <summary>The settings of weekly events, both shared and per event.</summary>
public sealed class GeneralReader() : CommonReader("weeklyEvent_")
{
    /// <summary>The row of settings that all events share; null if it is missing.</summary>
    ConfigValues? instance;

    readonly Dictionary<EventTypes, SingleValuesReader<EventReader>> events = EventReader.CreateAll();

    // Events whose settings are also used outside their own battles.
    public CornFarmReader CornFarm => GetReader<CornFarmReader>();
    public RageReader Rage => GetReader<RageReader>();
    public XmasReader Xmas => GetReader<XmasReader>();
    public HalloweenReader Halloween => GetReader<HalloweenReader>();

    public QuestReward StartCost { get; private set; } = new();
    public QuestReward WelcomeReward { get; private set; } = new();

    /// <summary>How long before the event closes for play the last attempt can begin.</summary>
    public TimeSpan DenyStartByMenu { get; private set; }

    /// <summary>How long before the event closes for play a running battle is ended.</summary>
    public TimeSpan ForceBattleExit { get; private set; }

    /// <summary>How long before a running battle is ended the player is warned, in descending order.</summary>
    public TimeSpan[] BattleWarnings { get; private set; } = [];

    /// <summary>Whether the schedule is requested only once per event.</summary>
    public bool UseServerStateCache { get; private set; }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var reader in events.Values)
            reader.LoadItems(dict);

        instance = GetValues(dict, ItemPrefix + "instance", warn: true);
        if (instance == null)
            return true;

        DenyStartByMenu = instance.GetTimeSpan(nameof(DenyStartByMenu), max: TimeSpan.FromHours(1));
        // An attempt that begins at the last moment must still get its full time.
        ForceBattleExit = instance.GetTimeSpan(nameof(ForceBattleExit), max: DenyStartByMenu - CornFarm.MaxAttemptTime);

        BattleWarnings = instance.GetParsed(nameof(BattleWarnings), ParseSeconds, "", "seconds") ?? [];
        if (!BattleWarnings.SequenceEqual(BattleWarnings.Distinct().OrderDescending()))
            instance.ReportFault(nameof(BattleWarnings), "must be in descending order", isFatal: false);

        UseServerStateCache = instance.GetBool(nameof(UseServerStateCache));
        return true;
    }

    static TimeSpan[] ParseSeconds(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(it => TimeSpan.FromSeconds(ContentNumber.ParseInt(it)))];

    public override void PostLoadItems()
    {
        if (instance == null)
            return;

        // Rewards refer to units, items and boxes, which have all been loaded by now.
        StartCost = instance.GetReward("StartCostQR", kind: TextKinds.Price);
        WelcomeReward = instance.GetReward("WelcomeQR");
    }

    /// <summary>Does nothing: the old values stay in use until the new ones are read.</summary>
    public override void ClearLoadedItems() { }

    /// <summary>Returns the settings of the event that uses this reader class.</summary>
    public T GetReader<T>() where T : EventReader => events.Values.Select(it => it.Values).OfType<T>().First();

    /// <summary>Returns the total score at which the player gets the event's box; null for an unknown event.</summary>
    public int? GetScoreForSimpleLootBox(EventTypes eventType) => events.GetValueOrDefault(eventType)?.Values.PersonalScoreForLootBox;

    public QuestReward GetSimpleLootBoxReward(EventTypes eventType)
    {
        bool isDaily = EventKind.Find(eventType) is { IsDaily: true };
        return QuestRewardFactory.OneShopBox(isDaily ? Shop.Box.LegBox : Shop.Box.Shop_Box1);
    }
}
