namespace Skelmoor;

/// <summary>The layout: the hills and the road with its milestones scroll in front of a fixed sky.</summary>
public sealed partial class StarsRewardMenu
{
    const float Width = 604, Height = 284, Margin = 13;

    /// <summary>Length of the road before the first section, and after the last milestone.</summary>
    const float StartLength = 36, EndLength = 76;

    ScrollRect barPartsScroll = null!;
    Rect bus = null!;
    TextV2 starsLabel = null!, explanation = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -26, Width, Height);
        var panel = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -Margin, Width - 2 * Margin, Height - 48);
        barPartsScroll = panel.AddHorizontalList(new Padding(2));
        barPartsScroll.ValueChanged = OnScrollRectValueChanged;
        // Only a drag stops the automatic scrolling: a player who clicks on and on collects one reward after the other.
        barPartsScroll.Object.Add<DragEvents>().BeginDrag += _ => StopAutoScroll();
        AddSky(barPartsScroll.Object);
        AddRoad(barPartsScroll.Content);

        explanation = window.AddSentence("", TextAnchor.LowerCenter, 0, 23, paletteIndex: TextColorPalette.Note);
        window.Add<PointerEvents>().PointerDown += _ => ClosePreviousDescriptionBalloon();
        window.AddTitle(Texts.GetUpper("menu.StarsRewardMenu.Title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    static void AddSky(SceneObject view)
    {
        const float height = 190;
        var sky = view.AddImage("stage/part0", TextAnchor.UpperCenter, 0, 0, Width, height);
        // behind the scrolling hills and road
        sky.Object.SiblingIndex = 0;

        // scaled like the sky, because the clouds' positions are given in pixels of its picture
        var clouds = new SceneObject("clouds", sky.Object)
        {
            Position = new(-Width / 2, -height, 0),
            Scale = new Vector2(Width, height) / sky.Sprite!.Size,
        };
        MovingScenery.Create(clouds, sky.Sprite, piecePositions: [0], origin: default);
    }

    void AddRoad(Rect content)
    {
        var roadObject = content.Object;
        var scenery = roadObject.AddStretched("scenery").Object;
        float x = StartLength;
        foreach (var milestone in Road.RoadElements)
        {
            var part = StarsProgressBarPart.Add(roadObject, milestone, x, ToggleDescription, ClosePreviousDescriptionBalloon);
            spawnedBarParts.Add(part);
            x = part.MilestoneX;
        }

        float length = x + EndLength;
        content.SizeDelta = new Vector2(length, 0);
        scenery.AddImage("stage/part1", TextAnchor.LowerLeft, 0, 52, length, 120).Tiled = true;
        scenery.AddImage("stage/road", TextAnchor.LowerLeft, 0, -90, length, 152).Tiled = true;

        bus = roadObject.AddRect("bus", TextAnchor.LowerLeft, 0, 26, 0, 0);
        var body = bus.Object.AddIcon("icons/menu_garage", TextAnchor.MiddleCenter, 0, 2, scale: 1.75f);
        body.Rect.TweenAnchoredY(3, 0.3f).WithYoyo();

        var tag = bus.Object.AddImage("ui/price-tag", TextAnchor.MiddleCenter, 0, -17, 40, 15).Object;
        tag.AddStar(isWon: true, TextAnchor.MiddleLeft, 6, 0.5f, scale: 0.42f);
        starsLabel = tag.AddBold("", TextAnchor.MiddleCenter, 5, 0, size: 11, Colors.CoinsPaletteIndex);
    }
}
