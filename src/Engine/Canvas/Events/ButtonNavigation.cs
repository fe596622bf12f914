namespace Skelmoor.Engine;

/// <summary>Finds the next button in a direction, for the arrow keys.</summary>
public static class ButtonNavigation
{
    /// <summary>Weight of the sideways distance when looking for the nearest button.</summary>
    const float SidewaysWeight = 2.5f;

    /// <summary>Buttons that cover a larger share of the screen are skipped: they mean "press anywhere".</summary>
    const float MaxScreenShare = 0.5f;

    /// <param name="from">where to start; null finds the button nearest to the middle of the screen, in any direction</param>
    /// <param name="direction">a unit vector to the left, right, up or down</param>
    public static Selectable? Find(SceneObject? from, Vector2 direction)
    {
        // A list is left only at its end, although a button outside may be nearer than one that is scrolled away.
        var list = from.Exists() ? from.GetInParents<ScrollRect>() : null;
        bool isAlongList = list != null && (direction.X != 0 ? list.Horizontal : list.Vertical);
        return (isAlongList ? Find(from, direction, [list!.Object]) : null) ?? Find(from, direction, Scene.Roots);
    }

    static Selectable? Find(SceneObject? from, Vector2 direction, IEnumerable<SceneObject> places)
    {
        bool hasStart = from is { RectOrNull: not null, Canvas.Camera: not null };
        Bounds? start = hasStart ? GetScreenBounds(from!) : null;
        var screenCenter = new Vector2(Screen.Width, Screen.Height) / 2;
        Selectable? nearest = null;
        float shortestDistance = float.MaxValue;
        foreach (var button in places.SelectMany(place => place.GetInChildren<Selectable>()))
        {
            bool canSelect = button.IsClickable || button.IsScrolledAway;
            if (button.Object == from || button.IsSkippedByKeys || !canSelect)
                continue;

            var area = GetScreenBounds(button.Object);
            if (area.Width * area.Height > MaxScreenShare * Screen.Width * Screen.Height)
                continue;

            float distance = start is { } known ? GetWeightedDistance(known, area, direction) : (area.Center - screenCenter).Length();
            if (distance < shortestDistance)
            {
                nearest = button;
                shortestDistance = distance;
            }
        }

        return nearest;
    }

    /// <summary>Returns the distance, with the sideways part weighted more; infinity if the other area isn't in that direction.</summary>
    static float GetWeightedDistance(Bounds from, Bounds to, Vector2 direction)
    {
        int along = direction.X != 0 ? 0 : 1;
        int across = 1 - along;
        var offset = to.Center - from.Center;
        float ahead = offset[along] * direction[along];
        float gap = ahead - (from.Size[along] + to.Size[along]) / 2;

        // Areas that overlap by more than half of the smaller one are side by side: a button beside a tall one isn't above it.
        bool areSideBySide = gap < -Math.Min(from.Size[along], to.Size[along]) / 2;
        if (ahead <= 0 || areSideBySide)
            return float.PositiveInfinity;

        float sideways = Math.Max(0, MathF.Abs(offset[across]) - (from.Size[across] + to.Size[across]) / 2);
        // Among several straight ahead, prefer the one whose middle is closest to the line.
        float misalignment = MathF.Abs(offset[across]) / 10;
        return Math.Max(0, gap) + SidewaysWeight * sideways + misalignment;
    }

    static Bounds GetScreenBounds(SceneObject target)
    {
        var camera = target.CanvasCamera;
        var corner = camera.ToScreen(target.Rect.ToWorld(Vector2.Zero));
        var oppositeCorner = camera.ToScreen(target.Rect.ToWorld(Vector2.One));
        var low = Vector2.Min(corner, oppositeCorner);
        var high = Vector2.Max(corner, oppositeCorner);
        return new Bounds(low.X, low.Y, high.X, high.Y);
    }
}
