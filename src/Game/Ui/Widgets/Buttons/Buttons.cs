namespace Skelmoor;

/// <summary>
/// Creates buttons. Green is for continuing and for a screen's main button; yellow for gifts and offers; blue for everything else; red for
/// what can't be undone.
/// </summary>
public static class Buttons
{
    /// <summary>Height of a button's lower edge, which is part of the button but not of its face.</summary>
    const float LowerEdgeHeight = 5;

    /// <summary>Space beside a caption.</summary>
    const float CaptionMargin = 8;

    public static GreenButton AddGreenButton(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float width, float height, float size = 24) =>
        parent.AddButton<GreenButton>("green", text, anchor, x, y, width, height, size, TextColorPalette.OnGreen);

    public static GreenButton AddYellowButton(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float width, float height, float size = 15) =>
        parent.AddButton<GreenButton>("yellow", text, anchor, x, y, width, height, size, TextColorPalette.OnYellow);

    public static GreenButton AddBlueButton(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float width, float height, float size = 15) =>
        parent.AddButton<GreenButton>("blue", text, anchor, x, y, width, height, size, TextColorPalette.OnBlue);

    public static GreenButton AddRedButton(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float width, float height, float size = 15) =>
        parent.AddButton<GreenButton>("red", text, anchor, x, y, width, height, size, TextColorPalette.OnRed);

