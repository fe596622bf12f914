namespace Skelmoor.Bake;

/// <summary>Poses figures as the game does, and measures what is needed before anybody draws them.</summary>
sealed class FigureMeasure(BakedClip[] clips, IReadOnlyDictionary<string, Sprite> sprites)
{
    /// <summary>Room between the figure and its health bar.</summary>
    const float BarGap = 6;

    readonly Clip[] clips = [.. clips.Select(clip => new Clip(clip))];

    public BakedFigure Measured(BakedFigure figure)
    {
        var posed = new Pose(new Figure(figure, clips, sprites.GetValueOrDefault));
        if (Extent(posed, "Idle", 0) is { } standing)
            figure = figure with { BarHeight = standing.Top + BarGap };
        if (figure.HasShadow && Extent(posed, "Death", 1) is { } fallen)
            figure = figure with { CorpseX = (fallen.Left + fallen.Right) / 2 };
        return figure;
    }

    /// <summary>The area that the visible parts take; none if nothing shows or the figure hasn't got the state.</summary>
    static Area? Extent(Pose pose, string state, float time)
    {
        if (pose.Figure.Find(Animator.Hash(state)) is not { } played)
            return null;
        pose.Take(played, time);
        Area? extent = null;
        for (int slot = 0; slot < pose.Figure.Bones.Length; slot++)
        {
            var bone = pose.Figure.Bones[slot];
            if (bone.Picture == null || bone.IsOnRoad || pose.OpacityOf(slot) <= 0)
                continue;
            var place = pose.PlaceOf(slot) * pose.Whole;
            var area = bone.Picture.Corners;
            foreach (var corner in (Vector2[])[new(area.Left, area.Bottom), new(area.Left, area.Top), new(area.Right, area.Bottom), new(area.Right, area.Top)])
            {
                var at = Vector2.Transform(corner, place);
                extent = extent is { } known
                    ? new Area(Math.Min(known.Left, at.X), Math.Min(known.Bottom, at.Y), Math.Max(known.Right, at.X), Math.Max(known.Top, at.Y))
                    : new Area(at.X, at.Y, at.X, at.Y);
            }
        }
        return extent;
    }
}
