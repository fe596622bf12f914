namespace Skelmoor;

/// <summary>Knows where on the screen the map's buttons and bars lie, for what has to keep clear of them.</summary>
public sealed class HudButtons : Component, IFrame
{
    const double SecondsBetweenLooks = 0.5;

    readonly List<Selectable> buttons = [];
    readonly List<Area> areas = [];
    double nextLook;

    public required IReadOnlyList<SceneObject> Panels { get; init; }

    /// <summary>The places of the buttons, in pixels.</summary>
    public IReadOnlyList<Area> Areas => areas;

    public void OnFrame()
    {
        if (Clock.Unscaled >= nextLook)
        {
            nextLook = Clock.Unscaled + SecondsBetweenLooks;
            buttons.Clear();
            foreach (var panel in Panels)
                buttons.AddRange(panel.GetInChildren<Selectable>());
        }
        areas.Clear();
        foreach (var button in buttons)
        {
            if (!button.Running || button.Object.Canvas?.Camera is not { } camera)
                continue;
            var area = button.Object.Rect!.Area.Through(button.Object.World);
            var (low, high) = (camera.ToScreen(new(area.Left, area.Bottom)), camera.ToScreen(new(area.Right, area.Top)));
            areas.Add(new Area(low.X, low.Y, high.X, high.Y));
        }
    }
}
