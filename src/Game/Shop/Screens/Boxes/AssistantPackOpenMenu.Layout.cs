/*
 * Builds the screen once in OnCreate, from back to front, and connects the events of the box and
 * the chests to the steps of the menu. PrepareStage resets the stage and colours it for boxType,
 * so Init must have set the box before Show runs. As the opening goes on, the menu calls ShowHint
 * to name the next tap and Flash when the box bursts.
 */
namespace Skelmoor;

/// <summary>The layout: a dark room with shelves, lit in the colour of the box.</summary>
public sealed partial class AssistantPackOpenMenu
{
    /// <summary>
    /// Room tints the shelves, Light the glow and the rays. PrepareStage indexes this directly, so
    /// a box type without an entry throws there.
    /// </summary>
    static readonly Dictionary<Shop.Box, (Color Room, Color Light)> boxColors = new()
    {
        [Shop.Box.Shop_Box1] = (Color.FromHex("1f4658"), Color.FromHex("ffe0a0")),
        [Shop.Box.LegBox] = (Color.FromHex("4a2c6e"), Color.FromHex("ffcb45")),
        [Shop.Box.HWBox] = (Color.FromHex("3a2440"), Color.FromHex("ff8a2e")),
    };

    CanvasGroup group = null!;
    Image shelves = null!, glow = null!, rotatingLight = null!;
    Graphic whiteFlash = null!;
    Button customFullscreenButton = null!;
    AnimatedBox animatedBox = null!;
    ChestPlace chestPlace = null!;
    Caption title = null!, hint = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        group = Object.Add<CanvasGroup>();

        var background = Object.AddStretched("background").Object;
        background.Add(new ImageWithoutTexture { Color = Color.FromHex("14111f") });
        // Lies behind everything and fills the screen, so a tap beside the chests also continues
        // to the next step.
        customFullscreenButton = background.Add(new Button { Clicked = OnFullscreenCloseButtonClicked });

        var sheet = Object.AddSheet();
        shelves = sheet.AddIcon("boxes/shelves", TextAnchor.MiddleCenter, 0, 20, scale: 2.7f);
        glow = sheet.AddFittedImage(Assets.GetSprite("ui/glow"), TextAnchor.MiddleCenter, 0, 0, size: 460);
        rotatingLight = sheet.AddRays(Assets.GetSprite("ui/light-rays"), TextAnchor.MiddleCenter, 0, 0, size: 440);

        var stage = sheet.AddRect("stage", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        animatedBox = AnimatedBox.Add(stage);
        animatedBox.Opened += OnBoxOpened;
        chestPlace = ChestPlace.Add(stage);
        chestPlace.AllChestsOpened += OnAllChestsOpened;

        title = Object.AddBanner("", TextAnchor.UpperLeft, 8, -7, size: 15, width: 176, height: 26);
        // The banner lies over the fullscreen button and would otherwise swallow taps.
        title.Object.Parent.Require<Image>().IsRaycastTarget = false;

        var hintPlace = sheet.AddRect("hint", TextAnchor.LowerCenter, 0, 16, 0, 0).Object;
        hint = hintPlace.AddCaption("", TextAnchor.MiddleCenter, 0, 0, maxWidth: 400, size: 12);
        // The pulse scales the place and not the caption, and runs on while the hint is empty.
        hintPlace.TweenScale(1.08f, 0.6f).WithEase(Ease.InOutSine).WithYoyo();
        // Added last so that it covers the whole stage, and lets taps through because it stays
        // there while transparent.
        whiteFlash = Object.AddStretched("flash").Object.Add(new ImageWithoutTexture { IsRaycastTarget = false });
    }

    void PrepareStage()
    {
        var (room, light) = boxColors[boxType];
        shelves.Color = room;
        glow.Color = light.WithAlpha(0.45f);
        rotatingLight.Color = light.WithAlpha(0.3f);
        // The last two digits are an alpha of 0, so the flash stays unseen until Flash raises it
        // to 0.75.
        whiteFlash.Color = Color.FromHex("fff7e600");
        title.Text = Texts.GetUpper($"gui.menu.shop.productTitle.{ProductsManager.GetBoxProductId(boxType)}");
        // With the keyboard, a player can open the next box before all cards of the last one have left.
        chestPlace.SendLeavingCards();
        // Both stay hidden until their step: ShowBox activates the box after the fade-in, and
        // CoAnimateChestPlace the chests after the burst. Deactivating the box also stops its
        // animation.
        chestPlace.Object.Active = false;
        animatedBox.Object.Active = false;
        ShowHint(null);
    }

    /// <summary>Flashes, and dims the light behind the box, because the cards have their own.</summary>
    void Flash()
    {
        const float seconds = 0.45f;
        whiteFlash.Color = whiteFlash.Color.WithAlpha(0.75f);
        whiteFlash.TweenAlpha(0, seconds);
        // The lights dim over 0.9 s, twice as long as the white fades. They stay dim, the glow at
        // 0.16 instead of 0.45, until PrepareStage sets them again for the next box.
        glow.TweenAlpha(0.16f, 2 * seconds);
        rotatingLight.TweenAlpha(0.06f, 2 * seconds);
    }

    /// <param name="step">the action of the next tap; null for none</param>
    void ShowHint(string? step) => hint.Text = step == null ? "" : Texts.GetUpper("gui.menu.pack." + step);
}
