namespace Skelmoor;

/// <summary>Creates bars: for currencies, progress and health.</summary>
public static class Bars
{
    /// <summary>Adds a bar with an owned amount. The icon overlaps the left end.</summary>
    /// <param name="icon">such as "icons/award_coins"</param>
    public static CountingText AddAmountBar(
        this SceneObject parent, string icon, int amount, TextAnchor anchor, float x, float y, float width,
        int paletteIndex = Colors.CoinsPaletteIndex)
    {
        var amountBar = parent.AddEmptyAmountBar(anchor, x, y, width);
        amountBar.AddAmountBarIcon(icon);
        var text = amountBar.AddBold("", TextAnchor.MiddleCenter, 8, 0.5f, size: 10, paletteIndex);
        return text.Object.Add(new CountingText { Amount = amount });
    }

    public static SceneObject AddEmptyAmountBar(this SceneObject parent, TextAnchor anchor, float x, float y, float width)
    {
        var amountBar = parent.AddRect("amount bar", anchor, x, y, width, 18).Object;
        amountBar.AddStretched("bar", new Padding(6, 0, 0, 0)).Object.Add(new Image { Sprite = Assets.GetSprite("ui/currency-bar") });
        return amountBar;
    }

    public static Image AddAmountBarIcon(this SceneObject amountBar, string icon) =>
        amountBar.AddIcon(icon, TextAnchor.MiddleLeft, 8, 1, scale: 1.3f);

    /// <summary>Adds a plus sign, which means that a tap on the bar offers more.</summary>
    public static Image AddAmountBarPlus(this SceneObject amountBar)
    {
        var plate = amountBar.AddIcon("ui/button-round", TextAnchor.MiddleRight, -4, 0.4f, scale: 0.5f);
        plate.IsRaycastTarget = true;
        plate.Object.AddIcon("ui/glyph-plus", TextAnchor.MiddleCenter, 0, 1.2f, scale: 0.62f);
        return plate;
    }

    /// <summary>Adds a bar whose fill shows an amount.</summary>
    /// <param name="kind">the fill: water, rage, star, xp or go</param>
    public static FillBar AddBar(
        this SceneObject parent, string kind, string label, TextAnchor anchor, float x, float y, float width, float height, float size = 10)
    {
        const float border = 2.25f;
        var frame = parent.AddImage("ui/bar-frame", anchor, x, y, width, height).Object;
        var fill = frame.AddImage("ui/bar-fill-" + kind, TextAnchor.MiddleLeft, border, 0, 0, height - 2 * border);
        var bar = frame.Add(new FillBar { Fill = fill, Border = border });
        bar.Label = frame.AddBold(label, TextAnchor.MiddleCenter, 0, 0, size);
        return bar;
    }

    public static FillBar WithIcon(this FillBar bar, string icon, float scale)
    {
        bar.Icon = bar.Object.AddIcon(icon, TextAnchor.MiddleLeft, 0, 0.5f, scale);
        return bar;
    }

    /// <summary>Adds a unit's health bar: green for people, red for zombies.</summary>
    /// <param name="kind">human or zombie</param>
    public static FillBar AddHealthBar(
        this SceneObject parent, string kind, TextAnchor anchor, float x, float y, float width = 20, float height = 5)
    {
        const float border = 1;
        var frame = parent.AddImage("ui/health-frame", anchor, x, y, width, height).Object;
        var fill = frame.AddImage("ui/health-fill-" + kind, TextAnchor.MiddleLeft, border, 0, 0, height - 2 * border);
        return frame.Add(new FillBar { Fill = fill, Border = border, MinFillWidth = 4, Value = 1 });
    }
}
