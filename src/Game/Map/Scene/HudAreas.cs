namespace Skelmoor;

/// <summary>Tracks the screen areas of the map HUD's buttons and texts, for objects that must not be hidden by them.</summary>
public sealed class HudAreas : Component, IFrameHandler
{
    const double CheckIntervalSeconds = 0.5;

    readonly List<Selectable> buttons = [];
    readonly List<Bounds> areas = [];
    readonly List<TextV2> texts = [];
    double nextCheck;

    public required IReadOnlyList<SceneObject> Panels { get; init; }

    /// <summary>The areas of all buttons and texts, in pixels.</summary>
    public IReadOnlyList<Bounds> Areas => areas;

    public bool Overlaps(Bounds area)
    {
        for (int i = 0; i < areas.Count; i++)
        {
            if (areas[i].Intersect(area) is { Width: > 0, Height: > 0 })
                return true;
        }

        return false;
    }

    public void OnFrame()
    {
        if (Clock.Unscaled >= nextCheck)
        {
            nextCheck = Clock.Unscaled + CheckIntervalSeconds;
            CollectElements();
        }

        areas.Clear();

        foreach (var text in texts)
        {
            if (text.IsActiveInScene && text.TextBounds is { Width: > 0 } area)
                AddArea(text.Object, area);
        }

        foreach (var button in buttons)
        {
            if (button.IsActiveInScene)
                AddArea(button.Object, button.Object.Rect.Bounds.Transform(button.Object.World));
        }
    }

    void AddArea(SceneObject element, Bounds area)
    {
        if (element.Canvas?.Camera is { } camera)
            areas.Add(ToScreen(area, camera));
    }

    void CollectElements()
    {
        buttons.Clear();
        texts.Clear();

        foreach (var panel in Panels)
        {
            buttons.AddRange(panel.GetInChildren<Selectable>());
            texts.AddRange(panel.GetInChildren<TextV2>());
        }
    }

    public static Bounds ToScreen(Bounds area, Camera camera)
    {
        var low = camera.ToScreen(new(area.Left, area.Bottom));
        var high = camera.ToScreen(new(area.Right, area.Top));
        return new Bounds(low.X, low.Y, high.X, high.Y);
    }
}
