namespace Skelmoor;

/// <summary>Adds small pictures to the interface, positioned by their middle: icons, stars, marks. Pointers pass through them.</summary>
public static class Icons
{
    public static Image AddIcon(this SceneObject parent, string spriteName, TextAnchor anchor, float x, float y, float scale = 1)
    {
        var icon = parent.AddImage(spriteName, anchor, x, y);
        icon.IsRaycastTarget = false;
        icon.Rect.Pivot = new Vector2(0.5f);
        icon.Rect.SizeDelta *= scale;
        return icon;
    }

    /// <summary>Adds a picture scaled to fit a square of this size.</summary>
    public static Image AddFittedImage(this SceneObject parent, Sprite? sprite, TextAnchor anchor, float x, float y, float size)
    {
        var square = parent.AddRect("picture", anchor, x, y, size, size);
        square.Pivot = new Vector2(0.5f);
        return square.Object.Add(new Image { Sprite = sprite, PreservesAspect = true, IsRaycastTarget = false });
    }

    /// <summary>Adds coloured rays that rotate behind a reward.</summary>
    public static Image AddRays(this SceneObject parent, Sprite? light, TextAnchor anchor, float x, float y, float size)
    {
        var rays = parent.AddFittedImage(light, anchor, x, y, size);
        Rotate(rays);
        return rays;
    }

    static void Rotate(Image rays) => rays.Object.TweenAngle(-360, seconds: 36).WithEase(Ease.Linear).WithLoops().On(TweenClock.Unscaled);

    public static string GetSpriteName(InGameCurrencies currency) => "icons/award_" + currency.ToString().ToLowerInvariant();

    /// <summary>Adds a star, or an empty one that the player can still win.</summary>
    public static Image AddStar(this SceneObject parent, bool isWon, TextAnchor anchor, float x, float y, float scale = 1) =>
        parent.AddIcon(isWon ? "ui/star-full" : "ui/star-empty", anchor, x, y, scale);

    /// <summary>Adds a mark for something new.</summary>
    public static Image AddNewMark(this SceneObject parent, TextAnchor anchor, float x, float y, float scale = 0.86f) =>
        parent.AddIcon("ui/mark-new", anchor, x, y, scale);

    /// <summary>Adds a red disc with the number of new items to the corner of a button.</summary>
    public static RedNotification AddCountBadge(this SceneObject parent, int count, TextAnchor anchor, float x, float y)
    {
        var notification = RedNotification.Template.Create(parent).Require<RedNotification>();
        notification.Text = $"{count}";
        notification.Rect.AnchorTo(anchor, x, y);
        notification.Rect.Pivot = new Vector2(0.5f);
        return notification;
    }

    /// <summary>Adds a light with rotating rays behind a person or a reward.</summary>
    public static void AddLight(this SceneObject parent, Color color, TextAnchor anchor, float x, float y, float scale = 1)
    {
        var glow = parent.AddIcon("ui/glow", anchor, x, y, scale);
        var rays = parent.AddIcon("ui/light-rays", anchor, x, y, scale);
        glow.Color = color.WithAlpha(0.5f);
        rays.Color = color.WithAlpha(0.35f);
        Rotate(rays);
    }
}
