namespace Skelmoor;

/// <summary>A crow that sits on the road until something scares it away.</summary>
public sealed class SittingCrow : Component, IFixedStep, IBounds
{
    const float MinVelocity = 140, MaxVelocity = 150;
    const float OutOfSight = 2000, TapSize = 24;

    static readonly int idle = ClipData.Hash(ClipData.CrowIdle), fly = ClipData.Hash(ClipData.CrowFly);

    Animator animator = null!;
    Vector2 velocity, accel;
    bool flies;

    /// <summary>The crow's position on the road.</summary>
    public Vector3 Place { get; private set; }
    public float Left => Place.X - SittingCrowsPlace.CrowRadiusX;
    public float Right => Place.X + SittingCrowsPlace.CrowRadiusX;
    public float Front => Place.Z - SittingCrowsPlace.CrowRadiusZ;
    public float Back => Place.Z + SittingCrowsPlace.CrowRadiusZ;

    /// <summary>The direction of flight: 1 to the right, -1 to the left; 0 while it sits.</summary>
    public int Sign { get; private set; }

    public static SittingCrow Make(Vector3 place, SittingCrowsPlace home)
    {
        var at = new Vector3(place.X, ApplySpriteOffsetY.Get(place.Z), place.Z);
        var crow = new SceneObject("crow", home.Object) { Position = at }.Add<SittingCrow>();
        crow.Place = place;
        TapArea.AddTo(crow.Object, TapSize, () =>
        {
            // Crows can't be tapped while a character talks.
            if (GameController.Instance.Stripes is not { Active: true })
                home.StartCrownsFly();
        });
        return crow;
    }

    static float Any(float min, float max) => new Spread(min, max).Any();

    protected override void OnCreate()
    {
        animator = Object.Add(new Animator { Figure = Figures.Get("crow"), Speed = Any(0.9f, 1) });
        animator.Play(idle, Luck.Shared.NextSingle());
        animator.Event += TakeOff;
        Object.Add<FigureRenderer>();
        Object.Scale = new Vector2(Luck.Shared.Next(2) == 0 ? -1 : 1, 1);
        velocity = new Vector2(Any(MinVelocity, MaxVelocity), Any(2, 10));
        accel = new Vector2(Any(40, 80), Any(80, 130));
    }

    /// <summary>Makes the crow fly away: 1 to the right, -1 to the left.</summary>
    public void StartFly(int sign)
    {
        if (Sign != 0)
            return;
        Sign = sign;
        Object.Scale = new Vector2(sign, 1);
        animator.Speed = 1;
        animator.Play(ClipData.HashGoToStart);
    }

    // The wings beat faster at higher speed.
    void TakeOff()
    {
        flies = true;
        animator.Speed = float.Lerp(1, 4, Math.Clamp((velocity.X - MinVelocity) / (MaxVelocity - MinVelocity), 0, 1));
        animator.Play(fly);
    }

    public void OnFixedStep()
    {
        if (!flies)
            return;
        velocity += accel * Clock.Step;
        Object.Position += new Vector3(velocity.X * Sign, velocity.Y, 0) * Clock.Step;
        if (MathF.Abs(Object.Position.X) > OutOfSight)
            Object.Destroy();
    }
}
