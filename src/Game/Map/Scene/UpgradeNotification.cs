namespace Skelmoor;

/// <summary>
/// The marks on the map's buttons that say there is something to do behind them. They hang on nearly all that the player owns, so
/// they are asked a few times a second in place of listening to every manager.
/// </summary>
public sealed class UpgradeNotification : Component, IFrame
{
    const double SecondsBetweenLooks = 0.25;

    readonly List<(SceneObject Mark, Func<bool> IsDue)> marks = [];
    double nextLook;

    /// <summary>The red one, on the button's corner: something is new.</summary>
    public void AddNewMark(GreenButton button, Func<bool> isDue) =>
        Add(button.Face.AddNewMark(TextAnchor.UpperRight, -5, -3).Object, isDue);

    /// <summary>The green one: a level can be bought.</summary>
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
