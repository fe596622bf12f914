namespace Skelmoor.Engine;

/// <summary>For keys that go from button to button: finds the one that lies next in a direction.</summary>
public static class Neighbours
{
    /// <summary>A unit aside counts as much as that many straight on.</summary>
    const float Aside = 2.5f;

    /// <summary>A larger one is no button to go to, but "press anywhere".</summary>
    const float LargestShare = 0.5f;

    /// <param name="from">none is the middle of the picture, from where the nearest one counts, wherever it lies</param>
    /// <param name="direction">one step to the left, right, up or down</param>
    public static Selectable? Find(SceneObject? from, Vector2 direction)
    {
        var start = from is { RectOrNull: not null, Canvas.Camera: not null } ? AreaOf(from) : (Area?)null;
        Selectable? nearest = null;
        float least = float.MaxValue;
        foreach (var button in Scene.Roots.SelectMany(static root => root.GetInChildren<Selectable>()))
        {
            if (button.Object == from || !button.IsReachable && !button.IsScrolledAway)
                continue;
            var area = AreaOf(button.Object);
            if (area.Width * area.Height > LargestShare * Screen.Width * Screen.Height)
                continue;
            float distance = start is { } known
                ? Distance(known, area, direction)
                : (area.Middle - new Vector2(Screen.Width, Screen.Height) / 2).Length();
            if (distance < least)
                (nearest, least) = (button, distance);
        }
        return nearest;
    }

    /// <summary>Infinite for what doesn't lie that way.</summary>
    static float Distance(Area from, Area to, Vector2 direction)
    {
        int along = direction.X != 0 ? 0 : 1, across = 1 - along;
        var way = to.Middle - from.Middle;
        float ahead = way[along] * direction[along];
        // What lies beside a tall neighbour is not above it.
        float gap = ahead - (from.Size[along] + to.Size[along]) / 2;
        if (ahead <= 0 || gap < -Math.Min(from.Size[along], to.Size[along]) / 2)
            return float.PositiveInfinity;
        float aside = Math.Max(0, MathF.Abs(way[across]) - (from.Size[across] + to.Size[across]) / 2);
        // Among those that lie straight ahead the one in line is meant.
        return Math.Max(0, gap) + Aside * aside + MathF.Abs(way[across]) / 10;
    }

    /// <summary>The thing's place in the picture.</summary>
    static Area AreaOf(SceneObject thing)
    {
        var camera = thing.CanvasCamera;
        var (a, b) = (camera.ToScreen(thing.Rect.ToWorld(Vector2.Zero)), camera.ToScreen(thing.Rect.ToWorld(Vector2.One)));
        var (low, high) = (Vector2.Min(a, b), Vector2.Max(a, b));
        return new Area(low.X, low.Y, high.X, high.Y);
    }
}
