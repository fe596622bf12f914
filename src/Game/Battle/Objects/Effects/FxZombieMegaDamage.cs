namespace Skelmoor;

/// <summary>Shows a zombie being torn apart: its head and limbs tumble through the air, land on the road and fade.</summary>
public sealed class FxZombieMegaDamage : Component, IFixedStepHandler
{
    /// <summary>How one piece of the body is cut out and thrown.</summary>
    /// <param name="Pivot">the bone whose joint it spins around</param>
    /// <param name="GroundY">final height of that joint over the road</param>
    /// <param name="RiseSpeed">initial upward speed, in units per second</param>
    /// <param name="Parts">the parts of the figure that it consists of</param>
    sealed record Cut(string Pivot, float GroundY, FloatRange RiseSpeed, HashSet<string> Parts);

    sealed class Piece
    {
        public required SceneObject Container { get; init; }
        public required FigureRenderer Sprite { get; init; }
        public required float GroundY { get; init; }
        public Vector2 Velocity { get; set; }
        public float Spin { get; set; }
    }

    const float CrackLifeTime = 5, HidingLifeTime = 2;
    const float Gravity = 520, Bounce = 0.35f, MinBounceSpeed = 40;

    /// <summary>All pieces in drawing order: those of the body's far side first.</summary>
    static readonly Cut[] cuts =
    [
        new("forearm_far", 2, new(90, 150), ["arm_far", "forearm_far"]),
        new("shin_far", 2, new(50, 90), ["thigh_far", "shin_far", "foot_far"]),
        new("shin_near", 2, new(40, 80), ["thigh_near", "shin_near", "foot_near"]),
        new("torso", 5, new(50, 90), ["back", "hips", "torso", "belly", "tail"]),
        new("jaw", 7, new(150, 190), ["hair", "jaw", "head", "hat"]),
        new("forearm_near", 2, new(80, 140), ["arm_near", "forearm_near", "weapon"]),
    ];

    static readonly FloatRange backSpeed = new(-20, 75), spin = new(240, 620), scatter = new(-5, 3);

    readonly List<Piece> pieces = [];
    readonly List<Piece> flying = [];

    public required Figure Figure { get; init; }

    /// <summary>Whether this type of damage can tear a zombie apart.</summary>
    public static bool IsSuitableDamage(DamageType type) =>
        type is DamageType.Melee or DamageType.Range or DamageType.Explosion or DamageType.ImmortalBoss;

    /// <summary>Whether the damage is more than three times the health that was left.</summary>
    public static bool IsStrongHit(int hpBeforeAttack, int dmgValue) => 3L * hpBeforeAttack < dmgValue;

    protected override void OnCreate()
    {
        var material = CorpseVisuals.CreateFadingMaterial(Object);
        foreach (var cut in cuts)
            pieces.Add(CutOut(cut, material));

        flying.AddRange(pieces);

        var fade = new Sequence();
        foreach (var piece in pieces)
            fade.Insert(CrackLifeTime, piece.Sprite.TweenAlpha(0, HidingLifeTime));

        fade.On(TweenClock.Fixed).LinkedTo(Object).OnComplete(Object.Destroy);
    }

    /// <summary>Creates a piece: a copy of the whole figure that draws only these parts.</summary>
    Piece CutOut(Cut cut, Material material)
    {
        var container = new SceneObject(cut.Pivot, Object);
        var picture = new SceneObject("figure", container);
        var animator = picture.Add(new Animator { Figure = Figure, UpdateMode = UpdateMode.Manual });
        Matrix3x2.Invert(Object.World, out var worldToLocal);

        // Not every figure has this bone, or a head.
        var jointInWorld = animator.FindJointPosition(cut.Pivot) ?? animator.FindJointPosition("head");
        var joint = jointInWorld is { } point ? Vector2.Transform(point, worldToLocal) : default;
        container.Position = new Vector3(joint, 0);
        picture.Position = new Vector3(-joint, 0);

        return new Piece
        {
            Container = container,
            Sprite = picture.Add(new FigureRenderer { Parts = cut.Parts, Material = material }),
            GroundY = cut.GroundY + scatter.GetRandom(),
            Velocity = new Vector2(-backSpeed.GetRandom(), cut.RiseSpeed.GetRandom()),
            Spin = spin.GetRandom(),
        };
    }

    public void OnFixedStep()
    {
        if (flying.Count == 0)
            return;

        flying.RemoveAll(piece => !Fly(piece));
        // Once all pieces lie still, they are drawn beneath the units.
        if (flying.Count == 0)
            GameController.Instance.BattleEffects.StackedEffects.Push(Object);
    }

    /// <summary>Moves the piece by one step.</summary>
    /// <returns>false if it lies still from now on</returns>
    static bool Fly(Piece piece)
    {
        var container = piece.Container;
        piece.Velocity -= new Vector2(0, Gravity * Clock.Step);
        container.Position += new Vector3(piece.Velocity * Clock.Step, 0);
        container.Angle += piece.Spin * Clock.Step;

        if (container.Position.Y > piece.GroundY || piece.Velocity.Y > 0)
            return true;

        container.Position = container.Position with { Y = piece.GroundY };

        bool bounces = -piece.Velocity.Y > MinBounceSpeed;
        piece.Velocity *= new Vector2(0.5f, -Bounce);
        piece.Spin /= 2;

        return bounces;
    }
}
