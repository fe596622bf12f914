namespace Skelmoor;

/// <summary>Makes objects on the road tappable. Does nothing in a battle that isn't drawn.</summary>
static class TapArea
{
    /// <summary>Height of the middle of the area over the ground.</summary>
    const float Height = 10;

    /// <summary>Adds an area that responds as soon as it is touched.</summary>
    /// <param name="size">in units</param>
    public static void AddTo(SceneObject parent, float size, Action onTouch) => Add(parent, size)?.PointerDown += _ => onTouch();

    /// <summary>Adds an area that responds when the finger is lifted. Returns null if the battle isn't drawn.</summary>
    public static SceneObject? AddButtonTo(SceneObject parent, float size, Action onClick)
    {
        var events = Add(parent, size);
        events?.PointerClick += pointer =>
        {
            // A tap that places an item beside a barrel mustn't blow up the barrel.
            bool isPlacingItem = GameController.Instance.HudOrNull?.UnitsPanel is { } cards && cards.IsPlacingAt(pointer.Position);
            if (!isPlacingItem)
                onClick();
        };
        return events?.Object;
    }

    static PointerEvents? Add(SceneObject parent, float size)
    {
        if (GameController.Instance.BattleEffects.Camera is not { } camera)
            return null;

        // Loot is drawn over other things on the road, so a tap on both is for the loot.
        int order = parent.Get<Renderer>()?.Order ?? 0;
        var area = new SceneObject("tap", parent);
        area.Add(new Canvas { IsWorldSpace = true, Camera = camera, Order = order });
        area.Rect.SizeDelta = new Vector2(size);
        area.Rect.AnchoredPosition = new Vector2(0, Height);
        area.Add(new Image { Color = Color.Clear });

        return area.Add<PointerEvents>();
    }
}
