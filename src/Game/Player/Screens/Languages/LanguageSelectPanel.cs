namespace Skelmoor;

/// <summary>A language in the list, written in its own script. The font is only loaded while the list is visible.</summary>
public sealed class LanguageSelectPanel : Component
{
    public const float Height = 37;

    static readonly Color colorNormal = Color.FromHex("bebeae");
    static readonly Color colorHighlighted = Color.FromHex("929685");

    /// <summary>Whether <see cref="Init"/> has set the language. The panel is enabled earlier.</summary>
    bool panelInitComplete;

    /// <summary>Shows the language's name.</summary>
    public required TextV2 TextLanguage { get; init; }

    /// <summary>The background of selectable languages. The current one has a tick instead.</summary>
    public required Image Face { get; init; }

    public required Image Tick { get; init; }

    public LanguageCode LanguageCode { get; private set; }

    public event Action<LanguageSelectPanel> PanelClicked = delegate { };

    public static LanguageSelectPanel Add(SceneObject list, float width)
    {
        var row = list.AddPaper(TextAnchor.UpperLeft, 0, 0, width, Height);
        var face = row.AddStretched("face", new Padding(2, 2, 2, 4)).Object
            .Add(new Image { Sprite = row.Require<Image>().Sprite, IsRaycastTarget = false });
        var tick = row.AddIcon("ui/glyph-check", TextAnchor.MiddleRight, -20, 1);
        var name = row.AddSentence("", TextAnchor.MiddleCenter, 0, 1, paletteIndex: TextColorPalette.OnPaper);
        name.Object.Scale *= 1.5f;
        // InitFont sets the font of the panel's language, not of the player's.
        name.DenyFontReplacing = true;

        var panel = row.Add(new LanguageSelectPanel { TextLanguage = name, Face = face, Tick = tick });
        row.Add(new Button { Clicked = () => panel.PanelClicked(panel) });
        row.Add<OnClickSound>();

        return panel;
    }

    public void Init(LanguageCode languageCode, bool isHighlighted)
    {
        LanguageCode = languageCode;
        Object.Require<Image>().Color = isHighlighted ? colorHighlighted : colorNormal;
        Face.Object.Active = !isHighlighted;
        Tick.Object.Active = isHighlighted;
        panelInitComplete = true;
        InitFont();
    }

    void InitFont()
    {
        if (!panelInitComplete)
            return;

        TextLanguage.Font = FontsController.Instance
            .GetFont(FontsController.GetLibraryTypeByLanguageCode(LanguageCode), BMFont.FontFamily.Arial10);
        TextLanguage.Text = LocalizationManager.Instance.GetLanguageText(LanguageCode) ?? "";
    }

    protected override void OnEnable() => InitFont();

    protected override void OnDisable()
    {
        if (!panelInitComplete || !Game.Instance.Exists())
            return;

        // The text must not use a font that is about to be unloaded.
        TextLanguage.Font = FontsController.Instance.DefaultLibrary.Arial10;
        FontsController.Instance.TryUnloadLibrary(FontsController.GetLibraryTypeByLanguageCode(LanguageCode));
    }
}
