namespace Skelmoor;

/// <summary>
/// Moves a sign out from under the HUD's buttons, but not off its tile. If that isn't possible, the sign fades out, so that it doesn't
/// show through between a button's words.
/// </summary>
public sealed class ClearOfHud : Component, ILate
{
    /// <summary>Speed at which the sign moves and fades.</summary>
    const float Pull = 14;

    /// <summary>How far the sign may move from the tile's centre, where 1 is the edge.</summary>
    const float MostOffMiddle = 0.9f;

    Vector3 home;
    Vector2 offset;
    bool isCovered;

    public Vector2 Offset => offset;

    /// <summary>The size of the area that must be visible, in map units.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>Whether a covered sign fades out instead of moving, because it needn't be tapped.</summary>
    public bool Stays { get; init; }

    static MapController Controller => MapController.Instance;

    protected override void OnCreate() => home = Object.Position;

    public void OnLate()
    {
        var way = FindWayOut() - offset;
        float step = 1 - MathF.Exp(-Pull * Clock.Delta);
        var sign = Object.Require<CanvasGroup>();
        sign.Opacity = float.Lerp(sign.Opacity, isCovered ? 0 : 1, step);
        if (way == default)
            return;
        offset += way.Length() < 0.1f ? way : way * step;
        Object.Position = home + new Vector3(offset, 0);
    }

    /// <summary>Returns the offset to the nearest free place, or zero, and updates <see cref="isCovered"/>.</summary>
    Vector2 FindWayOut()
    {
        var camera = Controller.MainCamera;
        var middle = camera.ToScreen((Object.Parent.WorldPosition + home).AsVector2());
        var place = Area.Around(middle, Size * camera.Zoom);
        var hud = Controller.HudButtons;
        isCovered = hud.LieOver(place);
        if (Stays || !isCovered)
            return default;
        var screen = new Area(0, 0, Screen.Width, Screen.Height);
        Vector2? best = null;
        foreach (var button in hud.Areas)
        {
            Consider(new(button.Right - place.Left, 0));
            Consider(new(button.Left - place.Right, 0));
            Consider(new(0, button.Top - place.Bottom));
            Consider(new(0, button.Bottom - place.Top));
        }
        isCovered = best == null && hud.LieOver(Area.Around(place.Middle, Vector2.One));
        return best ?? default;

        void Consider(Vector2 pixels)
        {
            var way = pixels / camera.Zoom;
            if (best is { } shortest && way.Length() >= shortest.Length())
                return;
            var there = Area.Around(place.Middle + pixels, place.Size - Vector2.One);
            bool isInPicture = there.Within(screen) == there;
            if (IsOnTile(way) && isInPicture && !hud.LieOver(there))
                best = way;
        }
    }

    bool IsOnTile(Vector2 way)
    {
        var fromMiddle = home.AsVector2() + way - new Vector2(0, TileUtils.TileHeight / 2);
        float aside = MathF.Abs(fromMiddle.X) * 2 / TileUtils.TileWidth;
        float above = MathF.Abs(fromMiddle.Y) * 2 / TileUtils.TileHeight;
        return aside + above <= MostOffMiddle;
    }
}
