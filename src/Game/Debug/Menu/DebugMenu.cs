/*
 * Builds the debug window: tabs above a single panel of rows that all pages share. Choosing a tab
 * runs TabSelected, which saves the index, clears the panel and calls the fill method that Pages
 * pairs with the tab. Entries therefore last only until the next choice, and what should outlast
 * it must go into Switches or a manager.
 */
namespace Skelmoor.Debugging;

/// <summary>Every state of the game in a few clicks. Each tab is a list of entries; only the developer build's profile leads here.</summary>
public sealed partial class DebugMenu : WindowMenu
{
    const float Rim = 12, Height = 300;

    public DebugRows Rows { get; private set; } = null!;
    public Tabs Tabs { get; private set; } = null!;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.None;

    static Settings.LocalSaveData Switches => Settings.Instance.LocalSave;

    /// <summary>
    /// The order is that of the tabs, and the saved index counts by it, so a page put in the middle
    /// changes which tab opens next time.
    /// </summary>
    public (string Name, Action<DebugRows> Fill)[] Pages =>
    [
        ("Goods", AddGoods), ("Progress", AddProgress), ("Switches", AddSwitches), ("Tools", AddTools), ("Services", AddServices),
        ("Offers", AddOffers), ("Rewards", AddRewards), ("Units", AddUnitLevels), ("Events", AddWeeklyEvent), ("Clock", AddLocalTime),
    ];

    protected override void Build(SceneObject content)
    {
        const float inner = DebugRows.Width + 8;
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -6, inner + 2 * Rim, Height + 30);
        Rows = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -32, inner, Height - 30).Add<DebugRows>();
        Tabs = window.AddRect("tabs", TextAnchor.UpperLeft, Rim + 4, -32, 0, 0).Object.Add<Tabs>();
        foreach (var (name, _) in Pages)
            Tabs.AddTab(name, 52);
        window.AddSentence($"v.{Game.ApplicationVersionLong}  {BuildNumber.Date}", TextAnchor.LowerLeft, Rim + 4, 20, TextColorPalette.Note);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
        // Subscribed before Chosen is set, so that the first choice already fills the panel; Rows
        // must exist by then.
        Tabs.Changed += TabSelected;
        // Brings a saved index into range: with ten pages, 12 becomes 9.
        Tabs.Chosen = Math.Clamp(Switches.LastDebugTabIndex, 0, Pages.Length - 1);
    }

    void TabSelected(int index)
    {
        Switches.LastDebugTabIndex = index;
        Rows.Clear();
        Pages[index].Fill(Rows);
    }

    static void Toast(string text) => WarningMessageManager.ShowMessage(text);

    /// <summary>A screen that takes the menu's place.</summary>
    static void Open<T>(Action<T>? init = null) where T : CommonMenu =>
        MenuManager.Instance.Present(init, MenuManager.PresentMenuOptions.HideAllMenus);

    /// <summary>
    /// The action is handed to the scene loader and not run here; without one the map is simply
    /// loaded again.
    /// </summary>
    static void ReloadMap(Action? between = null) => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map, between);
}
