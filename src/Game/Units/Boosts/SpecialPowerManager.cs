using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Special powers. The player can buy each unit its own power once, and keeps it.</summary>
public sealed partial class SpecialPowerManager : CommonReader, IPlayerProgress
{
    const string BoughtSpecialPowersString = "BoughtSpecialPowers";
    const string SpecialPowerConfigString = "specialPower_", UnitSpecialPowerConfigString = "unitSpecialPower_";
    const string LocalizationKeyString = "unit.specialPower.description.";

    readonly SortedSet<CreatureType> unitsWithBoughtPower = [];
    readonly Dictionary<SpecialPowerType, SpecialPowerData> powers = [];
    readonly Dictionary<CreatureType, SpecialPowerType> unitPowers = [];

    public static SpecialPowerManager Instance { get; } = new();

    public static IEnumerable<SpecialPowerType> AllSpecialPowerIds { get; } =
        [.. Enum.GetValues<SpecialPowerType>().Where(it => it is > SpecialPowerType.None and < SpecialPowerType.Length)];

    /// <summary>The price of any special power.</summary>
    public static QuestReward SpecialPowerCost => QuestReward.Parse(WebConfigParams.Instance.SpecialPowerCost);

    public SpecialPowerManager() : base(itemPrefix: "") { }

    public override void ClearLoadedItems()
    {
        powers.Clear();
        unitPowers.Clear();
    }

    /// <summary>Reads the powers, and which unit has which. The units must have been read first.</summary>
    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var powerType in AllSpecialPowerIds)
        {
            string key = SpecialPowerConfigString + powerType;
            if (!dict.Has(key))
                continue;

            var data = dict.GetParsed(key, text => ParseRow(powerType, text), kind: "power \"ModifyStat|Shield|Set|40\"");
            if (data == null)
                continue;

            powers[powerType] = data;

            if (dict.Report.IsContentCheck && data.PowerData?.FindUnimprovedStat() is { } stat)
                dict.ReportFault(key, $"players pay for this, but it doesn't improve {stat}", isFatal: false);
        }

        foreach (var unit in CreatureTemplate.AllUnitIds)
        {
            string key = UnitSpecialPowerConfigString + unit;
            if (!dict.Has(key))
                continue;

            var type = dict.GetParsed(key, EnumUtils.Parse<SpecialPowerType>);
            unitPowers[unit] = type;
            if (!powers.TryGetValue(type, out var power))
                dict.ReportFault(key, $"{type} has no row", isFatal: false);
            else if (UnitsManager.Instance.GetCreature(unit) is { } creature && power.ExplainNoEffect(creature) is { } reason)
                dict.ReportFault(key, $"{type} has no effect on this unit: {reason}", isFatal: false);
        }

        return true;
    }

    /// <summary>Reads "family|arguments|event". The event defaults to the usual one of the family.</summary>
    static SpecialPowerData ParseRow(SpecialPowerType powerType, string text)
    {
        string[] parts = text.Split('|');
        if (!EnumUtils.TryParse(parts[0], out SpecialPowerManagerType managerType))
            throw new FormatException($"failed to parse SpecialPowerManagerType:<{parts[0]}>");

        string[] args = parts[1..];
        if (args.Length == 0 || !EnumUtils.TryParse(args[^1], out SpecialPowerEventType eventType))
            eventType = GetDefaultEvent(managerType);
        else
            args = args[..^1];

        return new SpecialPowerData(powerType, managerType, eventType, ParseSpecialPowerData(managerType, args));
    }

    static SpecialPowerEventType GetDefaultEvent(SpecialPowerManagerType managerType) => managerType switch
    {
        SpecialPowerManagerType.Spawn => SpecialPowerEventType.OnDeath,
        SpecialPowerManagerType.ModifyStat or SpecialPowerManagerType.Trait => SpecialPowerEventType.OnSpawn,
        SpecialPowerManagerType.BoostDamage => SpecialPowerEventType.OnCalculatingDamage,
        _ => SpecialPowerEventType.None,
    };

    /// <summary>Returns the unit's power, bought or not; null if it has none.</summary>
    public SpecialPowerData? GetPowerData(CreatureType unit) =>
        unitPowers.TryGetValue(unit, out var powerType) ? powers.GetValueOrDefault(powerType) : null;

    /// <summary>Whether there is a power for this unit, bought or not.</summary>
    public bool IsSpecialPowerAvailable(CreatureType unit) => unitPowers.ContainsKey(unit);

    public bool IsSpecialPowerBought(CreatureType unit) => unitsWithBoughtPower.Contains(unit);

    public bool IsSpecialPowerAvailableAndBought(CreatureType unit) => IsSpecialPowerAvailable(unit) && IsSpecialPowerBought(unit);

    /// <summary>Unlocks or locks a unit's power. The caller has already taken the price.</summary>
    public void SetSpecialPowerOpen(CreatureType unit, bool isOpened)
    {
        if (isOpened)
            unitsWithBoughtPower.Add(unit);
        else
            unitsWithBoughtPower.Remove(unit);
    }

    /// <summary>Returns the text about the unit's power; empty if it has none.</summary>
    public string GetSpecialPowerDescription(CreatureType unit)
    {
        if (GetPowerData(unit) is not { } data)
            return "";

        string key = LocalizationKeyString + GetTextKeySuffix(unit, data.PowerType);

        // The number of a hardcoded power isn't in its data. Only that of h_gorvash has one.
        object[] args = unit == CreatureType.h_gorvash && data.PowerType == SpecialPowerType.Hardcoded
            ? [BattleParams.Instance.GorvashKnifeCooldownSeconds]
            : data.PowerData?.DescriptionArgs ?? [];

        return args.Length == 0 ? Texts.Get(key) : Texts.Format(key, args);
    }

    static string GetTextKeySuffix(CreatureType unit, SpecialPowerType powerType) =>
        powerType == SpecialPowerType.Hardcoded ? $"{powerType}.{unit}" : powerType.ToString();

    public void OnSave(ISaver saverLocal, ISaver saverServer) =>
        saverServer.SaveItem(BoughtSpecialPowersString, new JsonArray([.. unitsWithBoughtPower.Select(unit => (JsonNode)(int)unit)]));

    public void CleanupBeforeOnLoad() => unitsWithBoughtPower.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var unit in loaderServer.LoadItem(BoughtSpecialPowersString, (JsonArray?)null) ?? [])
        {
            if (int.TryParse(unit?.ToString(), out int number))
                unitsWithBoughtPower.Add((CreatureType)number);
        }
    }
}
