namespace Skelmoor;

/// <summary>Lets the player tap something that stands on the road. In a battle that isn't drawn it does nothing.</summary>
static class TapArea
{
    /// <summary>How high over the ground the middle of the area is.</summary>
    const float Height = 10;

    /// <summary>Adds an area that answers as soon as the finger is down.</summary>
    /// <param name="size">in units</param>
    public static void AddTo(SceneObject parent, float size, Action onTouch) => Add(parent, size)?.PointerDown += _ => onTouch();

    /// <summary>Adds an area that answers when the finger lets go. Returns null if the battle isn't drawn.</summary>
    public static SceneObject? AddButtonTo(SceneObject parent, float size, Action onClick)
    {
        var events = Add(parent, size);
        events?.PointerClick += _ => onClick();
        return events?.Object;
    }

    static PointerEvents? Add(SceneObject parent, float size)
    {
        if (GameController.Instance.BattleEffects.Camera is not { } camera)
            return null;
        var area = new SceneObject("tap", parent);
        area.Add(new Canvas { IsInWorld = true, Camera = camera });
        area.Rect.SizeDelta = new Vector2(size);
        area.Rect.AnchoredPosition = new Vector2(0, Height);
        area.Add(new Image { Color = Color.Clear });
        return area.Add<PointerEvents>();
    }
}
