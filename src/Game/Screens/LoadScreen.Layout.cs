namespace Skelmoor;

public sealed partial class LoadScreen
{
    /// <summary>Width of the light when all is loaded, and the least that shows its rounded ends.</summary>
    const float FullLight = 238, ThinnestLight = 9;

    const float LightHeight = 19;

    static readonly Color dim = Color.FromHex("8a6542"), bright = Color.FromHex("ffe0a0"), roll = Color.FromHex("120d14");
    static readonly Color red = Color.FromHex("b5402f"), brown = Color.FromHex("4a3128");

    Camera camera = null!;
    DuskStop dusk = null!;
    SpriteRenderer farewell = null!;
    Rect light = null!;
    TextV2 darkWords = null!, brightWords = null!, notice = null!, debugText = null!;
    SceneObject button = null!;
    string tip = "";

    protected override void OnCreate()
    {
        Object.Layer = SceneLayers.Interface;
        camera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.Interface, Order = SceneLayers.Interface });
        farewell = Object.Add<SpriteRenderer>();
        dusk = new SceneObject("dusk stop", Object) { Layer = SceneLayers.Interface }.Add(new DuskStop { Camera = camera });
        dusk.Front.AddLogo(1);
        AddBlind(dusk.Front);
        AddNotice(dusk.Front);
        AddButton(dusk.Front);
        debugText = dusk.Front.AddText("", BMFont.FontFamily.Arial10, 10, TextAnchor.UpperLeft, 40, -6, 300, 14);
        debugText.Object.Active = !Game.IsProduction;
    }

    /// <summary>The same words twice: the bright ones show only where the light has come.</summary>
    void AddBlind(SceneObject parent)
    {
        var blind = parent.AddImage("ui/load-blind", TextAnchor.LowerLeft, 108, 156, 246, 27).Object;
        darkWords = AddWords(blind.AddRect("dark", TextAnchor.LowerLeft, 4, 4, FullLight, LightHeight).Object, dim);
        light = blind.AddRect("light", TextAnchor.LowerLeft, 4, 4, ThinnestLight, LightHeight);
        light.Object.Add<ClipRect>();
        light.Object.AddStretched("glow").Object.Add(new Image { Sprite = Assets.GetSprite("ui/bar-fill-blind") });
        brightWords = AddWords(light.Object, bright);
    }

    static TextV2 AddWords(SceneObject parent, Color color)
    {
        var words = parent.AddText("", BMFont.FontFamily.Impact15, 15, TextAnchor.LowerLeft, 0, 0, FullLight, LightHeight, palette: 0);
        words.Alignment = TextAnchor.MiddleCenter;
        (words.Color, words.OutlineColor) = (color, roll);
        return words;
    }

    void AddNotice(SceneObject parent)
    {
        var paper = parent.AddImage("ui/panel-paper", TextAnchor.LowerCenter, 0, 9, 336, 26).Object;
        string title = LocalizationManager.Instance.Get("gui.loading.notice");
        paper.AddText(title, BMFont.FontFamily.Impact15, 10, TextAnchor.MiddleLeft, 14, 0, 60, 14, palette: 0).Color = red;
        var tips = LocalizationManager.Instance.GetLoadingTips();
        tip = tips[Random.Shared.Next(tips.Count)];
        notice = paper.AddText(tip, BMFont.FontFamily.Arial10, 10, TextAnchor.MiddleLeft, 52, 0, 278, 14, palette: 0);
        notice.Color = brown;
    }

    void AddButton(SceneObject parent)
    {
        var plate = parent.AddImage("ui/button-green", TextAnchor.LowerCenter, 0, 46, 164, 48);
        string caption = LocalizationManager.Instance.Get("network.retry");
        plate.Object.AddText(caption, BMFont.FontFamily.Impact30, 24, TextAnchor.MiddleCenter, 0, 3, 160, 30, TextColorPalette.OnGreen);
        plate.Object.Add(new Button { Clicked = () => ButtonClicked?.Invoke() });
        button = plate.Object;
        button.Active = false;
    }
}
