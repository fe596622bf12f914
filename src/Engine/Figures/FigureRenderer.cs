namespace Skelmoor.Engine;

/// <summary>
/// Draws the figure that the animator on the same object plays, part by part. The figure is only posed to draw or measure it, so without a
/// window an animator costs little more than its clock.
/// </summary>
public sealed class FigureRenderer : Renderer
{
    /// <summary>Seconds over which a new state blends in from the old pose.</summary>
    const float BlendSeconds = 0.1f;

    /// <summary>In units: the copy that makes the rim is shifted up and to one side, where the evening sky would light it.</summary>
    static readonly Vector2 rimShift = new(-0.9f, 0.8f);

    /// <summary>In units: three shifted copies make an outline all around. Each costs as much as the figure itself.</summary>
    static readonly Vector2[] edgeShifts = [new(0, 1.3f), new(1.15f, -0.65f), new(-1.15f, -0.65f)];

    /// <summary>Number of moments of a state that <see cref="MeasurePath"/> samples.</summary>
    const int SampleCount = 10;

    static readonly SpriteBatch scratch = new();

    Animator? animator;
    Pose? pose;

    /// <summary>The animator's counters when the pose was calculated.</summary>
    int plays, changes, blendSkips;

    /// <summary>The parts to draw, such as head and shoulders for a portrait; null draws all.</summary>
    public IReadOnlySet<string>? Parts { get; init; }

    /// <summary>Another object's animator, whose figure is drawn here as a reflection, without a shadow.</summary>
    public Animator? ReflectedAnimator { get; set; }

    protected internal override bool HasShadow =>
        Parts == null && ReflectedAnimator == null && GetPose() is { Figure.HasShadow: true, IsClippedAtGround: false };

    /// <summary>Colour of an outline that sets the figure apart from others behind it. Transparent draws none.</summary>
    public Color Edge { get; set; } = Color.Clear;

    /// <summary>
    /// Colour of an outline at the top and one side only, for a third of the cost. If transparent, the figure's own is used.
    /// </summary>
    public Color Rim { get; set; } = Color.Clear;

    /// <summary>The part of the world in which the figure is visible, such as a door.</summary>
    public Bounds Opening { get; set; } = Bounds.Infinite;

    /// <summary>Returns the bounds of the figure in its current pose, in local units.</summary>
    public Bounds Measure()
    {
        scratch.Clear();
        Draw(scratch);

        if (scratch.Count == 0 || !Matrix3x2.Invert(Object.World, out var back))
            return default;

        return scratch.ContentBounds.Transform(back);
    }

    /// <summary>Returns the bounds of one part, or null if the figure doesn't have it or doesn't show it now.</summary>
    public Bounds? Measure(string part) => MeasureWhere((bone, _) => bone.Id == part);

    /// <summary>Returns the bounds of a part and the parts attached directly to it, such as hat and hair for a head.</summary>
    public Bounds? MeasureWithChildren(string part) =>
        MeasureWhere((bone, bones) =>
        {
            // The figure's root and the road are parents, too, but no parts.
            bool isParentPart = bone.Parent < bones.Length;
            return bone.Id == part || isParentPart && bones[bone.Parent].Id == part;
        });

    /// <summary>Returns the bounds of all parts that reach above a height.</summary>
    public Bounds? MeasureAbove(float height) => MeasureWhere((_, _) => true, height);

    Bounds? MeasureWhere(Func<Bone, Bone[], bool> isIncluded, float height = float.NegativeInfinity)
    {
        if (GetPose() is not { } currentPose)
            return null;

        var bones = currentPose.Figure.Bones;
        Bounds? coveredArea = null;
        foreach (var (slot, bone) in bones.Index())
        {
            if (currentPose.GetOpacity(slot) <= 0 || bone.Sprite is not { } sprite || !isIncluded(bone, bones))
                continue;

            var bounds = sprite.Corners.Transform(currentPose.GetTransform(slot) * currentPose.ToObject);
            if (bounds.Top > height)
                coveredArea = coveredArea?.Union(bounds) ?? bounds;
        }

        return coveredArea;
    }

