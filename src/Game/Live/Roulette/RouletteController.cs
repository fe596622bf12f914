using static Skelmoor.RouletteManager;

namespace Skelmoor;

/// <summary>
/// The wheel of the <see cref="RouletteMenu"/>: twelve prizes on a disc, in a ring of lamps. The pointer is at three o'clock.
/// </summary>
public sealed class RouletteController : Component
{
    /// <summary>Seconds until the wheel stops, slightly too far, and seconds in which it then rolls back.</summary>
    public const float SpinSeconds = 3.4f, RollBackSeconds = 0.7f;

    const float RollBackAngle = 7, RewardsRadius = 85, LampsRadius = 125;

    /// <summary>Half a segment, so that the pointer is in the middle of one.</summary>
    const float DefaultRotation = AnglePerSegment / 2;

    const float GlowWinShowTime = 1 / 6f, GlowSeconds = 0.3f;

    /// <summary>
    /// Seconds in which the prizes blur, stay so, and become clear again. While the wheel is fast, more than three segments per second pass
    /// each place, and so many flashes can cause a seizure.
    /// </summary>
    const float BlurSeconds = 0.1f, BlurredSeconds = 2.2f, ClearSeconds = 0.5f;

    const float BlurStrength = 0.8f;

    const int FullRotations = 5, CountSmallLamps = 24;

    /// <summary>The average colour of the disc.</summary>
    static readonly Color blurColor = Color.FromHex("786b55");

    readonly List<RouletteLamp> lamps = [], segmentsLamps = [];
    SceneObject disc = null!, pointer = null!;
    Image blur = null!, glowWin = null!;

    public event Action RotationChanged = delegate { };

    /// <summary>The wheel's rotation in degrees, from 0 to 360.</summary>
    public float SegmentsRotation { get; private set; }

    /// <summary>The lamps, counterclockwise from three o'clock.</summary>
    public IReadOnlyList<RouletteLamp> Lamps => lamps;

    /// <summary>The lights of the segments, not the small lamps on the rim.</summary>
    public IReadOnlyList<RouletteLamp> SegmentsLamps => segmentsLamps;
    public RouletteLightingController Lighting { get; private set; } = null!;

    public static RouletteController Add(SceneObject parent, float x, float y) =>
        parent.AddRect("wheel", TextAnchor.MiddleCenter, x, y, 0, 0).Object.Add<RouletteController>();

    public static Vector2 GetCirclePosition(int index, float anglePerSegment, float angleOffset, float radius)
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(index * anglePerSegment + angleOffset));
        return new Vector2(cosine, sine) * radius;
    }

    protected override void OnCreate()
    {
        Object.AddIcon("roulette/stand", TextAnchor.MiddleCenter, 0, -72, scale: 0.95f);
        disc = Object.AddIcon("roulette/disc", TextAnchor.MiddleCenter, 0, 0).Object;

        foreach (var (i, reward) in Instance.RewardsConfig.QuestRewardsClone.Index())
            AddSegment(i, reward);

        blur = Object.AddIcon("roulette/disc", TextAnchor.MiddleCenter, 0, 0);
        blur.Mix = blurColor;
        blur.Color = Color.White.WithAlpha(0);
        Object.AddIcon("roulette/rim", TextAnchor.MiddleCenter, 0, -1.25f);

        for (int i = 0; i < CountSmallLamps; i++)
        {
            const float lampAngle = 360f / CountSmallLamps;
            var position = GetCirclePosition(i, lampAngle, lampAngle / 2, LampsRadius);
            lamps.Add(new RouletteLamp(Object.AddIcon("roulette/lamp", TextAnchor.MiddleCenter, position.X, position.Y)) { Lighting = 0 });
        }

        pointer = Object.AddRect("pointer", TextAnchor.MiddleCenter, LampsRadius + 16, 0, 0, 0).Object;
        pointer.AddIcon("roulette/pointer", TextAnchor.MiddleCenter, -7, -1);
        glowWin = Object.AddIcon("ui/glow", TextAnchor.MiddleCenter, RewardsRadius, 0, scale: 1.6f);
        glowWin.Color = Color.White.WithAlpha(0);
        Lighting = new RouletteLightingController(this);
        SetRotation(DefaultRotation);
    }

    void AddSegment(int index, QuestReward reward)
    {
        var segment = disc.AddRect("segment", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        segment.Angle = (index + 0.5f) * AnglePerSegment;

        var light = segment.AddImage("roulette/segment-lamp", TextAnchor.MiddleCenter, 0, 0);
        light.Rect.Pivot = new Vector2(0, 0.5f);
        light.IsRaycastTarget = false;
        segmentsLamps.Add(new RouletteLamp(light) { Lighting = 0 });

        var container = segment.AddRect("prize", TextAnchor.MiddleCenter, RewardsRadius - 4, 0, 0, 0).Object;
        container.Scale = new Vector2(1.15f);
        RewardPanel.Template.Create(container).Require<RewardPanel>().Set(reward);
    }

    public void SetRotation(float degrees)
    {
        const float pegReach = 2.5f, maxFlap = 16;
        SegmentsRotation = degrees % 360;
        disc.Angle = SegmentsRotation;

        // There is a peg at every edge of a segment, which pushes the pointer aside.
        float fromPeg = Math.Abs(MathF.IEEERemainder(SegmentsRotation, AnglePerSegment));
        pointer.Angle = -maxFlap * Math.Max(0, 1 - fromPeg / pegReach);

        RotationChanged();
    }

    /// <summary>Turns the wheel until the pointer shows the prize that the manager has picked.</summary>
    public void Rotate(Action onStopped)
    {
        Lighting.SwitchMode(RouletteLightingController.Lighting.Rotate);

        float start = SegmentsRotation, end = Instance.GetDestinationAngleForNextReward(FullRotations);
        new Sequence().LinkedTo(Object)
            .Append(Tweener.FromTo(start, end + RollBackAngle, SetRotation, SpinSeconds).WithEase(Ease.OutCubic))
            .Append(Tweener.FromTo(end + RollBackAngle, end, SetRotation, RollBackSeconds).WithEase(Ease.InOutSine))
            .AppendCallback(GlowWinShow)
            .AppendInterval(GlowSeconds)
            .OnComplete(onStopped);

        new Sequence().LinkedTo(Object)
            .Append(blur.TweenAlpha(BlurStrength, BlurSeconds))
            .AppendInterval(BlurredSeconds)
            .Append(blur.TweenAlpha(0, ClearSeconds));
    }

    void GlowWinShow()
    {
        Lighting.SwitchMode(RouletteLightingController.Lighting.Reward);
        glowWin.Object.Scale = new Vector2(1.8f);
        glowWin.TweenAlpha(1, GlowWinShowTime);
        glowWin.Object.TweenScale(0.7f, GlowSeconds).WithEase(Ease.Linear).OnComplete(() => glowWin.Color = Color.White.WithAlpha(0));
    }
}
