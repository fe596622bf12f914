using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class UnitUpgradeManager : IHoldings
{
    const string KeysItem = "UnitUpgradeManager.recordsKeysV2", ValuesItem = "UnitUpgradeManager.recordsValuesV2";
    const string OldKeysItem = "UnitUpgradeManager.recordsKeys", OldValuesItem = "UnitUpgradeManager.recordsValues";

    /// <summary>The version that reduced the number of levels, and the new number.</summary>
    internal const int FirstVersionWithFewerLevels = 29200, LevelsSinceThen = 13;

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(KeysItem, string.Join(' ', records.Keys));
        saverServer.SaveItem(ValuesItem, string.Join('|', records.Values));
    }

    public void CleanupBeforeOnLoad() => records.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        if (!LoadRecords(loaderServer, KeysItem, ValuesItem, UnitUpgradeRecord.Parse))
            LoadRecords(loaderServer, OldKeysItem, OldValuesItem, UnitUpgradeRecord.ParseOldUpgradeSystem);
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople)
            records.TryAdd(person.UnitId, new UnitUpgradeRecord());
        if (loaderServer.LoadedVersion < FirstVersionWithFewerLevels)
            CapOldLevels();
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Where(static person => !IsGolden(person)))
            ReleaseItemsAtTheTop(person.UnitId);
    }

    /// <returns>whether there are any</returns>
    bool LoadRecords(ILoader loader, string keysItem, string valuesItem, Func<string, CreatureTemplate, UnitUpgradeRecord> parse)
    {
        string[] keys = SavedLists.Words(loader.LoadItem(keysItem, ""), ' ');
        string[] values = SavedLists.Words(loader.LoadItem(valuesItem, ""), '|');
        foreach (var (key, value) in keys.Zip(values))
        {
            if (CreatureTemplate.TryParseUnit(key, out var unit, warnIfFailed: true)
                && UnitsManager.IsCollectableHumanPerson(unit) && UnitsManager.Instance.GetCreature(unit) is { } creature)
                records[unit] = ReadRecord(value, creature, parse);
        }
        return keys.Length > 0;
    }

    /// <summary>Reads a record. A broken one counts as empty, so that the others still load.</summary>
    static UnitUpgradeRecord ReadRecord(string value, CreatureTemplate creature, Func<string, CreatureTemplate, UnitUpgradeRecord> parse)
    {
        try
        {
            return parse(value, creature);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Log.Warning($"The level of {creature.UnitId} is lost: {error.Message}");
            return new UnitUpgradeRecord();
        }
    }

    /// <summary>Lowers units above the current maximum level. They get their special power, and the player gets coins and items.</summary>
    void CapOldLevels()
    {
        var oldLevels = new List<int>();
        int[] lostStats = new int[(int)UpgradeType.Count];
        foreach (var (unit, record) in records)
        {
            if (record.CurrentRank <= LevelsSinceThen || IsGolden(UnitsManager.TemplateOf(unit)))
                continue;
            SpecialPowerManager.Instance.SetSpecialPowerOpen(unit, true);
            oldLevels.Add(record.CurrentRank);
            AddStats(record, 1);
            while (record.CurrentRank > LevelsSinceThen)
                record.RemoveCurrentRank();
            AddStats(record, -1);
        }
        CompensationManager.Instance.CompensateMaxUnitRanksDecrease(oldLevels, lostStats);

        void AddStats(UnitUpgradeRecord record, int sign)
        {
            for (var type = UpgradeType.Health; type < UpgradeType.Count; type++)
                lostStats[(int)type] += sign * record.GetTotalUpgrade(type);
        }
    }
}
