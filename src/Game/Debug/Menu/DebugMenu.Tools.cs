/*
 * Fills the Switches, Tools and Services tabs. Switches that only hold a value come from a table
 * and are reached by reflection, while those that must act at once have entries of their own in
 * AddSwitches. The tools and services mostly call a single manager and show its answer in an alert
 * or a toast. SaveUnitsConfig is the exception: it gathers data on the units and writes it to a
 * json file.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>The switches, and the entries that look into the game and its services.</summary>
public sealed partial class DebugMenu
{
    /// <summary>
    /// Each name must be a public bool property of Settings.LocalSaveData. The compiler checks
    /// through nameof that the member exists, but not its kind: a field would leave GetProperty
    /// with null, and another type would fail in the cast, both only at run time.
    /// </summary>
    static readonly (string Caption, string Name)[] plainSwitches =
    [
        ("Simulation", nameof(Switches.DebugSimulation)), ("MissionPasser", nameof(Switches.IsMissionPasserOn)),
        ("Million HP", nameof(Switches.MillionHP)), ("Immortal bases", nameof(Switches.IsImmortalBasesOn)),
        ("Show HP", nameof(Switches.DebugShowHP)), ("Debug effects", nameof(Switches.IsDebugEffectsOn)),
        ("Red barrel", nameof(Switches.EnableRedBarrel)), ("Test rare random", nameof(Switches.DebugTestRareRandom)),
        ("Victory rewards", nameof(Switches.VictoryMenuDebugRewards)), ("Slow Sync", nameof(Switches.FakeSlowSync)),
        ("Ignore required update", nameof(Switches.IgnoreRequiredUpdate)), ("Prod top decks", nameof(Switches.ForceGetTopDecksFromProd)),
        ("Disable analytics", nameof(Switches.IsAnalyticsDisabled)), ("SkipNotifsDelay", nameof(Switches.SkipNotifsDelay)),
        ("Prod config", nameof(Switches.UseProductionConfig)), ("Debug video", nameof(Switches.IsDebugVideoZoneOn)),
    ];

    static void AddSwitches(DebugRows rows)
    {
        foreach (var (caption, name) in plainSwitches)
        {
            // Looked up once for each entry; both closures then use the same property, and read or
            // write whatever Switches is at that time.
            var property = typeof(Settings.LocalSaveData).GetProperty(name)!;
            rows.Toggle(caption, () => (bool)property.GetValue(Switches)!, isOn => property.SetValue(Switches, isOn));
        }
        rows.Toggle("Disable saving", static () => Switches.IsSavingDisabled, static isOn =>
        {
            Switches.IsSavingDisabled = isOn;
            // Turning saving off must itself be saved, though saving is already disabled by this
            // point, hence the forced save when isOn is true. When it is turned on again, an
            // ordinary save will do.
            SaveGameService.Instance.SaveUserData($"turned IsSavingDisabled {(isOn ? "on" : "off")}", saveEvenIfSavingIsDisabled: isOn);
        });
        // Synchronize is called for both directions, and after the assignment, so that it runs
        // under the new setting.
        rows.Toggle("Sync", static () => Switches.IsSyncOn, static isOn =>
        {
            Switches.IsSyncOn = isOn;
            SyncManager.Instance.Synchronize(force: false);
        });
        rows.Toggle("Time from device", static () => Switches.IsTimeFromDeviceOn, static isOn =>
        {
            Switches.IsTimeFromDeviceOn = isOn;
            // The date is asked for again, as the one at hand was got under the other setting.
            NTP.Instance.RequestDate();
        });
    }

    static void AddTools(DebugRows rows)
    {
        rows.Text(static () => "Time scale, percent");
        // Shown and typed in percent, so 150 sets a scale of 1.5. Zero, negative numbers and text
        // that isn't a whole number keep the present scale, which means time can't be stopped from
        // here.
        rows.Input(static () => $"{Clock.Scale * 100:0}", static text => Clock.Scale = int.TryParse(text, out int percent) && percent > 0 ? percent / 100f : Clock.Scale);
        rows.Button("Reload scene", static () => ReloadMap());
        // Thrown on purpose, to see what the game does with an exception that nobody expects.
        rows.Button("Exception", static () => throw new InvalidOperationException("Simulated exception"));
        rows.Button("Print prices", static () => NativeAlert.Instance.Show(StoreService.Instance.GetDebugPricesText()));
        rows.Button("Show screen params", static () => NativeAlert.Instance.Show(
            $"Physical:{Screen.Width}x{Screen.Height}, HUD: {ScreenUtils.GetHUDWidth()}x{ScreenUtils.GetHUDHeight()}"));
        // Asks for the second alert right after the first, without waiting for an answer.
        rows.Button("Show 2 alerts", static () => Array.ForEach(["test1", "test2"], static text => NativeAlert.Instance.Show(text, null, "OK", "No")));
        rows.Button("Open date settings", NativeSettings.OpenDateSettings);
        rows.Button("Download localization", static () => LocalizationManager.Instance.DownloadAndApplyNewL10n(false, true, static (_, text) => Toast(text)));
        rows.Button("Clear image cache", NewsManager.Instance.ClearImageCache);
        rows.Button("Save config LB", SaveUnitsConfig);
        rows.NewLine();
        AddPanelOpeners(rows);
    }

    static void AddServices(DebugRows rows)
    {
        var (players, sync) = (LeaderboardService.Instance, SyncManager.Instance);
        rows.Text(() => "UserID: " + sync.UserId, cells: 2);
        rows.Text(() => $"{sync.CurrentAccount?.IdentityIdNonEmpty}: {sync.State}", cells: 2);
        // The cast makes both arms one Action, which is called straight away. The state is read
        // from IsAuthenticated and not from the click, as signing in may fail.
        rows.Toggle("Signed in", () => players.IsAuthenticated, isOn => (isOn ? (Action)players.AuthenticateOrShowWarning : players.Logout)());
        rows.Button("GC has login view?", () => NativeAlert.Instance.Show("Game Center Has Login View = " + players.GameCenterHasLoginView));
        rows.Button("Sync Conflict", SyncScreens.ReproduceSyncConflict);
        rows.NewLine();
        rows.Button("Reset Achs", AchievementService.Instance.ResetAll);
        // Loads only for a player who is signed in and synced; otherwise the chosen action is just
        // a toast.
        rows.Button("Load Achs", () => (sync.IsLoggedInAndSynced ? AchievementService.Instance.Load : (Action)(() => Toast("Not signed in or synced")))());
        rows.Button("Post All Achs", AchievementService.Instance.PostAll);
    }

    /// <summary>What an arena's server needs to know of the people.</summary>
    static void SaveUnitsConfig()
    {
        var table = new JsonObject();
        foreach (var unit in UnitsManager.Instance.CollectableHumanPeople)
        {
            // The price is stored under "rageCost" or "cost", depending on the resource it is paid
            // in. The skins begin with 0, followed by those of the config: 3 and 5 give [0, 3, 5],
            // and a unit without any gives [0].
            table[$"{unit.UnitId}"] = new JsonObject
            {
                [unit.Cost.Resource == WaterManager.Resource.Rage ? "rageCost" : "cost"] = unit.Cost.Amount,
                ["intID"] = (int)unit.UnitId,
                ["skins"] = ServiceJson.ToNode((int[])[0, .. WebConfigParams.Instance.AvailableUnitSkins.GetValueOrDefault(unit.UnitId) ?? []]),
                ["specialPowerAvailable"] = SpecialPowerManager.Instance.IsSpecialPowerAvailable(unit.UnitId),
            };
        }
        // A plain number beside the units' objects, so whoever walks through the table must tell
        // this key from a unit's.
        table["MaxUnitLevel"] = BusManager.MaxLevel;
        // Replaces the file if there is one.
        File.WriteAllText(Path.Combine(DataFolder.Path, "unitsConfig.json"), table.ToJsonString(new JsonSerializerOptions { WriteIndented = true }));
    }
}