    /// <summary>Adds the back button of a full-screen menu.</summary>
    public static BackButton AddBackButton(this SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddButton<BackButton>("blue", "", anchor, x, y, 84, 34, size: 15, TextColorPalette.OnBlue);

    static T AddButton<T>(
        this SceneObject parent, string color, string text, TextAnchor anchor, float x, float y, float width, float height, float size,
        int paletteIndex) where T : GreenButton, new()
    {
        var plate = parent.AddImage("ui/button-" + color, anchor, x, y, width, height).Object;
        var face = plate.AddStretched("face", new Padding(0, 0, 0, LowerEdgeHeight));
        var caption = face.Object.AddCaption(text, TextAnchor.MiddleCenter, 0, 0, width - 2 * CaptionMargin, size, paletteIndex);
        var button = plate.Add(new T { TransformToMove = face, Text = caption });
        button.SetSprites(Assets.GetSprite("ui/button-" + color), Assets.GetSprite($"ui/button-{color}-pressed"));
        return button;
    }

    /// <summary>Adds an icon before the caption, or in the middle of a button without one.</summary>
    public static GreenButton WithIcon(this GreenButton button, string icon, float scale = 1)
    {
        button.Icon = button.Face.AddIcon(icon, TextAnchor.MiddleCenter, 0, 0, scale);
        if (button.TextOrNull is Caption caption)
            caption.Icon = button.Icon;

        return button;
    }

    /// <summary>Adds the main button of a purchase. It only shows the price, and warns if the player can't pay.</summary>
    public static GreenButton AddPriceButton(
        this SceneObject parent, InGameCurrencies currency, int amount, TextAnchor anchor, float x, float y, float width, float height,
        float size = 24)
    {
        float iconScale = size * 0.079f;
        var button = parent.AddGreenButton("", anchor, x, y, width, height, size).WithIcon(Icons.GetSpriteName(currency), iconScale);
        button.CostNameplate = button.Text.Object.Add(new CostNameplate { DefaultPaletteIndex = button.Text.PaletteIndex });
        button.CostNameplate.SetCost(currency, amount);
        return button;
    }

    /// <summary>Changes the price on a button added by <see cref="AddPriceButton"/>.</summary>
    public static void ShowPrice(this GreenButton button, InGameCurrencies currency, int amount)
    {
        button.Icon.Sprite = Assets.GetSprite(Icons.GetSpriteName(currency));
        button.Icon.Object.Active = true;
        button.CostNameplate!.SetCost(currency, amount);
    }

    /// <summary>Shows a word instead of the price, while nothing with a price is selected.</summary>
    public static void ShowText(this GreenButton button, string word)
    {
        button.Icon.Object.Active = false;
        button.Text.Text = word;
    }

    /// <summary>Moves the caption to the left end, and adds a price at the right end.</summary>
    public static GreenButton WithPrice(this GreenButton button, string icon, int amount)
    {
        button.IsPriced = true;

        var caption = (Caption)button.Text;
        // All measures are in proportion to the letters.
        float size = caption.Size;
        float end = size * 0.65f;
        caption.Rect.AnchorTo(TextAnchor.MiddleLeft, end, 0);
        caption.Alignment = TextAnchor.MiddleLeft;
        caption.AvailableWidth = button.Object.Rect.Size.X - size * 3.45f;
        button.Face.AddIcon(icon, TextAnchor.MiddleRight, -size * 2.15f, 0, size * 0.07f).Rect.Pivot = new Vector2(0.5f);

        string price = FxMoneyFormatter.FormatMoney(amount, showPlusSign: false);
        button.AmountText = button.Face.AddBold(price, TextAnchor.MiddleRight, -end, 0, size, caption.PaletteIndex);
        return button;
    }

    /// <summary>Adds a round button with an icon, centred at x and y.</summary>
    public static GreenButton AddRoundButton(
        this SceneObject parent, string icon, TextAnchor anchor, float x, float y, float scale = 1, float iconScale = 1)
    {
        var button = parent.AddSpriteButton("ui/button-round", anchor, x, y, scale);
        button.Icon = button.Face.AddIcon(icon, TextAnchor.MiddleCenter, 0, 2.4f * scale, iconScale);
        return button;
    }

    static GreenButton AddSpriteButton(this SceneObject parent, string spriteName, TextAnchor anchor, float x, float y, float scale)
    {
        var plate = parent.AddIcon(spriteName, anchor, x, y, scale);
        plate.IsRaycastTarget = true;

        var button = plate.Object.Add(new GreenButton { TransformToMove = plate.Object.AddStretched("face") });
        button.SetSprites(Assets.GetSprite(spriteName), Assets.GetSprite(spriteName + "-pressed"));
        return button;
    }

    /// <summary>Adds a close button to a window's upper right corner.</summary>
    public static GreenButton AddCloseButton(this SceneObject window) =>
        window.AddRoundButton("ui/glyph-close", TextAnchor.UpperRight, -4, -6, scale: 1, iconScale: 1.05f);

    /// <summary>Adds an arrow button for the next item, pointing right.</summary>
    public static GreenButton AddNextButton(this SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddRoundButton("ui/glyph-chevron", anchor, x, y, scale: 1.3f, iconScale: 1.5f);

    /// <summary>Adds an arrow button for the previous item, pointing left.</summary>
    public static GreenButton AddPreviousButton(this SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var button = parent.AddNextButton(anchor, x, y);
        button.Icon.Object.Angle = 180;
        return button;
    }

    /// <summary>Adds a square button with its name on the lower edge, as at the edges of the map; x and y are its corner.</summary>
    public static GreenButton AddSquareButton(
        this SceneObject parent, string text, string icon, TextAnchor anchor, float x, float y, float iconScale = 1.2f)
    {
        const float size = 48;
        var center = new Vector2(x, y) + (new Vector2(0.5f) - anchor.ToPivot()) * size;
        var button = parent.AddSpriteButton("ui/button-square", anchor, center.X, center.Y, scale: 1);
        button.Icon = button.Face.AddIcon(icon, TextAnchor.MiddleCenter, 0, 4.5f, iconScale);
        button.Text = button.Face.AddCaption(text, TextAnchor.LowerCenter, 0, 3.5f, size - 4, size: 10);
        return button;
    }

    /// <summary>Adds a round on/off button with its name beside it, centred at x and y.</summary>
    public static SwitchButton AddSwitch(this SceneObject parent, string text, string icon, TextAnchor anchor, float x, float y)
    {
        var plate = parent.AddIcon("ui/button-round", anchor, x, y);
        plate.IsRaycastTarget = true;

        var face = plate.Object.AddStretched("face");
        return plate.Object.Add(new SwitchButton
        {
            TransformToMove = face,
            Icon = face.Object.AddIcon(icon, TextAnchor.MiddleCenter, 0, 2.4f, scale: 0.82f),
            OffIcon = face.Object.AddIcon("ui/glyph-off", TextAnchor.MiddleCenter, 0, 2.4f, scale: 0.78f),
            Text = plate.Object.AddBold(text, TextAnchor.MiddleLeft, 41, 4.7f, size: 12),
            StateText = plate.Object.AddSentence("", TextAnchor.MiddleLeft, 41, -9.2f),
        });
    }
}
