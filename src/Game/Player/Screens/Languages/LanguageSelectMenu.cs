using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>All languages that this machine can display, by their own names. Choosing another one reloads the scene.</summary>
public sealed class LanguageSelectMenu : CommonMenu
{
    const float Width = 420, Margin = 12, Edge = 2, Gap = 3;

    /// <summary>Room for the six rows of the twelve languages.</summary>
    const float ViewHeight = 6 * LanguageSelectPanel.Height + 7 * Gap + 2 * Edge;

    const float PanelWidth = (Width - 2 * Margin - 2 * Edge - 3 * Gap) / 2;

    const float FadeOutSeconds = 0.1f, DarkenSeconds = 0.5f;

    /// <summary>Always in English, for players who can't read the current language.</summary>
    const string Header = "CHOOSE LANGUAGE";

    readonly List<LanguageSelectPanel> panels = [];
    Image fadeImage = null!;
    CanvasGroup mainContent = null!;
    ScrollRect scroller = null!;
    GridLayout itemPanelsParent = null!;

    /// <summary>The black curtain that closes in front of everything before the scene is reloaded.</summary>
    ImageWithoutTexture fadeFg = null!;

    protected internal override Image? FadeImage => fadeImage;

    public IReadOnlyList<LanguageSelectPanel> Panels => panels;

    protected override void OnCreate()
    {
        fadeImage = Object.AddStretched("fade").Object.Add<Image>();
        base.OnCreate();
        mainContent = Object.AddStretched("content").Object.Add<CanvasGroup>();

        var window = mainContent.Object.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, ViewHeight + 40);
        var tray = window.AddSunkenPanel(TextAnchor.LowerCenter, 0, Margin + 3, Width - 2 * Margin, ViewHeight);
        scroller = tray.AddVerticalList(new Padding(Edge));
        scroller.AddScrollbar();
        scroller.Object.Add<ScrollRectWatchDog>();

        itemPanelsParent = scroller.Content.Object.Add(new GridLayout
        {
            CellSize = new Vector2(PanelWidth, LanguageSelectPanel.Height),
            Spacing = new Vector2(Gap),
            Padding = new Padding(Gap),
            Constraint = GridConstraint.FixedColumnCount,
            ConstraintCount = 2,
        });
        scroller.Content.Object.Add(new SizeFitter { Height = SizeFit.Preferred });

        window.AddTitle(Header);
        window.AddCloseButton().Clicked = RaiseMenuClosed;
        fadeFg = Object.AddStretched("curtain").Object.Add(new ImageWithoutTexture { Color = Color.Black.WithAlpha(0) });
        fadeFg.Object.Active = false;
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    /// <summary>Scrolls to the top, and fills the list on the first call. Call before each showing.</summary>
    public void Init()
    {
        scroller.NormalizedPosition = Vector2.UnitY;
        if (panels.Count == 0)
            this.RunRoutineOnSceneObject(CoCreatePanels());
    }

    IEnumerator<float> CoCreatePanels()
    {
        // The screen appears first, because the panels load the fonts of all languages.
        yield return Timing.WaitForFrame;

        // Init may have been called twice in that frame.
        if (panels.Count > 0)
            yield break;

        for (var code = LanguageCode.en; code < LanguageCode.Count; code++)
        {
            if (FontsController.CanShow(code))
                CreateItemPanel(code, code == LocalizationManager.Instance.CurrentLanguageCode);
        }
    }

    void CreateItemPanel(LanguageCode languageCode, bool isHighlighted)
    {
        var panel = LanguageSelectPanel.Add(itemPanelsParent.Object, PanelWidth);
        panel.Init(languageCode, isHighlighted);
        panel.PanelClicked += OnPanelPressed;
        panels.Add(panel);
    }

    void OnPanelPressed(LanguageSelectPanel panel)
    {
        if (panel.LanguageCode == LocalizationManager.Instance.CurrentLanguageCode)
            RaiseMenuClosed();
        // Both enums have the same values.
        else
            AnimateLanguageChange((Language)panel.LanguageCode);
    }

    /// <summary>Fades to black, then changes the language and reloads the scene.</summary>
    void AnimateLanguageChange(Language language)
    {
        Lock();
        mainContent.TweenOpacity(0, FadeOutSeconds).On(TweenClock.Unscaled);
        fadeFg.Object.Active = true;

        fadeFg.TweenAlpha(1, DarkenSeconds).WithEase(Ease.OutQuad).On(TweenClock.Unscaled).OnComplete(() =>
        {
            Settings.Instance.ChangeLanguage(language);
            DeviceSettings.Save();
            SceneSwitcher.Instance.ReloadScene();
        });
    }

    public override void Hide()
    {
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }
}
