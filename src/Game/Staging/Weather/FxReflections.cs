namespace Skelmoor;

/// <summary>
/// Mirrors the fighters in the puddles. The puddles' picture lists its pools in its notes ("pools": x, y and two radii each), and
/// reflections are only visible inside them.
/// </summary>
public sealed class FxReflections : Component, ILateFrameHandler
{
    const int MaxPools = 6;

    /// <summary>The height of a reflection relative to the figure, because the road is seen at an angle.</summary>
    const float HeightScale = 0.55f;
    const float OffsetY = 2;

    /// <summary>The extent of a figure to the sides, and of its reflection downwards.</summary>
    static readonly Vector2 figureExtent = new(30, 45);

    static readonly Color water = Color.FromHex("31475c88");

    const string Code = """
        uniform vec4 _Pool0, _Pool1, _Pool2, _Pool3, _Pool4, _Pool5;
        float inside(vec4 pool) { return 1 - smoothstep(0.8, 1.0, length((world - pool.xy) / max(pool.zw, 0.001))); }
        vec4 paint()
        {
            return plain() * (inside(_Pool0) + inside(_Pool1) + inside(_Pool2) + inside(_Pool3) + inside(_Pool4) + inside(_Pool5));
        }
        """;

    readonly UnitRegister units = GameController.Instance.UnitRegister;
    readonly Material material = new(Code);
    readonly Dictionary<ICommonBehaviour, FigureRenderer> reflections = [];
    readonly Stack<FigureRenderer> disabledReflections = [];
    Vector4[] pools = [];

    public required Sprite PuddleMask { get; init; }
    public required int Order { get; init; }

    protected override void OnCreate()
    {
        pools = [.. PuddleMask.Metadata.GetValueOrDefault("pools", []).Chunk(4).Take(MaxPools).Select(it => new Vector4(it))];
        for (int i = 0; i < MaxPools; i++)
            material.Set($"_Pool{i}", pools.ElementAtOrDefault(i));

        units.UnitRemoved += RemoveReflection;
    }

    protected override void OnDestroy() => units.UnitRemoved -= RemoveReflection;

    public void OnLateFrame()
    {
        Mirror(units.LeftUnits);
        Mirror(units.RightUnits);
        Mirror(units.NeutralUnits);
    }

    void Mirror(SlotSet<ICommonBehaviour> team)
    {
        foreach (var unit in team)
        {
            if (unit is not CommonUnitBehaviour { BattleUnit: var body })
                continue;

            if (!reflections.TryGetValue(unit, out var reflection))
            {
                reflection = AddReflection(body.Animator);
                reflections[unit] = reflection;
            }

            var figureTransform = body.Animator.Object.World;
            var feet = figureTransform.Translation;
            reflection.Object.Position = new Vector3(feet.X, feet.Y + OffsetY, 0);
            // the figure's own scale, but upside down
            reflection.Object.Scale = new Vector2(figureTransform.M11, -HeightScale * figureTransform.M22);
            reflection.Visible = body.AnimatorSprite.Visible && IsAtPool(feet);
        }
    }

    bool IsAtPool(Vector2 feet)
    {
        foreach (var pool in pools)
        {
            // X and Y are the pool's centre, Z and W its radii.
            bool isNearX = MathF.Abs(feet.X - pool.X) < pool.Z + figureExtent.X;
            bool isNearY = feet.Y > pool.Y - pool.W && feet.Y < pool.Y + pool.W + figureExtent.Y;
            if (isNearX && isNearY)
                return true;
        }

        return false;
    }

    FigureRenderer AddReflection(Animator animator)
    {
        if (!disabledReflections.TryPop(out var reflection))
            reflection = new SceneObject("reflection", Object).Add(new FigureRenderer { Order = Order, Material = material, Mix = water });

        reflection.ReflectedAnimator = animator;
        reflection.Object.Active = true;
        return reflection;
    }

    void RemoveReflection(ICommonBehaviour unit)
    {
        if (!reflections.Remove(unit, out var reflection))
            return;

        reflection.Object.Active = false;
        disabledReflections.Push(reflection);
    }
}