    /// <summary>Returns the area, in local units, that a part passes through during the current state, which then restarts.</summary>
    public Bounds? MeasurePath(string part)
    {
        var coveredArea = Measure(part);
        int state = animator?.State ?? 0;
        if (animator == null || state == 0)
            return coveredArea;

        // Backwards, so that the state is at its start afterwards.
        for (int sample = SampleCount - 1; sample >= 0; sample--)
        {
            animator.Play(state, (float)sample / SampleCount);
            animator.SkipBlending();
            if (Measure(part) is { } now)
                coveredArea = coveredArea?.Union(now) ?? now;
        }

        return coveredArea;
    }

    protected internal override void Draw(SpriteBatch batch)
    {
        if (GetPose() is not { } currentPose)
            return;

        // A figure that is half underground would be reflected with the wrong half.
        if (ReflectedAnimator != null && currentPose.IsClippedAtGround)
            return;

        var world = Object.World;
        var rim = Rim.A > 0 ? Rim : currentPose.Figure.Rim;
        bool isWhole = Parts == null && ReflectedAnimator == null;
        if (Opening != Bounds.Infinite)
            batch.SetClip(Opening);

        if (Edge.A > 0 && !currentPose.IsClippedAtGround)
        {
            foreach (var offset in edgeShifts)
                DrawParts(batch, currentPose, world * Matrix3x2.CreateTranslation(offset), Edge.Straight);
        }
        else if (rim.A > 0 && isWhole)
            DrawParts(batch, currentPose, world * Matrix3x2.CreateTranslation(rimShift), rim.Straight);

        DrawParts(batch, currentPose, world, mix: 0);
        if (Opening != Bounds.Infinite)
            batch.ClearClip();
    }

    /// <param name="mix">0 keeps the parts' own colours</param>
    void DrawParts(SpriteBatch batch, Pose currentPose, in Matrix3x2 world, uint mix)
    {
        var body = currentPose.ToObject * world;
        var road = currentPose.RoadToObject * world;
        var bones = currentPose.Figure.Bones;
        bool hidesBelow = false;
        for (int slot = 0; slot < bones.Length; slot++)
        {
            var bone = bones[slot];
            float opacity = currentPose.GetOpacity(slot);
            if (opacity <= 0 || bone.Sprite == null)
                continue;
            if (Parts != null && !Parts.Contains(bone.Id))
                continue;

            bool mustHideBelow = currentPose.IsClippedAtGround && !bone.IsOnRoad;
            if (hidesBelow != mustHideBelow)
            {
                hidesBelow = mustHideBelow;
                if (hidesBelow)
                    batch.ClipBelow(world.Translation.Y);
                else
                    batch.EndClipBelow();
            }

            if (!bone.IsOnRoad)
                opacity *= currentPose.Opacity;

            uint tint = Color.White.WithAlpha(opacity).Premultiplied;
            batch.Draw(bone.Sprite, currentPose.GetTransform(slot) * (bone.IsOnRoad ? road : body), tint, mix);
        }

        if (hidesBelow)
            batch.EndClipBelow();
    }

    protected internal override void DrawShadow(SpriteBatch batch)
    {
        if (GetPose() is not { } currentPose)
            return;

        if (Opening != Bounds.Infinite)
            batch.SetClip(Opening);

        FigureShadow.Draw(batch, currentPose, Object.World);
        if (Opening != Bounds.Infinite)
            batch.ClearClip();
    }

    protected override void OnDisable()
    {
        // When the figure is shown again, it mustn't blend from its old pose.
        pose = null;
    }

    /// <summary>Returns the current pose, calculated once for shadow and picture; null if no state is playing.</summary>
    Pose? GetPose()
    {
        if (ReflectedAnimator != null)
            animator = ReflectedAnimator;
        else if (!animator.Exists())
            animator = Object.Get<Animator>();

        if (animator?.PoseState is not { } state)
            return null;

        bool isSameFigure = pose?.Figure == animator.FigureOrNull;
        if (isSameFigure && changes == animator.ChangeCount)
            return pose;

        // A new pose has nothing to blend from.
        if (pose == null || !isSameFigure || blendSkips != animator.BlendSkipCount)
            pose = new Pose(animator.Figure);
        else if (plays != animator.PlayCount)
            pose.Save();

        plays = animator.PlayCount;
        changes = animator.ChangeCount;
        blendSkips = animator.BlendSkipCount;
        pose.Calculate(state, animator.PoseTime, animator.SecondsPlayed / BlendSeconds);

        return pose;
    }
}
