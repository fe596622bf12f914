namespace Skelmoor.Engine;

/// <summary>
/// Draws the figure that the animator beside it plays, part by part. Only here is a figure posed: without a window
/// nothing is drawn, and an animator costs no more than its clock.
/// </summary>
public sealed class FigureRenderer : Renderer
{
    /// <summary>A new state takes over from the old pose within this time.</summary>
    const float BlendSeconds = 0.1f;

    /// <summary>In units: the copy that makes the rim lies above and on one side, where the evening sky would light it.</summary>
    static readonly Vector2 rimShift = new(-0.9f, 0.8f);

    /// <summary>In units: three copies make an edge all around. Each costs as much as the figure itself.</summary>
    static readonly Vector2[] edgeShifts = [new(0, 1.3f), new(1.15f, -0.65f), new(-1.15f, -0.65f)];

    /// <summary>How many moments of a state <see cref="MeasureWay"/> looks at.</summary>
    const int Moments = 10;

    static readonly SpriteBatch scratch = new();

    Animator? animator;
    Pose? pose;

    /// <summary>The animator's counters when the pose was worked out.</summary>
    int plays, changes, cuts;

    /// <summary>The parts that are drawn, such as head and shoulders for a portrait; null draws all.</summary>
    public IReadOnlySet<string>? Parts { get; init; }

    /// <summary>Another object's animator whose figure is drawn here once more, as its reflection: without a shadow.</summary>
    public Animator? Reflected { get; set; }

    protected internal override bool HasShadow =>
        Parts == null && Reflected == null && Posed() is { Figure.HasShadow: true, IsCut: false };

    /// <summary>Colour of a line around the whole figure, to tell it from others behind it. Clear draws none.</summary>
    public Color Edge { get; set; } = Color.Clear;

    /// <summary>
    /// Colour of a line above and on one side alone, for a third of the cost. Clear leaves the figure its own, if it has one.
    /// </summary>
    public Color Rim { get; set; } = Color.Clear;

    /// <summary>The part of the world in which the figure is seen, as through a door.</summary>
    public Area Opening { get; set; } = Area.Everywhere;

    /// <summary>Returns the room that the figure takes up in its present pose, counted from its object in its own units.</summary>
    public Area Measure()
    {
        scratch.Forget();
        Draw(scratch);
        if (scratch.Count == 0 || !Matrix3x2.Invert(Object.World, out var back))
            return default;
        return scratch.Covered.Through(back);
    }

    /// <summary>Returns the room of one part, or null if the figure lacks it or doesn't show it now.</summary>
    public Area? Measure(string part) => MeasureWhere((bone, _) => bone.Id == part);

    /// <summary>Returns the room of one part and what hangs on it, as hat and hair do on a head.</summary>
    public Area? MeasureWithHung(string part) =>
        MeasureWhere((bone, bones) => bone.Id == part || bone.Parent < bones.Length && bones[bone.Parent].Id == part);

    /// <summary>Returns the room of all parts that reach above a height.</summary>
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
            var taken = picture.Corners.Through(posed.PlaceOf(slot) * posed.Whole);
            if (taken.Top > height)
                covered = covered?.With(taken) ?? taken;
        }
        return covered;
    }

    /// <summary>
    /// Returns the room, in the object's own units, that a part passes through while the present state plays. Afterwards the state plays
    /// from its start.
    /// </summary>
    public Area? MeasureWay(string part)
    {
        var covered = Measure(part);
        int state = animator?.State ?? 0;
        if (animator == null || state == 0)
            return covered;
        for (int moment = Moments - 1; moment >= 0; moment--)
        {
            animator.Play(state, (float)moment / Moments);
            animator.SkipBlending();
            if (Measure(part) is { } now)
                covered = covered?.With(now) ?? now;
        }
        return covered;
    }

    protected internal override void Draw(SpriteBatch batch)
    {
        if (Posed() is not { } posed)
            return;
        // The reflection of a figure that is half in the ground would show the wrong half.
        if (Reflected != null && posed.IsCut)
            return;
        var world = Object.World;
        var rim = Rim.A > 0 ? Rim : posed.Figure.Rim;
        bool isWhole = Parts == null && Reflected == null;
        if (Opening != Area.Everywhere)
            batch.ShowOnlyIn(Opening);
        if (Edge.A > 0 && !posed.IsCut)
        {
            foreach (var shift in edgeShifts)
                DrawParts(batch, posed, world * Matrix3x2.CreateTranslation(shift), Edge.Straight);
        }
        else if (rim.A > 0 && isWhole)
            DrawParts(batch, posed, world * Matrix3x2.CreateTranslation(rimShift), rim.Straight);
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
        bool hidesBelow = false;
        for (int slot = 0; slot < bones.Length; slot++)
        {
            var bone = bones[slot];
            float opacity = posed.OpacityOf(slot);
            if (opacity <= 0 || bone.Picture == null || Parts?.Contains(bone.Id) == false)
                continue;
            bool mustHideBelow = posed.IsCut && !bone.IsOnRoad;
            if (hidesBelow != mustHideBelow)
            {
                hidesBelow = mustHideBelow;
                if (hidesBelow)
                    batch.HideBelow(world.M32);
                else
                    batch.ShowAll();
            }
            if (!bone.IsOnRoad)
                opacity *= posed.Opacity;
            uint tint = Color.White.WithAlpha(opacity).Premultiplied;
            batch.Draw(bone.Picture, posed.PlaceOf(slot) * (bone.IsOnRoad ? road : body), tint, mix);
        }
        if (hidesBelow)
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

    protected override void OnDisable()
    {
        // A figure that comes back doesn't start from the pose in which it went.
        pose = null;
    }

    /// <summary>Returns the pose of this moment, worked out once for shadow and picture; null when no state plays.</summary>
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
        plays = animator.Plays;
        changes = animator.Changes;
        cuts = animator.Cuts;
        pose.Take(state, animator.PosingTime, animator.SecondsPlayed / BlendSeconds);
        return pose;
    }
}
