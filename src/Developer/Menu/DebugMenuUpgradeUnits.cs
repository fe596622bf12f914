namespace Skelmoor.Debugging;

/// <summary>Changes the levels and special powers of the player's units and items for free.</summary>
sealed class DebugMenuUpgradeUnits : DebugPanel
{
    /// <summary>The bonus per level for each of a unit's three stats, from 1 to 3.</summary>
    static int bonus = 3;

    static UnitUpgradeManager PersonUpgrades => UnitUpgradeManager.Instance;
    static BattleItemUpgradeManager Items => BattleItemUpgradeManager.Instance;
    static SpecialPowerManager Powers => SpecialPowerManager.Instance;

    protected override void AddEntries()
    {
        var ownedUnits = UnitsManager.Instance.AvailableUnits.Select(it => it.UnitId).ToList();
        Rows.Button(() => "Bonus: " + bonus, () => bonus = bonus % 3 + 1);
        Rows.Button("Upgrade all", () => ownedUnits.ForEach(Upgrade));

        foreach (var unit in ownedUnits)
        {
            Rows.NewLine();
            Rows.Text(() => $"{unit}: {Level(unit)}");
            Rows.Button("Level down", () => Downgrade(unit));
            Rows.Button("Level up", () => Upgrade(unit));

            if (Powers.IsSpecialPowerAvailable(unit))
                Rows.Toggle("Power", () => Powers.IsSpecialPowerBought(unit), isOn => Powers.SetSpecialPowerOpen(unit, isOn));
        }
    }

    static int Level(CreatureType unit) =>
        UnitsManager.IsAnyHumanPerson(unit) ? PersonUpgrades.GetRecord(unit)!.CurrentRank : Items.GetCurrentLevel(unit);

    static void Upgrade(CreatureType unit)
    {
        bool isPerson = UnitsManager.IsAnyHumanPerson(unit);
        if (isPerson && !PersonUpgrades.IsMaxLevelReached(unit))
            PersonUpgrades.DebugUpgrade(unit, Level(unit) + 1, bonus);
        else if (!isPerson && !Items.IsMaxLevelReached(unit))
            Items.IncrementLvl(unit);
    }

    static void Downgrade(CreatureType unit)
    {
        if (UnitsManager.IsAnyHumanPerson(unit))
            PersonUpgrades.DebugDowngrade(unit, Level(unit) - 1);
        else if (Level(unit) > 0)
            Items.DecrementLvl(unit);
    }
}
