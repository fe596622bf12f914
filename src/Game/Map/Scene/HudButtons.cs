namespace Skelmoor;

/// <summary>Tracks the screen areas of the map HUD's buttons and texts, for objects that must not be hidden by them.</summary>
public sealed class HudButtons : Component, IFrame
{
    const double SecondsBetweenLooks = 0.5;

    readonly List<Selectable> buttons = [];
    readonly List<Area> areas = [];
    readonly List<TextV2> words = [];
    double nextLook;

    public required IReadOnlyList<SceneObject> Panels { get; init; }

    /// <summary>The areas of all buttons and texts, in pixels.</summary>
    public IReadOnlyList<Area> Areas => areas;

    /// <summary>Whether a button or text overlaps this area.</summary>
    public bool LieOver(Area place)
    {
        for (int i = 0; i < areas.Count; i++)
        {
            if (areas[i].Within(place) is { Width: > 0, Height: > 0 })
                return true;
        }
        return false;
    }

    public void OnFrame()
    {
        if (Clock.Unscaled >= nextLook)
        {
            nextLook = Clock.Unscaled + SecondsBetweenLooks;
            FindAll();
        }
        areas.Clear();
        foreach (var text in words)
        {
            if (text.Running && text.Object.Canvas?.Camera is { } camera && text.LettersArea is { Width: > 0 } letters)
                areas.Add(OnScreen(letters, camera));
        }
        foreach (var button in buttons)
        {
            if (!button.Running || button.Object.Canvas?.Camera is not { } camera)
                continue;
            areas.Add(OnScreen(button.Object.Rect.Area.Through(button.Object.World), camera));
        }
    }

    void FindAll()
    {
        buttons.Clear();
        words.Clear();
        foreach (var panel in Panels)
        {
            buttons.AddRange(panel.GetInChildren<Selectable>());
            words.AddRange(panel.GetInChildren<TextV2>());
        }
    }

    /// <summary>Converts an area to screen pixels.</summary>
    public static Area OnScreen(Area area, Camera camera)
    {
        var low = camera.ToScreen(new(area.Left, area.Bottom));
        var high = camera.ToScreen(new(area.Right, area.Top));
        return new Area(low.X, low.Y, high.X, high.Y);
    }
}
