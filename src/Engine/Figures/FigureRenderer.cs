namespace Skelmoor.Engine;

/// <summary>
/// Draws the figure that the animator beside it plays, part by part. Only here is a figure posed: without a window
/// nothing is drawn, and an animator costs no more than its clock.
/// </summary>
public sealed class FigureRenderer : Renderer
{
    /// <summary>A new state takes over from the old pose within this time.</summary>
    const float BlendSeconds = 0.1f;

    /// <summary>In units: the light edge shows above and on one side, where the evening sky would light it.</summary>
    static readonly Vector2 edge = new(-0.9f, 0.8f);

    /// <summary>In units: three copies this far aside make an edge all around. Each costs as much as the figure itself.</summary>
    static readonly Vector2[] around = [new(0, 1.3f), new(1.15f, -0.65f), new(-1.15f, -0.65f)];

    /// <summary>At which a state is measured.</summary>
    const int Moments = 10;

    static readonly SpriteBatch scratch = new();

    Animator? animator;
    Pose? pose;
    int plays;
    int changes;
    int cuts;

    /// <summary>Draws these parts alone, as a portrait needs head and shoulders; none draws all.</summary>
    public IReadOnlySet<string>? Parts { get; init; }

    /// <summary>Draws the figure of another object's animator once more, as its reflection: without a shadow.</summary>
    public Animator? Reflected { get; set; }

    protected internal override bool HasShadow =>
        Parts == null && Reflected == null && Posed() is { Figure.HasShadow: true, IsCut: false };

    /// <summary>A line around the whole figure, to tell it from others behind it. None if it is clear.</summary>
    public Color Edge { get; set; } = Color.Clear;

    /// <summary>The same above and on one side alone, for a third of the cost. Clear leaves the figure its own, if it has one.</summary>
    public Color Rim { get; set; } = Color.Clear;

    /// <summary>In the world: only what lies inside it is seen, as through a door.</summary>
    public Area Opening { get; set; } = Area.Everywhere;

    /// <summary>The room that the figure takes up in its present pose, counted from its object in its own units.</summary>
    public Area Measure()
    {
        scratch.Forget();
        Draw(scratch);
        return scratch.Count > 0 && Matrix3x2.Invert(Object.World, out var back) ? scratch.Covered.Through(back) : new Area(0, 0, 0, 0);
    }

    /// <summary>The same of one part; none if the figure lacks it, or doesn't show it now.</summary>
    public Area? Measure(string part) => MeasureWhere((bone, _) => bone.Id == part);

    /// <summary>The same of one part and what hangs on it, as hat and hair do on a head.</summary>
    public Area? MeasureWithHung(string part) =>
        MeasureWhere((bone, bones) => bone.Id == part || bone.Parent < bones.Length && bones[bone.Parent].Id == part);

    /// <summary>The same of all parts that reach above a height.</summary>
    public Area? MeasureAbove(float height) => MeasureWhere(static (_, _) => true, height);

    Area? MeasureWhere(Func<Bone, Bone[], bool> isMeant, float height = float.NegativeInfinity)
    {
        if (Posed() is not { } posed)
            return null;
        var bones = posed.Figure.Bones;
        Area? covered = null;
        foreach (var (slot, bone) in bones.Index())
        {
            if (posed.OpacityOf(slot) <= 0 || bone.Picture is not { } picture || !isMeant(bone, bones))
                continue;
            var (low, high) = (-picture.Pivot, picture.Size - picture.Pivot);
            var taken = new Area(low.X, low.Y, high.X, high.Y).Through(posed.PlaceOf(slot) * posed.Whole);
            if (taken.Top > height)
                covered = covered?.With(taken) ?? taken;
        }
        return covered;
    }

    /// <summary>The room that a part goes through while the present state plays, which starts anew.</summary>
    public Area? MeasureWay(string part)
    {
        var covered = Measure(part);
        int state = animator?.State ?? 0;
        for (int moment = Moments - 1; moment >= 0 && state != 0; moment--)
        {
            animator!.Play(state, (float)moment / Moments);
            animator.SkipBlending();
            if (Measure(part) is { } now)
                covered = covered?.With(now) ?? now;
        }
        return covered;
    }

    protected internal override void Draw(SpriteBatch batch)
    {
        // The reflection of a figure that is half in the ground would show the wrong half.
        if (Posed() is not { } posed || Reflected != null && posed.IsCut)
            return;
        var world = Object.World;
        if (Opening != Area.Everywhere)
            batch.ShowOnlyIn(Opening);
        if (Edge.A > 0 && !posed.IsCut)
        {
            foreach (var aside in around)
                DrawParts(batch, posed, world * Matrix3x2.CreateTranslation(aside), Edge.Straight);
        }
        else if ((Rim.A > 0 ? Rim : posed.Figure.Rim) is { A: > 0 } rim && Parts == null && Reflected == null)
            DrawParts(batch, posed, world * Matrix3x2.CreateTranslation(edge), rim.Straight);
        DrawParts(batch, posed, world, mix: 0);
        if (Opening != Area.Everywhere)
            batch.ShowEverywhere();
    }

    /// <param name="mix">0 leaves the parts their own colours</param>
    void DrawParts(SpriteBatch batch, Pose posed, in Matrix3x2 world, uint mix)
    {
        var body = posed.Whole * world;
        var road = posed.OnRoad * world;
        var bones = posed.Figure.Bones;
        bool hides = false;
        for (int slot = 0; slot < bones.Length; slot++)
        {
            var bone = bones[slot];
            float opacity = posed.OpacityOf(slot);
            if (opacity <= 0 || bone.Picture == null || Parts?.Contains(bone.Id) == false)
                continue;
            if (posed.IsCut && hides == bone.IsOnRoad)
            {
                hides = !hides;
                if (hides)
                    batch.HideBelow(world.M32);
                else
                    batch.ShowAll();
            }
            if (!bone.IsOnRoad)
                opacity *= posed.Opacity;
            uint tint = Color.White.WithAlpha(opacity).Premultiplied;
            batch.Draw(bone.Picture, posed.PlaceOf(slot) * (bone.IsOnRoad ? road : body), tint, mix);
        }
        if (hides)
            batch.ShowAll();
    }

    protected internal override void DrawShadow(SpriteBatch batch)
    {
        if (Posed() is not { } posed)
            return;
        if (Opening != Area.Everywhere)
            batch.ShowOnlyIn(Opening);
        FigureShadow.Draw(batch, posed, Object.World);
        if (Opening != Area.Everywhere)
            batch.ShowEverywhere();
    }

    /// <summary>A figure that comes back doesn't start from the pose in which it went.</summary>
    protected override void OnDisable() => pose = null;

    /// <summary>The pose of this moment, computed once for shadow and picture; none when no state plays.</summary>
    Pose? Posed()
    {
        if (Reflected != null)
            animator = Reflected;
        else if (!animator.Exists())
            animator = Object.Get<Animator>();
        if (animator?.Posing is not { } state)
            return null;
        if (pose != null && pose.Figure == animator.FigureOrNull && changes == animator.Changes)
            return pose;
        if (pose == null || pose.Figure != animator.FigureOrNull || cuts != animator.Cuts)
            pose = new Pose(animator.Figure);
        else if (plays != animator.Plays)
            pose.Keep();
        (plays, changes, cuts) = (animator.Plays, animator.Changes, animator.Cuts);
        pose.Take(state, animator.PosingTime, animator.SecondsPlayed / BlendSeconds);
        return pose;
    }
}
