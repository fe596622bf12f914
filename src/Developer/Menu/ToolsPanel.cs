/*
 * Collects tools that inspect the running game, provoke errors and write files for developers.
 * AddEntries connects the buttons, some of which only open a page of the menu. Both buttons that
 * write files go through WriteFile, which turns the returned path or a file error into a toast.
 * The time scale is typed and shown in percent, but kept as a factor in Clock.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Plugins;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>Inspects the game, breaks it on purpose, and opens the pages without a tab.</summary>
sealed class ToolsPanel : DebugPanel
{
    static readonly JsonSerializerOptions indentedJson = new() { WriteIndented = true };

    protected override void AddEntries()
    {
        Rows.Button("DPS", () => Menu.Open("Damage"));
        Rows.Button("Fonts", () => Menu.Open("Fonts"));
        Rows.Button("PVP", () => Present<PVPMenu>(menu => menu.Init()));
        Rows.Button("Show PVPAvailableMenu", () => Present<PVPAvailableMenu>(menu => menu.Init()));
        Rows.Text(() => "Time scale, percent");
        Rows.InputField(() => $"{Clock.Scale * 100:0}", SetTimeScale);
        Rows.Button("Reload scene", () => ReloadMap());
        Rows.Button("Show screen params", ShowScreenParameters);
        // Thrown when the button is pressed, not while the entries are being added.
        Rows.Button("Exception", () => throw new InvalidOperationException("Simulated exception"));
        Rows.Button("Crash", NativeCrash.Crash);
        // Without a log collector, the error text takes the place of the path and is shown in the
        // same way.
        Rows.Button("Collect logs", () => WriteFile(() => LogCollector.Instance?.CreateArchive() ?? "Error: not logging"));
        Rows.Button("Scheduler test", () => SkedraTest.Start());
        Rows.Button("Print prices", () => Menu.ShowText(StoreService.Instance.GetDebugPricesText()));
        // The second alert is requested right after the first, without regard to its answer.
        Rows.Button("Show 2 alerts", () => Array.ForEach(["test1", "test2"], ShowAlert));
        Rows.Button("Open date settings", NativeSettings.OpenDateSettings);
        Rows.Request("Download localization", DownloadTexts);
        Rows.Button("Clear image cache", NewsManager.Instance.ClearImageCache);
        Rows.Button("Save config LB", () => WriteFile(SaveUnitsConfig));
        Rows.NewLine();

        // these functions only exist on phones
        foreach (string name in (string[])["Clear notifs", "Print notifs", "Schedule notifs", "Clear PVP progress", "Get Ad ID"])
            Rows.Button(name, () => Toast("Not on this machine"));
    }

    static void DownloadTexts(Action done) =>
        LocalizationManager.Instance.DownloadAndApplyNewL10n(forProduction: false, force: true, (_, text) =>
        {
            // The first argument of the answer is ignored: whatever it is, the button is enabled
            // again and the text shown.
            done();
            Toast(text);
        });

    static void SetTimeScale(string text)
    {
        // 0 is accepted and stops scaled time, while negative numbers and other texts leave the
        // scale as it was. Dividing by 100f keeps the fraction: 50 gives 0.5, where whole numbers
        // would give 0.
        if (int.TryParse(text, out int percent) && percent >= 0)
            Clock.Scale = percent / 100f;
        else
            Log.Warning("invalid time scale value");
    }

    static void ShowScreenParameters()
    {
        // GetValues sorts by the numbers of the enum, so the caption "Up, Down, Left, Right" below
        // depends on their order in Edge.
        var insets = Enum.GetValues<IOSMyAppController.Edge>().Select(Game.Instance.IOSMyAppController.GetSafeAreaInset);
        NativeAlert.Instance.Show($"Physical:{Screen.Width}x{Screen.Height}, Logical: {Screen.Width}x{Screen.Height}, Device scale: (1,1), "
            + $"Edges (Up, Down, Left, Right): {string.Join(' ', insets)}");
    }

    static void ShowAlert(string text) => NativeAlert.Instance.Show(text, isNegative =>
    {
        if (!isNegative)
            NativeSettings.OpenUrl(PlatformConstants.DownloadKORV);
    }, "OK", "No");

    /// <summary>Writes a file and shows its path, or why that failed, for example because another program has the file open.</summary>
    /// <param name="write">returns the path</param>
    static void WriteFile(Func<string> write)
    {
        try
        {
            // The work is done inside the try block, so errors in creating the file are caught
            // too. Exceptions of other types pass through.
            Toast(write());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Toast("Error: " + error.Message);
        }
    }

    /// <summary>Writes the prices, numbers and skins of all people to a file, for an arena server. Returns its path.</summary>
    static string SaveUnitsConfig()
    {
        var table = new JsonObject();
        foreach (var unit in UnitsManager.Instance.CollectableHumanPeople)
        {
            // The key of the price tells its resource: a unit that costs 40 rage gets "rageCost":
            // 40, and any other resource is written as "cost". Setting by key replaces an entry
            // with the same id instead of throwing.
            table[$"{unit.UnitId}"] = new JsonObject
            {
                [unit.Cost.Resource == WaterManager.Resource.Rage ? "rageCost" : "cost"] = unit.Cost.Amount,
                ["intID"] = (int)unit.UnitId,
                ["skins"] = ServiceJson.ToNode(UnitSkinsManager.GetAvailableSkins(unit.UnitId)),
                ["specialPowerAvailable"] = SpecialPowerManager.Instance.IsSpecialPowerAvailable(unit.UnitId),
            };
        }

        // Stands beside the units at the top level, so a reader of the file must not take it for
        // one.
        table["MaxUnitLevel"] = BusManager.MaxLevel;

        string path = Path.Combine(DataFolder.Path, "unitsConfig.json");
        // Replaces the file of an earlier press. If that fails, WriteFile shows the reason.
        File.WriteAllText(path, table.ToJsonString(indentedJson));
        return path;
    }
}
