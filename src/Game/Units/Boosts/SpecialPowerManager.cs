using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Special powers: what each unit can learn, once and for good, if the player pays for it, and which have learnt theirs.</summary>
public sealed partial class SpecialPowerManager : CommonReader, IHoldings
{
    const string BoughtSpecialPowersString = "BoughtSpecialPowers";
    const string SpecialPowerConfigString = "specialPower_", UnitSpecialPowerConfigString = "unitSpecialPower_";
    const string LocalizationKeyString = "unit.specialPower.description.";

    readonly SortedSet<CreatureType> bought = [];
    readonly Dictionary<SpecialPowerType, SpecialPowerData> powers = [];
    readonly Dictionary<CreatureType, SpecialPowerType> unitPowers = [];

    public static SpecialPowerManager Instance { get; } = new();

    public static IEnumerable<SpecialPowerType> AllSpecialPowerIds { get; } =
        [.. Enum.GetValues<SpecialPowerType>().Where(static it => it is > SpecialPowerType.None and < SpecialPowerType.Length).Order()];

    /// <summary>The price of any special power.</summary>
    public static QuestReward SpecialPowerCost => QuestReward.Parse(WebConfigParams.Instance.SpecialPowerCost);

    public SpecialPowerManager() : base("") { }

    public override void ClearLoadedItems()
    {
        powers.Clear();
        unitPowers.Clear();
    }

    /// <summary>The people must have been read.</summary>
    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var power in AllSpecialPowerIds)
        {
            string key = SpecialPowerConfigString + power;
            if (!dict.Has(key)
                || dict.Parsed(key, text => ParseRow(power, text), null, "power \"ModifyStat|Shield|Set|40\"") is not { } data)
                continue;
            powers[power] = data;
            if (dict.Report.IsCurious && data.PowerData?.FindLoss() is { } loss)
                dict.Note(key, $"players pay for this, and {loss} gets no better by it", isFatal: false);
        }
        foreach (var unit in CreatureTemplate.AllUnitIds)
        {
            string key = UnitSpecialPowerConfigString + unit;
            if (!dict.Has(key))
                continue;
            unitPowers[unit] = dict.Parsed(key, EnumNames.Parse<SpecialPowerType>);
            if (!powers.TryGetValue(unitPowers[unit], out var power))
                dict.Note(key, $"{unitPowers[unit]} has no row of its own", isFatal: false);
            else if (UnitsManager.Instance.GetCreature(unit) is { } bearer && power.FindWhyUselessFor(bearer) is { } reason)
                dict.Note(key, $"{power.PowerType} never does anything, for {reason}", isFatal: false);
        }
        return true;
    }

    /// <summary>"family|arguments|event"; without an event it is the usual one of the family.</summary>
    static SpecialPowerData ParseRow(SpecialPowerType power, string text)
    {
        string[] parts = text.Split('|');
        var family = EnumNames.Parse<SpecialPowerManagerType>(parts[0]);
        var whenItActs = UsualEvent(family);
        if (parts.Length > 1 && EnumNames.TryParse(parts[^1], out SpecialPowerEventType named))
            (whenItActs, parts) = (named, parts[..^1]);
        return new SpecialPowerData(power, family, whenItActs, ParseSpecialPowerData(family, parts[1..]));
    }

    static SpecialPowerEventType UsualEvent(SpecialPowerManagerType family) => family switch
    {
        SpecialPowerManagerType.Spawn => SpecialPowerEventType.OnDeath,
        SpecialPowerManagerType.ModifyStat or SpecialPowerManagerType.Trait => SpecialPowerEventType.OnSpawn,
        SpecialPowerManagerType.BoostDamage => SpecialPowerEventType.OnCalculatingDamage,
        _ => SpecialPowerEventType.None,
    };

    /// <summary>None if the unit has no power.</summary>
    public SpecialPowerData? GetPowerData(CreatureType unit) =>
        unitPowers.TryGetValue(unit, out var power) ? powers.GetValueOrDefault(power) : null;

    public bool IsSpecialPowerAvailable(CreatureType unit) => unitPowers.ContainsKey(unit);

    public bool IsSpecialPowerBought(CreatureType unit) => bought.Contains(unit);

    public bool IsSpecialPowerAvailableAndBought(CreatureType unit) => IsSpecialPowerAvailable(unit) && IsSpecialPowerBought(unit);

    /// <summary>The caller has taken the price.</summary>
    public void SetSpecialPowerOpen(CreatureType unit, bool isOpened)
    {
        if (isOpened)
            bought.Add(unit);
        else
            bought.Remove(unit);
    }

    /// <summary>Empty if the unit has no power.</summary>
    public string GetSpecialPowerDescription(CreatureType unit)
    {
        if (GetPowerData(unit) is not { } data)
            return "";
        string key = LocalizationKeyString + TextKeyOf(unit, data.PowerType);
        object[] args = unit == CreatureType.h_gorvash
            ? [BattleParams.Instance.GorvashKnifeCooldownSeconds]
            : data.PowerData?.DescriptionArgs ?? [];
        return args.Length == 0 ? Texts.Get(key) : Texts.Fill(key, args);
    }

    static string TextKeyOf(CreatureType unit, SpecialPowerType power) =>
        power == SpecialPowerType.Hardcoded ? $"{power}.{unit}" : power.ToString();

    public void OnSave(ISaver saverLocal, ISaver saverServer) =>
        saverServer.SaveItem(BoughtSpecialPowersString, new JsonArray([.. bought.Select(static unit => (JsonNode)(int)unit)]));

    public void CleanupBeforeOnLoad() => bought.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var unit in loaderServer.LoadItem(BoughtSpecialPowersString, (JsonArray?)null) ?? [])
        {
            if (int.TryParse(unit?.ToString(), out int number))
                bought.Add((CreatureType)number);
        }
    }
}
