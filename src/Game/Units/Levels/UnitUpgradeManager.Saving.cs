/*
 * Saves and loads the unit records as two parallel strings, one of unit names and one of records,
 * matched by position. OnLoad tries the current pair of keys, then the pair in the older format,
 * and gives collectable people without a record an empty one. Only then does it cap old levels and
 * release items, so both steps see complete records.
 */
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class UnitUpgradeManager : IPlayerProgress
{
    const string UnitsKey = "UnitUpgradeManager.recordsKeysV2", RecordsKey = "UnitUpgradeManager.recordsValuesV2";
    const string OldUnitsKey = "UnitUpgradeManager.recordsKeys", OldRecordsKey = "UnitUpgradeManager.recordsValues";

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        // A record contains spaces itself, as in "2 1 2 3 3 1 1", so records need another
        // separator than names.
        saverServer.SaveItem(UnitsKey, string.Join(' ', records.Keys));
        saverServer.SaveItem(RecordsKey, string.Join('|', records.Values));
    }

    /// <summary>
    /// Loading only adds or overwrites, so without this, units missing from the save would keep
    /// their earlier records.
    /// </summary>
    public void CleanupBeforeOnLoad() => records.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        int version = loaderServer.LoadedVersion;
        // The result tells whether unit names were found, not whether their records were readable,
        // so a broken new record doesn't bring back the old format.
        if (!TryLoadRecords(loaderServer, UnitsKey, RecordsKey, (s, creature) => UnitUpgradeRecord.Parse(s, creature, version)))
            TryLoadRecords(loaderServer, OldUnitsKey, OldRecordsKey,
                (s, creature) => UnitUpgradeRecord.ParseOldUpgradeSystem(s, creature, version));

        foreach (var person in UnitsManager.Instance.CollectableHumanPeople)
            records.TryAdd(person.UnitId, new UnitUpgradeRecord());

        if (version < CompensationManager.BusRankCapVersion)
            CapAndRefundOldLevels();

        // The levels of golden people follow the bus, and cost no items.
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Where(person => !IsGolden(person)))
            ReleaseItemsAtMaxLevel(person.UnitId);
    }

    /// <returns>whether there are any</returns>
    bool TryLoadRecords(ILoader loader, string unitsKey, string recordsKey, Func<string, CreatureTemplate, UnitUpgradeRecord> parse)
    {
        string[] keys = SavedLists.ParseStrings(loader.LoadItem(unitsKey, ""), ' ');
        string[] values = SavedLists.ParseStrings(loader.LoadItem(recordsKey, ""), '|');
        // Pairing comes before the filter, so skipping an unknown unit doesn't shift the records
        // after it. Zip drops names without a record, and the last of duplicate names counts.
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
            // A wrong count or malformed number gives a FormatException, and a number too large
            // for int an OverflowException. Other exceptions pass through.
            Log.Warning($"The level of {creature.UnitId} is lost: {error.Message}");
            return new UnitUpgradeRecord();
        }
    }

    /// <summary>Lowers units above the current maximum level. They get their special power, and the player gets coins and items.</summary>
    void CapAndRefundOldLevels()
    {
        var oldLevels = new List<int>();
        int[] lostStats = new int[(int)UpgradeType.Count];
        foreach (var (unit, record) in records)
        {
            // Golden people get the level of the bus after loading.
            if (record.CurrentRank <= CompensationManager.BusRankCap || IsGolden(UnitsManager.GetTemplate(unit)))
                continue;

            SpecialPowerManager.Instance.SetSpecialPowerOpen(unit, isOpened: true);
            oldLevels.Add(record.CurrentRank);

            // The loss is the total before minus the total after.
            AddStats(record, sign: 1);
            // Each step drops the top level's points. If a stat gained 1, 2 and 3 points and the
            // cap were 2, AddStats would add 6 before and subtract 3 after, leaving 3 lost.
            while (record.CurrentRank > CompensationManager.BusRankCap)
                record.RemoveCurrentRank();

            AddStats(record, sign: -1);
        }

        CompensationManager.Instance.CompensateMaxUnitRanksDecrease(oldLevels, lostStats);

        void AddStats(UnitUpgradeRecord record, int sign)
        {
            for (var type = UpgradeType.Health; type < UpgradeType.Count; type++)
                lostStats[(int)type] += sign * record.GetTotalUpgrade(type);
        }
    }
}
