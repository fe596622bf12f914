namespace Skelmoor.Bake;

/// <summary>Poses figures as the game does, and measures their height and the positions of head and corpse.</summary>
sealed class FigureMeasurer(BakedClip[] clips, IReadOnlyDictionary<string, Sprite> sprites)
{
    /// <summary>Units between a figure and its health bar.</summary>
    const float BarGap = 6;

    readonly Clip[] clips = [.. clips.Select(clip => new Clip(clip))];

    public BakedFigure Measure(BakedFigure figure)
    {
        var pose = new Pose(new Figure(figure, clips, sprites.GetValueOrDefault));
        if (GetBounds(pose, "Idle", time: 0) is { } standingBounds)
        {
            var head = GetBounds(pose, "Idle", time: 0, "head");
            figure = figure with { BarHeight = standingBounds.Top + BarGap, HeadX = head?.Center.X ?? 0 };
        }

        if (figure.HasShadow && GetBounds(pose, "Death", time: 1) is { } fallenBounds)
            figure = figure with { CorpseX = fallenBounds.Center.X };

        return figure;
    }

    /// <summary>Returns the bounds of the visible parts; null if nothing is visible or the figure lacks the state.</summary>
    /// <param name="time">0 for the start of the state, 1 for its end</param>
    /// <param name="part">the only part to measure; null for all</param>
    static Bounds? GetBounds(Pose pose, string state, float time, string? part = null)
    {
        if (pose.Figure.FindState(Animator.Hash(state)) is not { } animatorState)
            return null;

        pose.Calculate(animatorState, time);

        Bounds? extent = null;
        for (int slot = 0; slot < pose.Figure.Bones.Length; slot++)
        {
            var bone = pose.Figure.Bones[slot];
            if (part != null && bone.Id != part)
                continue;
            if (bone.Sprite == null || bone.IsOnRoad || pose.GetOpacity(slot) <= 0)
                continue;

            var area = TransformBounds(bone.Sprite.Corners, pose.GetTransform(slot) * pose.ToObject);
            extent = extent is { } known ? known.Union(area) : area;
        }

        return extent;
    }

    /// <summary>Returns the axis-aligned bounds of a rotated rectangle.</summary>
    static Bounds TransformBounds(in Bounds area, in Matrix3x2 transform)
    {
        var center = Vector2.Transform(area.Center, transform);
        float width = area.Width * MathF.Abs(transform.M11) + area.Height * MathF.Abs(transform.M21);
        float height = area.Width * MathF.Abs(transform.M12) + area.Height * MathF.Abs(transform.M22);
        return Bounds.FromCenter(center, new Vector2(width, height));
    }
}
