namespace Skelmoor;

/// <summary>Adds level badges, price tags and item slots.</summary>
public static class BadgesTagsAndSlots
{
    /// <summary>Adds a level badge centred on (x, y).</summary>
    public static LevelBadge AddLevelBadge(
        this SceneObject parent, int level, TextAnchor anchor, float x, float y,
        LevelBadge.BadgeKind kind = LevelBadge.BadgeKind.Plain, float scale = 1)
    {
        var shield = parent.AddIcon("ui/badge-level-plain", anchor, x, y, 0.86f * scale);
        var number = shield.Object.AddCaption(
            "", TextAnchor.MiddleCenter, 0, 0.3f * scale, maxWidth: 9 * scale, size: 10 * scale, TextColorPalette.OwnColors);
        return shield.Object.Add(new LevelBadge { Shield = shield, Number = number, Level = level, Kind = kind });
    }

    /// <summary>Adds a price tag centred on (x, y), and returns its text.</summary>
    public static TextV2 AddPriceTag(
        this SceneObject parent, string icon, int amount, TextAnchor anchor, float x, float y, int paletteIndex = Colors.WaterPaletteIndex)
    {
        var tag = parent.AddImage("ui/price-tag", anchor, x, y, 34, 12);
        tag.Rect.Pivot = new Vector2(0.5f);
        tag.IsRaycastTarget = false;
        tag.Object.AddIcon(icon, TextAnchor.MiddleLeft, 7, 0.6f, scale: 0.72f);
        return tag.Object.AddBold($"{amount}", TextAnchor.MiddleCenter, 5, 0, size: 10, paletteIndex);
    }

    /// <summary>Adds a slot for one item, 33 units wide at its default scale.</summary>
    public static Slot AddSlot(this SceneObject parent, Slot.SlotState state, TextAnchor anchor, float x, float y, float scale = 1)
    {
        var slot = parent.AddRect("slot", anchor, x, y, Slot.Size * scale, Slot.Size * scale).Object;
        // Scaled as a whole, so that a larger slot has a thicker rim.
        var tray = slot.AddImage("ui/slot", TextAnchor.MiddleCenter, 0, 0, Slot.Size, Slot.Size);
        tray.Object.Scale = new Vector2(scale);

        var picture = slot.AddRect("picture", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object.Add(new ImageEx { IsRaycastTarget = false });
        return slot.Add(new Slot { Tray = tray, Picture = picture, State = state });
    }
}
