/*
 * Builds the balloon's fixed contents: an arrow, two paragraphs, a pulsing icon in the corner and,
 * between the paragraphs, one section for each Selection value. OnCreate fills the fields that
 * Show, Hide and the cost setters rely on. Show then picks a section by its index and calls
 * ReserveSpaceForPicture to fit the height.
 */
namespace Skelmoor;

public sealed partial class BalloonAppear
{
    const float Width = 264, Margin = 14, TextHeight = 84, PictureHeight = 66;
    const float TextScale = 1.2f;
    const TextAnchor Middle = TextAnchor.MiddleCenter;

    CanvasGroup canvasGroup = null!;
    TextV2 descTop = null!, descBottom = null!;
    TextV2 rageBarText = null!, textBarrelHireCost = null!, textMinigunRageCost = null!;
    SectionSelector selector = null!;

    /// <summary>The picture that explains the final wave. Its lesson makes it blink.</summary>
    public Image ImageFinalWave { get; private set; } = null!;

    /// <summary>Adds the balloon, initially hidden, above the driver's head, where it covers no unit on the road.</summary>
    public static BalloonAppear AddTo(SceneObject menu)
    {
        var container = menu.AddImage("ui/balloon", TextAnchor.LowerLeft, 30, 162, Width, TextHeight).Object;
        var balloon = container.Add<BalloonAppear>();
        container.Active = false;
        return balloon;
    }

    protected override void OnCreate()
    {
        canvasGroup = Object.Add(new CanvasGroup { BlocksRaycasts = false });
        Object.AddImage("ui/balloon-arrow-down", TextAnchor.LowerLeft, 76, -7);
        descTop = AddParagraph(TextAnchor.UpperCenter, -10);
        descBottom = AddParagraph(TextAnchor.LowerCenter, 14);
        selector = Object.AddRect("pictures", Middle, 0, 2, 0, 0).Object.Add<SectionSelector>();
        AddPictures();

        var continueIcon = Object.AddIcon("ui/glyph-chevron", TextAnchor.LowerRight, -14, 1);
        continueIcon.Color = Color.FromHex("ffc14d");
        // Runs on unscaled time, as the balloon is also shown while the battle is paused.
        continueIcon.Object.TweenScale(1.3f, 0.4f).WithYoyo().On(TweenClock.Unscaled);
    }

    void AddPictures()
    {
        // the selector's sections have the order of the enumeration
        selector.Object.AddRect(nameof(Selection.Empty), Middle, 0, 0, 0, 0);

        // GetValues returns the values in ascending order and ToDictionary creates the icons in
        // that order, at once. So Barrel, value 1, becomes the section after Empty, value 0, as
        // Show's cast to an index requires. A new value also needs a picture of the same name
        // under "lessons/".
        var pictures = Enum.GetValues<Selection>().Where(it => it != Selection.Empty)
            .ToDictionary(it => it, it => selector.Object.AddIcon("lessons/" + it, Middle, 0, 0));
        ImageFinalWave = pictures[Selection.FinalWave];
        textBarrelHireCost = AddNumber(pictures[Selection.Barrel], WaterManager.Resource.Rage, -24);
        textMinigunRageCost = AddNumber(pictures[Selection.RageButton], WaterManager.Resource.Rage, -24);
        rageBarText = AddNumber(pictures[Selection.RageBar], WaterManager.Resource.Rage, -22);

        // Any amount would do here.
        AddNumber(pictures[Selection.WaterBar], WaterManager.Resource.Water, -22).Text = $"{WaterManager.MaxWater / 2}";
    }

    static TextV2 AddNumber(Image picture, WaterManager.Resource resource, float y) =>
        picture.Object.AddBold("", Middle, 6, y, size: 10, Colors.GetResourceColorPaletteIndex(resource));

    TextV2 AddParagraph(TextAnchor anchor, float y)
    {
        // The width is divided by the scale applied below, so that the scaled text fits between
        // the margins: (264 - 28) / 1.2 is about 197, which is drawn 236 wide.
        var paragraph = Object.AddSentence("", anchor, 0, y, (Width - 2 * Margin) / TextScale, TextColorPalette.OnPaper);
        paragraph.Object.Scale *= TextScale;
        // Show activates the object before it writes the texts, and types the bottom paragraph
        // only after the top one, so enabling must not start the typing.
        paragraph.Object.Add(new TextV2Typer { DontPrintOnEnable = true });
        return paragraph;
    }

    /// <summary>
    /// The height is 84 without a picture and 84 + 66 = 150 with one.
    /// </summary>
    void ReserveSpaceForPicture(bool hasPicture) =>
        Object.Rect.SizeDelta = new Vector2(Width, TextHeight + (hasPicture ? PictureHeight : 0));
}
