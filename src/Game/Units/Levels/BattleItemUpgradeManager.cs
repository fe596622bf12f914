/*
 * Keeps two tables for battle items: prices and parameter values from the web config, filled by
 * LoadItems, and the player's level of each item, filled by OnLoad. Price and value lookups join
 * them by using the level as an index, so both must be loaded first, and an item missing from
 * either throws. Bought and direct level changes go through SetLevel, which raises
 * BattleItemUpgraded, while loading writes the levels without raising it.
 */
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The levels of battle items. They only cost coins, and can't exceed the level of the bus.</summary>
public sealed partial class BattleItemUpgradeManager : CommonReader, IPlayerProgress
{
    const string RowPrefix = "itemUpg_";
    const string LevelsKey = "BattleItemUpgradeManager.levels";

    /// <summary>The costs of one item's levels, and the value of each parameter by level from 0.</summary>
    sealed record WebConfigEntry(List<QuestReward> Costs, Dictionary<UpgradeType, float[]> Parameters);

    readonly Dictionary<CreatureType, WebConfigEntry> webconfig = [];
    readonly SortedDictionary<CreatureType, int> levels = [];

    public static BattleItemUpgradeManager Instance { get; } = new();

    public event UnitUpgradeManager.UnitUpgradedEventHandler BattleItemUpgraded = delegate { };

    static int MaxLevel => WebConfigParams.Instance.MaxBusLevel;

    public BattleItemUpgradeManager() : base(itemPrefix: "") { }

    public override void ClearLoadedItems() => webconfig.Clear();

