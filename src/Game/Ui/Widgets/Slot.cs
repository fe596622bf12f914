/*
 * Shows an item's tray and the picture in it, using two images that must be supplied on creation.
 * Filling the slot and hinting at what fits share one private method, which sets the state, and
 * with it the tray's sprite, before it changes the picture's sprite, size and opacity.
 */
namespace Skelmoor;

/// <summary>A tray that contains an item or is empty.</summary>
public sealed class Slot : Component
{
    public enum SlotState { Empty, Filled, Ready }

    public const float Size = 33;

    SlotState state;

    public required Image Tray { get; init; }
    public required Image Picture { get; init; }

    public SlotState State
    {
        get => state;
        set
        {
            state = value;
            // The sprite's name is built from the enum member: Filled loads "ui/slot-filled",
            // while Empty loads plain "ui/slot". A new or renamed state needs a sprite to match.
            Tray.Sprite = Assets.GetSprite(value == SlotState.Empty ? "ui/slot" : "ui/slot-" + value.ToString().ToLowerInvariant());
        }
    }

    public void Fill(string spriteName, float scale = 1) => Show(SlotState.Filled, spriteName, scale, alpha: 1);

    /// <summary>Empties the slot, and shows a faint picture of what fits.</summary>
    public void ShowHint(string spriteName, float scale = 1) => Show(SlotState.Empty, spriteName, scale, alpha: 0.45f);

    void Show(SlotState state, string spriteName, float scale, float alpha)
    {
        State = state;
        Picture.SetSprite(Assets.GetSprite(spriteName));
        Picture.Rect.SizeDelta *= scale;
        Picture.Color = Color.White.WithAlpha(alpha);
    }
}
