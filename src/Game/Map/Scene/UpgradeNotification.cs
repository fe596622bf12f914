namespace Skelmoor;

/// <summary>
/// Shows marks on the map's buttons where something is to be done. Each is checked a few times a second, for it may depend on anything
/// that the player owns.
/// </summary>
public sealed class UpgradeNotification : Component, IFrame
{
    const double SecondsBetweenLooks = 0.25;

    readonly List<(SceneObject Mark, Func<bool> IsDue)> marks = [];
    double nextLook;

    /// <summary>Adds the red mark, on the button's corner: something is new.</summary>
    public void AddNewMark(GreenButton button, Func<bool> isDue) =>
        Add(button.Face.AddNewMark(TextAnchor.UpperRight, -5, -3).Object, isDue);

    /// <summary>Adds the green mark: a level can be bought.</summary>
    public void AddUpgradeMark(GreenButton button, Func<bool> isDue) =>
        Add(button.Face.AddIcon("ui/glyph-up", TextAnchor.UpperRight, -6, -4, 1.2f).Object, isDue);

    public void Add(SceneObject mark, Func<bool> isDue)
    {
        marks.Add((mark, isDue));
        mark.Active = isDue();
    }

    public void OnFrame()
    {
        if (Clock.Unscaled < nextLook)
            return;
        nextLook = Clock.Unscaled + SecondsBetweenLooks;
        foreach (var (mark, isDue) in marks)
            mark.Active = isDue();
    }
}
