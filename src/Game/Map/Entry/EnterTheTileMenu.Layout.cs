namespace Skelmoor;

/// <summary>The layout: the tile on the left; its name, reward and button on the right; a tip below the window.</summary>
public abstract partial class EnterTheTileMenu
{
    public const float Width = 420;
    protected const float ColumnWidth = 216, ButtonHeight = 52;
    const float Height = 232, Margin = 14, Top = 22;
    const float PictureWidth = 168;

    /// <summary>How much thicker the window's lower rim is than the others.</summary>
    const float ExtraLowerRim = 3;

    Image imageTile = null!;
    HintPanel hint = null!;

    /// <summary>
    /// How a subclass changes the layout. Between: extra height between name and reward. FromReward: height taken from the reward's panel.
    /// </summary>
    protected virtual (float Between, float FromReward) HeightAdjustments => default;

    float InnerHeight => Height + HeightAdjustments.Between - Top - Margin - ExtraLowerRim;

    protected SceneObject Window { get; private set; } = null!;

    /// <summary>The panel that shows the tile.</summary>
    protected SceneObject Picture { get; private set; } = null!;

    /// <summary>The right half of the window.</summary>
    protected SceneObject Column { get; private set; } = null!;

    protected TextV2 TextCaption { get; private set; } = null!;
    protected TextV2 TextName { get; private set; } = null!;
    protected RewardPanel RewardPanel { get; private set; } = null!;
    protected GreenButton ButtonOK { get; private set; } = null!;

    /// <summary>Adds the main button at the bottom of the column.</summary>
    protected abstract GreenButton AddButtonOK();

    protected override void Build(SceneObject content)
    {
        var sheet = content.AddSheet();
        // a higher window also moves up, to leave room for the tip below it
        Window = sheet.AddWindow(
            TextAnchor.MiddleCenter, 0, 2 + 0.11f * HeightAdjustments.Between, Width, Height + HeightAdjustments.Between);
        AddPicture();
        AddColumn();
        hint = HintPanel.Add(sheet, TipsManager.EntryContext, TextAnchor.LowerCenter, 0, 12, Width);
        TextCaption = Window.AddTitle("", width: 210);
        ButtonClose = Window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void AddPicture()
    {
        Picture = Window.AddRaisedPanel(TextAnchor.UpperLeft, Margin, -Top, PictureWidth, InnerHeight);
        var light = Picture.AddStretched("light", new Padding(3, 3, 3, 5)).Object;
        light.Add<ClipRect>();
        light.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleCenter, 0, 0, scale: 2.4f);
        imageTile = light.AddIcon("map/tile1", TextAnchor.MiddleCenter, 0, 2, scale: 1.12f);
    }

    void AddColumn()
    {
        Column = Window.AddRect("column", TextAnchor.UpperRight, -Margin, -Top, ColumnWidth, InnerHeight).Object;
        TextName = Column.AddCaption("", TextAnchor.UpperLeft, 2, -11, ColumnWidth - 16, size: 17);

        var tray = Column.AddSunkenPanel(TextAnchor.LowerCenter, 0, ButtonHeight + 6, ColumnWidth, 94 - HeightAdjustments.FromReward);
        tray.AddBold(Texts.Get("quest.reward").ToLocalUpper(), TextAnchor.UpperLeft, 10, -13, size: 12, TextColorPalette.Title);

        var rewardRect = tray.AddRect("reward", TextAnchor.MiddleCenter, 0, -7, 0, 0);
        rewardRect.Pivot = new Vector2(0.5f);
        RewardPanel = rewardRect.Object.Add<RewardPanel>();
        RewardPanel.ToggleInfoClicked += OnToggleInfoClicked;
        ButtonOK = AddButtonOK();
        ButtonOK.RequireGlow = true;
        ButtonOK.Clicked = OnButtonOKClicked;
    }
}
