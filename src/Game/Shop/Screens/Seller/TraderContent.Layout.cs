namespace Skelmoor;

/// <summary>The seller and his balloon are on the left. The wares and the crafting panel share the space beside them.</summary>
public sealed partial class TraderContent
{
    public const float Height = 150;

    /// <summary>The height while the seller is locked: only the awning, with a note on it.</summary>
    const float ClosedHeight = 30;

    const float CounterHeight = 42, ButtonHeight = 32, ButtonsY = 3;

    /// <summary>The width for which the stall's contents are laid out. Only tiled pictures are wider.</summary>
    const float LayoutWidth = 520;

    static readonly string[] waresOnShelf = ["item_fizzy", "item_radio", "item_glue", "item_flank", "item_drug", "item_powder"];
    static readonly string[] waresOnCounter = ["item_bread", "item_stew", "item_chocolate", "item_brush", "item_blood"];

    Rect wares = null!, workshop = null!, shutter = null!;
    SceneObject closedNote = null!, balloon = null!, sellerButtons = null!, backButton = null!;
    TextV2 balloonText = null!;
    GreenButton sellButton = null!;
    TraderCraftPanel craftPanel = null!;

    public static TraderContent Add(SceneObject parent, CommonMenu parentMenu, float width) =>
        parent.AddRect("stall", TextAnchor.UpperCenter, 0, 0, width, Height).Object.Add(new TraderContent { ParentMenu = parentMenu });

    protected override void OnCreate()
    {
        float width = Object.Rect.SizeDelta.X;
        Object.Add<ClipRect>();
        Object.AddImage("stall/wall", TextAnchor.LowerCenter, 0, 0, width, Height - 6).Tiled = true;

        var background = AddLayer("background");
        background.AddLight(Color.FromHex("ffd890"), TextAnchor.MiddleLeft, 60, 6, scale: 1.2f);
        AddTrader(background);
        wares = AddWares(AddLayer("wares"));
        workshop = AddLayer("workshop").Rect;

        var shutterImage = Object.AddImage("stall/shutter", TextAnchor.LowerCenter, 0, Height, width, Height - CounterHeight);
        shutterImage.Tiled = true;
        shutter = shutterImage.Rect;
        Object.AddImage("stall/counter", TextAnchor.LowerCenter, 0, 0, width, CounterHeight).Tiled = true;
        Object.AddImage("stall/awning", TextAnchor.UpperCenter, 0, 6, width, 35).Tiled = true;
        AddClosedNote();

        var front = AddLayer("foreground");
        AddBalloon(front);
        AddButtons(front);
        craftPanel = workshop.Object.Add(new TraderCraftPanel { ParentMenu = ParentMenu, Counter = front });
        craftPanel.CraftAnimationStarted += () => balloon.Active = false;
        craftPanel.CraftAnimationFinished += Refresh;
    }

    void AddClosedNote()
    {
        closedNote = Object.AddStretched("closed").Object;
        var note = closedNote.AddPaper(TextAnchor.MiddleCenter, 0, -1, 420, 24);
        note.AddSentence(Texts.Get("menu.trader.hello"), TextAnchor.MiddleCenter, 0, 1, width: 410, TextColorPalette.OnPaper);
    }

    void AddBalloon(SceneObject front)
    {
        balloon = front.AddImage("ui/balloon", TextAnchor.LowerLeft, 116, 52, 132, 64).Object;
        balloon.AddIcon("ui/balloon-arrow-left", TextAnchor.MiddleLeft, -2.5f, -4);
        balloonText = balloon.AddSentence("", TextAnchor.MiddleCenter, 0, 1, width: 118, TextColorPalette.OnPaper);
    }

    void AddButtons(SceneObject front)
    {
        sellerButtons = front.AddStretched("buttons").Object;

        string sellText = Texts.GetUpper("menu.trader.sell"), craftText = Texts.GetUpper("menu.craft.craft");
        sellButton = sellerButtons.AddGreenButton(sellText, TextAnchor.LowerLeft, 268, ButtonsY, 116, ButtonHeight, size: 15);
        sellButton.Clicked = OnSellButtonPressed;

        var craftButton = sellerButtons.AddBlueButton(craftText, TextAnchor.LowerLeft, 392, ButtonsY, 116, ButtonHeight, size: 15);
        craftButton.Clicked = () => AnimateCraftModeSwitch(toCraft: true, immediate: false);

        string backText = Texts.GetUpper("menu.craft.backToStore");
        var back = front.AddBlueButton(backText, TextAnchor.LowerLeft, 132, ButtonsY, 116, ButtonHeight, size: 15);
        back.Clicked = () => AnimateCraftModeSwitch(toCraft: false, immediate: false);
        backButton = back.Object;
    }

    SceneObject AddLayer(string name) => Object.AddRect(name, TextAnchor.LowerCenter, 0, 0, LayoutWidth, Height).Object;

    static void AddTrader(SceneObject layer)
    {
        var body = layer.AddRect("trader", TextAnchor.LowerLeft, 56, 16, 0, 0).Object;
        body.Scale = new Vector2(2.2f);
        body.Add(new Animator { Figure = Figures.Get("trader") }).Play(Animator.Hash("Idle"));
        body.Add<FigureRenderer>();
    }

    static Rect AddWares(SceneObject layer)
    {
        var icons = Game.RewardResources.ItemIcons;
        layer.AddImage("stall/shelf", TextAnchor.LowerLeft, 272, 72, 232, 14);

        foreach (var (i, id) in waresOnShelf.Index())
            layer.AddFittedImage(icons.GetSprite(id), TextAnchor.LowerLeft, 296 + 37 * i, 98, size: 28);

        foreach (var (i, id) in waresOnCounter.Index())
            layer.AddFittedImage(icons.GetSprite(id), TextAnchor.LowerLeft, 304 + 42 * i, 53, size: 30);

        return layer.Rect;
    }

    /// <param name="progress">from 0 for the wares to 1 for the crafting machine, which rises from behind the counter</param>
    void SlideLayers(float progress)
    {
        wares.AnchoredPosition = new Vector2(0, progress * Height);
        workshop.AnchoredPosition = new Vector2(0, (progress - 1) * Height);
        wares.Object.Active = progress < 1;
        workshop.Object.Active = progress > 0;
    }
}
