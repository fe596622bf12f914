/*
 * Builds the screen in two layers: the wheel with its lever and hints, and the prize with its dim,
 * chests and claim button, which stay inactive at first. Build must run before the other methods,
 * because it fills the fields they use. HideControls and ShowDim then lead from the first layer to
 * the second.
 */
namespace Skelmoor;

/// <summary>The wheel in the middle of a tent, with the lever on its right and a notice on its left.</summary>
public sealed partial class RouletteMenu
{
    ChestPlace chestPlace = null!;
    Graphic dim = null!;
    SceneObject buttonBack = null!, arrow = null!;
    GreenButton buttonClaim = null!;

    protected override void Build(SceneObject content)
    {
        AddCover();

        var sheet = content.AddSheet();
        sheet.AddIcon("roulette/tent", TextAnchor.MiddleCenter, 0, 0, scale: 2.7f);
        sheet.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, 0, -6, scale: 4.2f);
        Controller = RouletteController.Add(sheet, 0, -6);
        // The check is passed as a method, not as a value, because its answer changes once the
        // wheel is spun.
        Lever = RouletteLever.Add(sheet, 222, 0, IsRotationAvailable);
        Lever.LeverSnappedManual += OnLeverSnappedManual;
        Lever.DisabledPositionReached += () =>
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.roulette.spent"), showTime: 0.5f);
        AddHints(sheet);
        content.AddScreenTitle(Texts.GetUpper(RouletteManager.FeatureID), width: 150);

        var back = content.AddBackButton(TextAnchor.LowerLeft, 8, 8);
        back.Clicked = RaiseMenuClosed;
        // Kept for HideControls, and because CanLeaveByTappingBar reads whether it is active.
        buttonBack = back.Object;
        AddPrize(content);
    }

    void AddHints(SceneObject sheet)
    {
        const float width = 132;
        var notice = sheet.AddPaper(TextAnchor.MiddleCenter, -226, 6, width, 76);
        notice.Angle = 2;
        notice.AddPaperHeading(Texts.Get("gui.menu.roulette.pull"), TextAnchor.UpperLeft, 10, -16, width - 20);
        notice.AddSentence(Texts.Get(RouletteManager.FeatureID + ".description"),
            TextAnchor.UpperLeft, 10, -27, width - 20, TextColorPalette.OnPaper);

        var sign = sheet.AddIcon("ui/glyph-up", TextAnchor.MiddleCenter, 264, 52, scale: 1.8f);
        arrow = sign.Object;
        arrow.Angle = 180;
        sign.Rect.TweenAnchoredY(22, 0.5f).WithEase(Ease.InOutSine).WithYoyo();
    }

    void AddPrize(SceneObject content)
    {
        dim = content.AddStretched("dim").Object.Add(new ImageWithoutTexture { Color = Color.FromHex("140f1a00") });
        // A tap on the dim does the same as the claim button: it opens the next chest, or closes
        // the menu when all are open.
        dim.Object.Add(new Button { Clicked = OnButtonClaimClicked });
        // While this is inactive and the claim button too, MainButton is null, so keys pull the
        // lever.
        dim.Object.Active = false;

        var sheet = content.AddSheet();
        buttonClaim = sheet.AddGreenButton(Texts.GetUpper("quest.claim"), TextAnchor.LowerCenter, 0, 14, 150, 48, size: 20);
        buttonClaim.Clicked = OnButtonClaimClicked;
        buttonClaim.Object.Active = false;
        chestPlace = ChestPlace.Add(sheet);
        chestPlace.Object.Scale = new Vector2(1.2f);
        chestPlace.AllChestsOpened += () => buttonClaim.Object.Active = true;
    }

    /// <summary>
    /// Used both after a pull and when the menu opens with a prize pending. It also blocks leaving
    /// by the bars.
    /// </summary>
    void HideControls()
    {
        buttonBack.Active = false;
        arrow.Active = false;
    }

    void ShowDim()
    {
        dim.Object.Active = true;
        dim.TweenAlpha(DimAlpha, DimSeconds);
    }
}
