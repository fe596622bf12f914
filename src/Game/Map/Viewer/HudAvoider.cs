namespace Skelmoor;

/// <summary>
/// Moves a sign out from under the HUD's buttons, but not off its tile. If that isn't possible, the sign fades out, so that it doesn't
/// show through between a button's words.
/// </summary>
public sealed class HudAvoider : Component, ILateFrameHandler
{
    /// <summary>Speed at which the sign moves and fades.</summary>
    const float SmoothSpeed = 14;

    /// <summary>How far the sign may move from the tile's centre, where 1 is the edge.</summary>
    const float MaxCenterOffset = 0.9f;

    Vector3 originalPosition;
    Vector2 offset;

    /// <summary>Whether the sign is under a button and can't move away.</summary>
    bool isCovered;

    public Vector2 Offset => offset;

    /// <summary>The size of the area that must be visible, in map units.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>Whether a covered sign fades out instead of moving, because it needn't be tapped.</summary>
    public bool OnlyFades { get; init; }

    static MapController Controller => MapController.Instance;

    protected override void OnCreate() => originalPosition = Object.Position;

    public void OnLateFrame()
    {
        var remaining = FindFreeOffset() - offset;
        float step = 1 - MathF.Exp(-SmoothSpeed * Clock.DeltaTime);

        var sign = Object.Require<CanvasGroup>();
        sign.Opacity = float.Lerp(sign.Opacity, isCovered ? 0 : 1, step);

        if (remaining == default)
            return;

        offset += remaining.Length() < 0.1f ? remaining : remaining * step;
        Object.Position = originalPosition + new Vector3(offset, 0);
    }

    /// <summary>Returns the offset to the nearest free place, or zero, and updates <see cref="isCovered"/>.</summary>
    Vector2 FindFreeOffset()
    {
        var camera = Controller.MainCamera;
        var center = camera.ToScreen((Object.Parent.WorldPosition + originalPosition).AsVector2());
        var area = Bounds.FromCenter(center, Size * camera.Zoom);
        var hudAreas = Controller.HudAreas;
        isCovered = hudAreas.Overlaps(area);
        if (OnlyFades || !isCovered)
            return default;

        var screen = new Bounds(0, 0, Screen.Width, Screen.Height);
        Vector2? best = null;
        // the nearest free place is just beside a button: right, left, above or below
        foreach (var button in hudAreas.Areas)
        {
            Consider(new(button.Right - area.Left, 0));
            Consider(new(button.Left - area.Right, 0));
            Consider(new(0, button.Top - area.Bottom));
            Consider(new(0, button.Bottom - area.Top));
        }

        // a sign that can't move stays visible if only its rim is covered
        isCovered = best == null && hudAreas.Overlaps(Bounds.FromCenter(area.Center, Vector2.One));
        return best ?? default;

        void Consider(Vector2 pixelOffset)
        {
            var candidate = pixelOffset / camera.Zoom;
            if (best is { } shortest && candidate.Length() >= shortest.Length())
                return;

            // a pixel smaller, so that it doesn't overlap the button that it touches
            var shiftedArea = Bounds.FromCenter(area.Center + pixelOffset, area.Size - Vector2.One);
            bool isOnScreen = shiftedArea.Intersect(screen) == shiftedArea;
            if (IsOnTile(candidate) && isOnScreen && !hudAreas.Overlaps(shiftedArea))
                best = candidate;
        }
    }

    bool IsOnTile(Vector2 offset)
    {
        var fromCenter = originalPosition.AsVector2() + offset - new Vector2(0, TileUtils.TileHeight / 2);
        float horizontal = MathF.Abs(fromCenter.X) * 2 / TileUtils.TileWidth;
        float vertical = MathF.Abs(fromCenter.Y) * 2 / TileUtils.TileHeight;
        return horizontal + vertical <= MaxCenterOffset;
    }
}
