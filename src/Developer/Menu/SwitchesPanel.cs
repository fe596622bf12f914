/*
 * Builds the switches with which a developer changes saved settings. Those that only store a value
 * are listed in two tables as captions and property names, and AddToggles reaches the properties
 * by reflection. Switches that must also trigger something, such as a save or a synchronization,
 * are written out in AddEntries.
 */
using Skelmoor.SaveGame;

namespace Skelmoor.Debugging;

/// <summary>Shows the settings that a developer can turn on and off.</summary>
sealed class SwitchesPanel : DebugPanel
{
    /// <summary>
    /// Each name must be a public bool property of Settings.LocalSaveData, because AddToggles casts
    /// its value. Using nameof lets the compiler notice a renamed property.
    /// </summary>
    static readonly (string Caption, string Name)[] simpleSwitches =
    [
        ("Simulation", nameof(Switches.DebugSimulation)), ("Million HP", nameof(Switches.MillionHP)),
        ("Immortal bases", nameof(Switches.IsImmortalBasesOn)), ("Show HP", nameof(Switches.DebugShowHP)),
        ("Debug effects", nameof(Switches.IsDebugEffectsOn)), ("Red barrel", nameof(Switches.EnableRedBarrel)),
        ("Test rare random", nameof(Switches.DebugTestRareRandom)), ("Victory rewards", nameof(Switches.VictoryMenuDebugRewards)),
        ("Slow Sync", nameof(Switches.FakeSlowSync)), ("Ignore required update", nameof(Switches.IgnoreRequiredUpdate)),
    ];

    /// <summary>Switches that are saved but not used.</summary>
    static readonly (string Caption, string Name)[] unusedSwitches =
    [
        ("Disable analytics", nameof(Switches.IsAnalyticsDisabled)), ("SkipNotifsDelay", nameof(Switches.SkipNotifsDelay)),
        ("Prod config", nameof(Switches.UseProductionConfig)), ("Debug video", nameof(Switches.IsDebugVideoZoneOn)),
    ];

    protected override void AddEntries()
    {
        AddToggles(simpleSwitches);
        Rows.Toggle("Canvas", () => CanvasDebug.IsShown, CanvasDebug.Show);

        Rows.Toggle("Prod top decks", () => Switches.ForceGetTopDecksFromProd, isOn =>
        {
            Switches.ForceGetTopDecksFromProd = isOn;
            // Lists that were cached from the previous source would otherwise still be shown.
            TopDecksManager.Instance.ClearCache();
        });

        Rows.Toggle("Disable saving", () => Switches.IsSavingDisabled, isOn =>
        {
            // Set before the save so that the file contains it. Saving is already disabled by then
            // when turning it on, hence the forced save in that case only.
            Switches.IsSavingDisabled = isOn;
            // one last save, which contains this switch
            SaveGameService.Instance.SaveUserData($"turned IsSavingDisabled {(isOn ? "on" : "off")}", saveEvenIfSavingIsDisabled: isOn);
        });

        Rows.Toggle("Sync", () => Switches.IsSyncOn, isOn =>
        {
            Switches.IsSyncOn = isOn;
            // Turning it on synchronizes at once; turning it off only stores the setting.
            if (isOn)
                SyncManager.Instance.Synchronize(force: false);
        });

        Rows.Toggle("Time from device", () => Switches.IsTimeFromDeviceOn, isOn =>
        {
            Switches.IsTimeFromDeviceOn = isOn;
            NTP.Instance.RequestDate();
        });

        Rows.Text(() => "Without effect:", cells: 4);
        AddToggles(unusedSwitches);
    }

    void AddToggles((string Caption, string Name)[] switches)
    {
        foreach (var (caption, name) in switches)
        {
            // Looked up once for each switch, while the value is read again whenever the caption
            // is updated. A wrong name gives null here and fails as soon as Toggle adds its
            // button.
            var property = typeof(Settings.LocalSaveData).GetProperty(name)!;
            Rows.Toggle(caption, () => (bool)property.GetValue(Switches)!, isOn => property.SetValue(Switches, isOn));
        }
    }
}
