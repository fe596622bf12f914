using System.Globalization;

namespace Skelmoor.Debugging;

/// <summary>Chooses units and measures their damage.</summary>
sealed class DebugMenuDPS : DebugPanel
{
    static DPSManager Manager => DPSManager.Instance;

    /// <summary>All people in each of their skins.</summary>
    internal static IEnumerable<SkinnedCreature> AllUnits
    {
        get
        {
            var collectable =
                from unit in UnitsManager.Instance.CollectableHumanPeople
                from skin in UnitSkinsManager.GetAvailableSkins(unit.UnitId)
                select new SkinnedCreature(unit.UnitId, skin);

            var others = UnitsManager.Instance.UnCollectibleHumanPeople;
            return collectable.Concat(others.Select(unit => new SkinnedCreature(unit.UnitId, UnitSkinsManager.DefaultSkinId)));
        }
    }

    protected override void AddEntries()
    {
        SkinnedCreature[] units = [.. AllUnits];
        Rows.Button("Go", StartBattle);
        Rows.Toggle("Humans", () => Manager.SelectedUnits.Count == units.Length, isOn => Manager.SetSelectedUnits(isOn ? units : []));
        Rows.Toggle("SpecPower", () => Manager.IsSpecialPowerOn, isOn => Manager.IsSpecialPowerOn = isOn);
        Rows.InputField(() => $"{Manager.UnitLevel}", typed => Manager.UnitLevel = ParseLevel(typed));

        foreach (var unit in units)
            Rows.Toggle($"{unit}", () => IsSelected(unit), isOn => SetSelected(unit, isOn));

        // keeps the selected units in the order of the list, not of the clicks
        void SetSelected(SkinnedCreature unit, bool isOn) =>
            Manager.SetSelectedUnits([.. units.Where(it => it == unit ? isOn : IsSelected(it))]);
    }

    static bool IsSelected(SkinnedCreature unit) => Manager.SelectedUnits.Contains(unit);

    /// <summary>Returns 0 if the text isn't a number.</summary>
    static int ParseLevel(string typed)
    {
        _ = int.TryParse(typed, NumberStyles.None, CultureInfo.InvariantCulture, out int level);
        return Math.Min(level, BattleParams.Instance.MaxZombieLevel);
    }

    static void StartBattle()
    {
        // the stored choice may contain units and skins that no longer exist
        SkinnedCreature[] units = [.. AllUnits.Where(IsSelected)];
        if (units.Length == 0)
            Toast("No unit is selected");
        else
            MapController.Instance.LoadDPS(new DPSManager.BattleSettings(units, Manager.UnitLevel, Manager.IsSpecialPowerOn));
    }
}