    /// <summary>
    /// Reports faults and goes on with the next item, and returns true regardless. An item without
    /// a row gets no entry, so later lookups of its price or values throw.
    /// </summary>
    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var item in UnitsManager.Instance.HumanItems)
        {
            string key = RowPrefix + item.UnitId;
            if (GetValues(dict, key, warn: false) is not { } row)
            {
                dict.ReportFault(key, "Missing webconfig key " + key);
                continue;
            }

            var parameters = ReadParameters(row);
            webconfig[item.UnitId] = new WebConfigEntry(LevelCosts.Read(dict, item.UnitId), parameters);

            // Each stat of this class's UpgradeType on the card needs values, because
            // GetParameterValue throws for a type that the row lacks.
            var shownStats = item.Traits.Card.Stats.OfType<UpgradeType>();
            foreach (var missingStat in shownStats.Where(stat => !parameters.ContainsKey(stat)))
                row.ReportFault("", $"the card shows {missingStat}, but there is no such parameter");
        }

        return true;
    }

    static Dictionary<UpgradeType, float[]> ReadParameters(ConfigValues row)
    {
        var parameters = new Dictionary<UpgradeType, float[]>();
        foreach (var type in Enum.GetValues<UpgradeType>().Where(type => row.Has(type.ToString())))
        {
            float[] values = row.GetParsed(type.ToString(), ParseNumbers, kind: "list of numbers") ?? [];
            // Levels run from 0 to MaxLevel, so a maximum of 10 needs 11 values, one more than the
            // number of prices.
            if (values.Length <= MaxLevel)
                row.ReportFault(type.ToString(), $"item upgrade parameters length must not be less than {MaxLevel + 1}");
            if (Array.Exists(values, value => value <= 0) || !LevelValues.IsMonotonic(values))
                row.ReportFault(type.ToString(), "the values must be above 0, and only rise or only fall", isFatal: false);
            if (!IsInSeconds(type) && !Array.TrueForAll(values, float.IsInteger))
                row.ReportFault(type.ToString(), "the values must be whole numbers, because battles ignore fractions", isFatal: false);

            parameters[type] = values;
        }

        if (parameters.Count == 0)
            row.ReportFault("", "parameters.Count == 0");

        return parameters;
    }

    static float[] ParseNumbers(string text) => [.. text.Split(',').Select(ContentNumber.ParseFloat)];

    public int GetCurrentLevel(CreatureType itemId) => levels[itemId];

    public bool IsMaxLevelReached(CreatureType itemId) => levels[itemId] >= MaxLevel;

    /// <summary>Whether the bus must reach its next level first.</summary>
    public bool NeedNewBusLevelToUpgrade(CreatureType itemId) =>
        !IsMaxLevelReached(itemId) && levels[itemId] >= BusManager.Instance.Level;

    /// <summary>Whether the player can buy the next level now.</summary>
    public bool HasResourcesForBattleItemUpgrade(CreatureType itemId) =>
        !IsMaxLevelReached(itemId) && !NeedNewBusLevelToUpgrade(itemId) && MoneyManager.Instance.CanPayCost(GetUpgradeCost(itemId));

    /// <summary>
    /// The index is the current level, because the first price buys level 1: at level 2, Costs[2]
    /// is the price of level 3. The last level has no next price.
    /// </summary>
    public QuestReward GetUpgradeCost(CreatureType itemId) =>
        IsMaxLevelReached(itemId) ? throw new InvalidOperationException("max level reached") : webconfig[itemId].Costs[levels[itemId]];

    /// <summary>Buys the next level. The caller has checked that the player can.</summary>
    public void Upgrade(CreatureType itemId)
    {
        // The price depends on the current level, so payment comes before the increment. At the
        // last level GetUpgradeCost throws before money or level changes.
        MoneyManager.Instance.RemoveCurrency(GetUpgradeCost(itemId), $"Upgrade.{itemId}.lvl{levels[itemId] + 1}");
        IncrementLvl(itemId);
    }

    /// <summary>
    /// Takes no payment and checks neither the bus nor the maximum, so that is up to the caller.
    /// </summary>
    public void IncrementLvl(CreatureType itemId) => SetLevel(itemId, levels[itemId] + 1);

    public void DecrementLvl(CreatureType itemId) => SetLevel(itemId, levels[itemId] - 1);

    public void ResetStats(CreatureType itemId) => SetLevel(itemId, 0);

    void SetLevel(CreatureType itemId, int level)
    {
        // Stored before the event, so that handlers asking for the level or a parameter get the
        // new one.
        levels[itemId] = level;
        BattleItemUpgraded(this, new UnitUpgradeManager.UnitUpgradedEventArgs(itemId, level));
    }

    public float GetParameterValue(CreatureType itemId, UpgradeType type) => GetParameterValue(itemId, type, levels[itemId]);

    /// <summary>Returns the value at the next level, or the current value at the last one.</summary>
    public float GetNextParameterValue(CreatureType itemId, UpgradeType type) =>
        GetParameterValue(itemId, type, IsMaxLevelReached(itemId) ? levels[itemId] : levels[itemId] + 1);

    public float GetParameterValue(CreatureType itemId, UpgradeType type, int itemLevel)
    {
        if (!webconfig[itemId].Parameters.TryGetValue(type, out float[]? values))
            throw new KeyNotFoundException($"{itemId} has no {type}");

        return values[itemLevel];
    }

    /// <summary>
    /// Levels are saved under the names of the items, and OnLoad looks them up by the same names.
    /// Renaming a CreatureType member would therefore lose its saved level.
    /// </summary>
    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var savedLevels = new JsonObject();
        foreach (var (item, level) in levels)
            savedLevels[item.ToString()] = level;

        saverServer.SaveItem(LevelsKey, savedLevels);
    }

    /// <summary>
    /// OnLoad doesn't set a level for some items, so without this they would keep one from an
    /// earlier load.
    /// </summary>
    public void CleanupBeforeOnLoad() => levels.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // The item names below are read inside this subtree, so it must be left again before
        // anything else is loaded.
        loaderServer.EnterSubtree(LevelsKey);
        foreach (var item in Enum.GetValues<CreatureType>().Where(UnitsManager.IsHumanItem))
        {
            // The default of 0 gives an item that is new to the save an entry, which the lookups
            // by levels[itemId] rely on.
            int level = loaderServer.LoadItem(item.ToString(), 0);
            // An item that isn't in the game at the moment keeps its level, but isn't added to saves that never had it.
            if (level > 0 || UnitsManager.Instance.GetCreature(item) != null)
                levels[item] = level;
        }

        loaderServer.LeaveSubtree();

        if (loaderServer.LoadedVersion < CompensationManager.BusRankCapVersion)
            CapAndRefundOldLevels();
    }

    /// <summary>Lowers items above the current maximum level, and refunds the player.</summary>
    void CapAndRefundOldLevels()
    {
        // ToList keeps the old levels before the loop lowers them. If the cap were 10, an item at
        // 12 would be set to 10, but 12 would be passed on for the refund. Without the copy, the
        // filter would run again afterwards and find nothing.
        var excessLevels = levels.Where(it => it.Value > CompensationManager.BusRankCap).ToList();
        foreach (var (item, _) in excessLevels)
            levels[item] = CompensationManager.BusRankCap;

        CompensationManager.Instance.CompensateMaxUnitRanksDecrease(
            [.. excessLevels.Select(it => it.Value)], totalDowngradedItemValues: null);
    }
}
