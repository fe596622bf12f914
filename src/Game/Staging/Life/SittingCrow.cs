namespace Skelmoor;

/// <summary>A crow that sits on the road until something scares it away.</summary>
public sealed class SittingCrow : Component, IFixedStepHandler, IBounds
{
    const float MinVelocity = 140, MaxVelocity = 150;
    const float OffscreenX = 2000, TapSize = 24;

    static readonly int idle = ClipData.Hash(ClipData.CrowIdle), fly = ClipData.Hash(ClipData.CrowFly);

    Animator animator = null!;
    Vector2 velocity, accel;
    bool isFlying;

    /// <summary>The crow's position on the road.</summary>
    public Vector3 RoadPosition { get; private set; }
    public float Left => RoadPosition.X - SittingCrowsPlace.CrowRadiusX;
    public float Right => RoadPosition.X + SittingCrowsPlace.CrowRadiusX;
    public float Front => RoadPosition.Z - SittingCrowsPlace.CrowRadiusZ;
    public float Back => RoadPosition.Z + SittingCrowsPlace.CrowRadiusZ;

    /// <summary>The direction of flight: 1 to the right, -1 to the left; 0 while it sits.</summary>
    public int Direction { get; private set; }

    public static SittingCrow Create(Vector3 position, SittingCrowsPlace home)
    {
        var visualPosition = new Vector3(position.X, ApplySpriteOffsetY.Get(position.Z), position.Z);
        var crow = new SceneObject("crow", home.Object) { Position = visualPosition }.Add<SittingCrow>();
        crow.RoadPosition = position;

        TapArea.AddTo(crow.Object, TapSize, () =>
        {
            bool isCharacterTalking = GameController.Instance.Stripes is { Active: true };
            if (!isCharacterTalking)
                home.StartCrownsFly();
        });

        return crow;
    }

    protected override void OnCreate()
    {
        animator = Object.Add(new Animator { Figure = Figures.Get("crow"), Speed = GameRandom.GetFloat(0.9f, 1) });
        animator.Play(idle, GameRandom.Shared.NextSingle());

        // Raised at the end of the clip that StartFly plays.
        animator.Event += TakeOff;
        Object.Add<FigureRenderer>();
        Object.Scale = new Vector2(GameRandom.Shared.Next(2) == 0 ? -1 : 1, 1);
        velocity = new Vector2(GameRandom.GetFloat(MinVelocity, MaxVelocity), GameRandom.GetFloat(2, 10));
        accel = new Vector2(GameRandom.GetFloat(40, 80), GameRandom.GetFloat(80, 130));
    }

    /// <summary>Makes the crow fly away: 1 to the right, -1 to the left.</summary>
    public void StartFly(int direction)
    {
        if (Direction != 0)
            return;

        Direction = direction;
        Object.Scale = new Vector2(direction, 1);
        animator.Speed = 1;
        // In this clip the crow gets ready to take off.
        animator.Play(ClipData.HashGoToStart);
    }

    void TakeOff()
    {
        isFlying = true;
        // the faster the crow, the faster its wings beat
        float share = Math.Clamp((velocity.X - MinVelocity) / (MaxVelocity - MinVelocity), 0, 1);
        animator.Speed = float.Lerp(1, 4, share);
        animator.Play(fly);
    }

    public void OnFixedStep()
    {
        if (!isFlying)
            return;

        velocity += accel * Clock.Step;
        Object.Position += new Vector3(velocity.X * Direction, velocity.Y, 0) * Clock.Step;

        if (MathF.Abs(Object.Position.X) > OffscreenX)
            Object.Destroy();
    }
}
