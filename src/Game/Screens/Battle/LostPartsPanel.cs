namespace Skelmoor;

/// <summary>Shows which parts the bus has lost in a battle.</summary>
static class LostPartsPanel
{
    const float Width = 136, Height = 82, Margin = 3, PictureSize = 40;
    const int MaxNamedParts = 2;

    /// <summary>The parts that the bus has lost in the current battle.</summary>
    public static IReadOnlyList<CarPartId> LostParts =>
        GameController.Instance.LeftTeam.Base is BusBehaviour bus ? bus.LostParts : [];

    /// <summary>Adds the panel to the screen after a victory or a defeat, if the bus has lost anything.</summary>
    public static void AddIfAny(SceneObject sheet) => AddIfAny(sheet, 4, -126, LostParts);

    public static void AddIfAny(SceneObject parent, float x, float y, IReadOnlyList<CarPartId> lost)
    {
        if (lost.Count == 0)
            return;

        var paper = parent.AddPaper(TextAnchor.UpperLeft, x, y, Width, Height);
        paper.AddPaperHeading(Texts.Get("gui.menu.defeat.tornOff"), TextAnchor.UpperCenter, 0, -13, Width - 16);

        var kinds = lost.CountBy(it => it).ToList();
        float columnWidth = (Width - 2 * Margin) / kinds.Count;
        foreach (var (index, (part, count)) in kinds.Index())
        {
            var column = paper.AddRect($"{part}", TextAnchor.MiddleLeft, Margin + (index + 0.5f) * columnWidth, 0, 0, 0).Object;
            var sprite = Assets.GetSprite($"bus/{part}");
            var picture = column.AddFittedImage(sprite, TextAnchor.MiddleCenter, 0, -1, Math.Min(PictureSize, columnWidth));
            picture.Object.Angle = 8;

            if (count > 1)
                column.AddBold($"x{count}", TextAnchor.MiddleCenter, columnWidth / 4, -12, size: 12);
            if (kinds.Count <= MaxNamedParts)
            {
                string name = Texts.Get($"carpart.{part}");
                column.AddPlainCaption(name, TextAnchor.MiddleCenter, 0, -31, columnWidth - 2, TextColorPalette.OnPaper);
            }
        }
    }
}
