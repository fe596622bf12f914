namespace Skelmoor.Debugging;

/// <summary>The developer menu: any state of the game in a few clicks. Opened from the profile in developers' games.</summary>
public sealed class DebugMenu : WindowMenu
{
    const float Margin = 12, Height = 300;

    /// <summary>The pages with a tab, in order.</summary>
    static readonly (string Name, Func<DebugPanel> Create)[] tabPanels =
    [
        ("Goods", () => new GoodsPanel()), ("Progress", () => new ProgressPanel()),
        ("Switches", () => new SwitchesPanel()), ("Tools", () => new ToolsPanel()),
        ("Services", () => new ServicesPanel()), ("Offers", () => new DebugMenuDiscounts()),
        ("Rewards", () => new DebugMenuRewards()), ("Units", () => new DebugMenuUpgradeUnits()),
        ("Events", () => new WeeklyEventDebugMenu()), ("Clock", () => new DebugMenuLocalTime()),
    ];

    /// <summary>The pages without a tab, which are opened from other pages.</summary>
    static readonly (string Name, Func<DebugPanel> Create)[] otherPanels =
    [
        ("Damage", () => new DebugMenuDPS()), ("Fonts", () => new DebugMenuFonts()),
        ("Sync", () => new DebugMenuSync()), ("Decks", () => new DebugMenuDecks()),
        ("Skins", () => new DebugMenuSkinOffer()),
    ];

    Tabs tabs = null!;
    DebugPanel? panel;
    string openPanelName = "";

    public DebugRows Rows { get; private set; } = null!;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.None;

    public static IEnumerable<string> PanelNames => tabPanels.Concat(otherPanels).Select(it => it.Name);

    protected override void Build(SceneObject content)
    {
        const float innerWidth = DebugRows.DefaultWidth + 8;
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -6, innerWidth + 2 * Margin, Height + 30);
        Rows = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -32, innerWidth, Height - 30).Add<DebugRows>();
        tabs = window.AddRect("tabs", TextAnchor.UpperLeft, Margin + 4, -32, 0, 0).Object.Add<Tabs>();
        foreach (var (name, _) in tabPanels)
            tabs.AddTab(name, width: 52);

        window.AddSentence($"v.{Game.ApplicationVersionLong}  {BuildNumber.Date}",
            TextAnchor.LowerLeft, Margin + 4, 20, paletteIndex: TextColorPalette.Note);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
        tabs.Changed += TabSelected;

        int last = Settings.Instance.LocalSave.LastDebugTabIndex;
        tabs.SelectedIndex = last >= 0 && last < tabPanels.Length ? last : 0;
    }

    void TabSelected(int index)
    {
        // a page without a tab has been opened
        if (index < 0)
            return;

        Settings.Instance.LocalSave.LastDebugTabIndex = index;
        Open(tabPanels[index]);
    }

    public void Open(string name)
    {
        if (name == openPanelName)
            return;

        int tab = Array.FindIndex(tabPanels, it => it.Name == name);
        // selecting a tab opens its page
        tabs.SelectedIndex = tab;

        if (tab < 0)
            Open(otherPanels.Single(it => it.Name == name));
    }

    void Open((string Name, Func<DebugPanel> Create) next)
    {
        panel?.Close();
        openPanelName = next.Name;
        panel = next.Create();
        panel.Open(this);
        Rows.ScrollToTop();
    }

    /// <summary>Shows a long text on its own page.</summary>
    public void ShowText(string text)
    {
        tabs.SelectedIndex = -1;
        openPanelName = "";
        Rows.Clear();
        Rows.Lines(text);
        Rows.ScrollToTop();
    }

    public override void Show()
    {
        // refill the page, because the game has changed since it was closed
        panel?.Close();
        panel?.Open(this);
        base.Show();
    }

    public override void Hide()
    {
        panel?.Close();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        panel?.Close();
        base.OnDestroy();
    }
}
