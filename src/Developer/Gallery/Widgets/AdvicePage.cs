/*
 * Lays out link hints, defeat remarks or tips on one debug sheet. Pages registers three names,
 * each with a factory that hands a different static filler to the constructor. AddWidgets loads
 * the config, adds the CanvasGroup and then runs the stored filler, which places its entries by
 * index.
 */
namespace Skelmoor.Debugging;

/// <summary>All tips at once. Players see one at a time.</summary>
/// <param name="fill">adds the tips to the sheet</param>
sealed class AdvicePage(Action<SceneObject> fill) : WidgetPage
{
    public static IEnumerable<NamedPage> Pages =>
    [
        new("widgets:advice", () => new AdvicePage(AddDefeatAdvice)),
        new("widgets:links", () => new AdvicePage(AddLinks)),
        new("widgets:tips", () => new AdvicePage(AddTips)),
    ];

    protected override void AddWidgets()
    {
        LoadConfig();
        // the links only work in a battle
        Sheet.Add(new CanvasGroup { BlocksRaycasts = false });
        fill(Sheet);
    }

    static void AddLinks(SceneObject sheet)
    {
        // Four columns 144 apart, rows 70 apart: index 5 is column 1 of row 1, so x is 182 and y
        // is -78.
        foreach (var (i, type) in LinkHint.LinkedTypes.Index())
            LinkHint.Add(sheet, type, TextAnchor.UpperLeft, 38 + i % 4 * 144, -8 - i / 4 * 70);
    }

    static void AddDefeatAdvice(SceneObject sheet)
    {
        // The range [1..] leaves out the first Advice value, so no wish key is built for it.
        string[] keys = ["nobody", "untouched", "advice", .. Enum.GetValues<DefeatAdvice.Advice>()[1..].Select(it => $"wish.{it}")];
        foreach (var (i, key) in keys.Index())
        {
            var tray = sheet.AddSunkenPanel(TextAnchor.UpperLeft, 2 + i % 2 * 320, -8 - i / 2 * 34, 316, 32);
            DefeatMenu.AddRemark(tray, DefeatMenu.RemarkX, "gui.menu.defeat." + key);
        }
    }

    static void AddTips(SceneObject sheet)
    {
        const float scale = 0.74f;
        foreach (var (i, tip) in TipsManager.Instance.AllTips.Index())
        {
            // The container carries both offset and scale, so the steps of 317 and 34 stay in
            // sheet units while the panel inside shrinks.
            var container = sheet.AddRect("tip", TextAnchor.UpperLeft, 6 + i % 2 * 317, -10 - i / 2 * 34, 0, 0).Object;
            container.Scale = new Vector2(scale);
            var hint = HintPanel.Add(container, TipsManager.EntryContext, TextAnchor.UpperLeft, 0, 0, EnterTheTileMenu.Width);
            hint.HintText.Text = Texts.Get($"tip.{tip.Id}");
        }
    }
}
