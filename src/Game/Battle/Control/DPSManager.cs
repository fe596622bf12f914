using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>For developers: which units to measure the damage of, and at what level. The choice is stored on this machine.</summary>
public sealed class DPSManager : ISaveable
{
    /// <summary>A series that measures these units, one per battle. It outlives the battles.</summary>
    public sealed record BattleSettings(IReadOnlyList<SkinnedCreature> Units, int UnitLevel, bool IsSpecialPowerOn)
    {
        public int CurrentUnitIndex { get; private set; }
        public SkinnedCreature CurrentUnit => Units[CurrentUnitIndex];
        public bool IsLastUnit => CurrentUnitIndex == Units.Count - 1;

        /// <summary>Whether the last unit's result has been written.</summary>
        public bool IsFinished { get; internal set; }

        /// <summary>Starts a new battle for the next unit.</summary>
        public void NextUnit()
        {
            CurrentUnitIndex++;
            SceneSwitcher.Instance.ReloadScene();
        }
    }

    const string SelectedUnitsKey = "DPSManager.selectedUnits";
    const string UnitLevelKey = "DPSManager.unitLevel";
    const string PowerKey = "DPSManager.isSpecPowerOn";
    const int DefaultLevel = 13;

    public static DPSManager Instance { get; } = new();

    public IReadOnlyList<SkinnedCreature> SelectedUnits { get; private set; } = [];
    public int UnitLevel { get; set; } = DefaultLevel;
    public bool IsSpecialPowerOn { get; set; }

    public void SetSelectedUnits(IEnumerable<SkinnedCreature> units) => SelectedUnits = [.. units];

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverLocal.SaveItem(SelectedUnitsKey, new JsonArray([.. SelectedUnits.Select(unit => (JsonNode)unit.ToString())]));
        saverLocal.SaveItem(UnitLevelKey, UnitLevel);
        saverLocal.SaveItem(PowerKey, IsSpecialPowerOn);
    }

    public void CleanupBeforeOnLoad() => SelectedUnits = [];

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        var keys = loaderLocal.LoadItem(SelectedUnitsKey, (JsonArray?)null) ?? [];
        var units = keys.Select(key => SkinnedCreature.Parse($"{key}"));
        SetSelectedUnits(units.Where(unit => !unit.IsNone));
        UnitLevel = loaderLocal.LoadItem(UnitLevelKey, DefaultLevel);
        IsSpecialPowerOn = loaderLocal.LoadItem(PowerKey, defaultValue: false);
    }
}
