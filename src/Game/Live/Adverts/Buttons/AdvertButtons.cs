namespace Skelmoor;

public static class AdvertButtons
{
    /// <summary>Adds a yellow button with a radio as its icon, and the price under its text. It needs at least 122 x 46 units.</summary>
    public static GreenButton AddAdvertButton(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float width, float height, float size = 12)
    {
        // The icon is on the left. The text and, below it, the price share the rest of the width.
        float iconSize = size * 2.6f;
        const float textY = 5.5f;
        float priceY = -size * 0.35f - 3;

        var button = parent.AddYellowButton(text, anchor, x, y, width, height, size);
        button.Face.AddIcon("items/item_radio", TextAnchor.MiddleLeft, iconSize * 0.64f, 0, scale: size / 12);

        var caption = (Caption)button.Text;
        caption.Rect.AnchoredPosition = new Vector2(iconSize / 2, textY);
        caption.AvailableWidth = width - iconSize - 16;

        var price = button.Face.AddPlainCaption(
            Texts.Get("advert.price"), TextAnchor.MiddleCenter,
            iconSize / 2, priceY, width - iconSize - 12, TextColorPalette.OnPaper);
        button.IsAdvert = true;
        button.Object.Add(new AdvertCountdown { Button = button, Price = price });
        return button;
    }
}
