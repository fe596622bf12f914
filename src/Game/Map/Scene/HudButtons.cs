namespace Skelmoor;

/// <summary>Knows where on the screen the buttons and words of the map's HUD lie, for what has to keep clear of them.</summary>
public sealed class HudButtons : Component, IFrame
{
    const double SecondsBetweenLooks = 0.5;

    readonly List<Selectable> buttons = [];
    readonly List<Area> areas = [];
    readonly List<TextV2> words = [];
    double nextLook;

    public required IReadOnlyList<SceneObject> Panels { get; init; }

    /// <summary>The places of all buttons and words, in pixels.</summary>
    public IReadOnlyList<Area> Areas => areas;

    /// <summary>Whether a button or a word covers part of this place.</summary>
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

    /// <summary>Returns where on the screen an area lies, in pixels.</summary>
    public static Area OnScreen(Area area, Camera camera)
    {
        var low = camera.ToScreen(new(area.Left, area.Bottom));
        var high = camera.ToScreen(new(area.Right, area.Top));
        return new Area(low.X, low.Y, high.X, high.Y);
    }
}
