namespace Skelmoor;

public sealed partial class LoadScreen
{
    /// <summary>Width of the progress bar's light when everything is loaded, and the minimum that shows its rounded ends.</summary>
    const float MaxLightWidth = 238, MinLightWidth = 9;

    const float LightHeight = 19;

    const float MinPaperWidth = 336, TipX = 52, PaperMargin = 14;

    static readonly Color dim = Color.FromHex("8a6542"), bright = Color.FromHex("ffe0a0"), outlineColor = Color.FromHex("120d14");
    static readonly Color red = Color.FromHex("b5402f");

    Camera camera = null!;
    StartBackdrop backdrop = null!;
    SpriteRenderer fadingPicture = null!;
    Rect light = null!, paper = null!;
    TextV2 darkText = null!, brightText = null!, notice = null!, debugText = null!;
    SceneObject button = null!;
    string tip = "";

    protected override void OnCreate()
    {
        Object.Layer = SceneLayers.Loading;
        camera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.Loading, Order = SceneLayers.Loading });
        fadingPicture = Object.Add<SpriteRenderer>();
        backdrop = new SceneObject("dusk stop", Object) { Layer = SceneLayers.Loading }.Add(new StartBackdrop { Camera = camera });

        StartBackdrop.AddLogo(backdrop.Front, scale: 1);
        AddProgressBar(backdrop.Front);
        AddNotice(backdrop.Front);
        AddButton(backdrop.Front);
        debugText = backdrop.Front.AddSentence("", TextAnchor.UpperLeft, 40, -12);
        debugText.Object.Active = !Game.IsProduction;
    }

    /// <summary>The text is added twice. The bright copy is visible only where the light has reached.</summary>
    void AddProgressBar(SceneObject parent)
    {
        var blind = parent.AddImage("ui/load-blind", TextAnchor.LowerLeft, 108, 156, 246, 27).Object;
        darkText = AddProgressText(blind.AddRect("dark", TextAnchor.LowerLeft, 4, 4, MaxLightWidth, LightHeight).Object, dim);
        light = blind.AddRect("light", TextAnchor.LowerLeft, 4, 4, MinLightWidth, LightHeight);
        light.Object.Add<ClipRect>();
        light.Object.AddStretched("glow").Object.Add(new Image { Sprite = Assets.GetSprite("ui/bar-fill-blind") });
        brightText = AddProgressText(light.Object, bright);
    }

    static TextV2 AddProgressText(SceneObject parent, Color color)
    {
        var label = parent.AddText(
            "", TextAnchor.LowerLeft, 0, 0, MaxLightWidth, LightHeight, BMFont.FontFamily.Impact15, size: 15, TextColorPalette.OwnColors);
        label.Alignment = TextAnchor.MiddleCenter;
        label.Color = color;
        label.OutlineColor = outlineColor;
        return label;
    }

    void AddNotice(SceneObject parent)
    {
        paper = parent.AddPaper(TextAnchor.LowerCenter, 0, 9, MinPaperWidth, 26).Rect;

        var heading = paper.Object.AddBold(
            Texts.Get("gui.loading.notice"), TextAnchor.MiddleLeft, PaperMargin, 0, size: 10, TextColorPalette.OwnColors);
        heading.Color = red;

        var tips = LocalizationManager.Instance.GetLoadingTips();
        tip = tips.GetRandomElement();
        notice = paper.Object.AddSentence(tip, TextAnchor.MiddleLeft, TipX, 0, paletteIndex: TextColorPalette.OnPaper);
        FitPaper();
    }

    /// <summary>Fits the paper to its text, with a minimum width.</summary>
    void FitPaper()
    {
        float width = TipX + notice.PreferredWidth + PaperMargin;
        paper.SizeDelta = paper.SizeDelta with { X = Math.Max(MinPaperWidth, width) };
    }

    void AddButton(SceneObject parent)
    {
        string caption = Texts.Get("network.retry");
        var retryButton = parent.AddGreenButton(caption, TextAnchor.LowerCenter, 0, 46, 164, 48);
        retryButton.Clicked = () => ButtonClicked?.Invoke();
        button = retryButton.Object;
        button.Active = false;
    }
}
