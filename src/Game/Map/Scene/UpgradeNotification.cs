namespace Skelmoor;

/// <summary>
/// Shows marks on the map's buttons. Their conditions may depend on anything the player owns, so they are checked a few times per second.
/// </summary>
public sealed class UpgradeNotification : Component, IFrameHandler
{
    const double CheckIntervalSeconds = 0.25;

    readonly List<(SceneObject Mark, Func<bool> IsDue)> marks = [];
    double nextCheck;

    /// <summary>Adds the red mark for something new.</summary>
    public void AddNewMark(GreenButton button, Func<bool> isDue) =>
        Add(button.Face.AddNewMark(TextAnchor.UpperRight, -5, -3).Object, isDue);

    /// <summary>Adds the green mark for an affordable upgrade.</summary>
    public void AddUpgradeMark(GreenButton button, Func<bool> isDue) =>
        Add(button.Face.AddIcon("ui/glyph-up", TextAnchor.UpperRight, -6, -4, scale: 1.2f).Object, isDue);

    public void Add(SceneObject mark, Func<bool> isDue)
    {
        marks.Add((mark, isDue));
        mark.Active = isDue();
    }

    public void OnFrame()
    {
        if (Clock.Unscaled < nextCheck)
            return;

        nextCheck = Clock.Unscaled + CheckIntervalSeconds;
        foreach (var (mark, isDue) in marks)
            mark.Active = isDue();
    }
}
