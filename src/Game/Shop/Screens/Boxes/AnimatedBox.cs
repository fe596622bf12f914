/*
 * Plays a box's entrance and opening as tween sequences on objects that OnCreate builds once. Drop
 * puts in the pictures for its kind and lets the box fall; after landing, it either fidgets until
 * Open is called or goes on to Open by itself. Open rattles the box, then Burst raises Opened just
 * before the lid flies. These animations share clip, so starting one through Play ends the one
 * before.
 */
namespace Skelmoor;

/// <summary>The box in the <see cref="AssistantPackOpenMenu"/>: it falls, wobbles, shakes, and throws off its lid.</summary>
public sealed class AnimatedBox : Component
{
    const float GroundY = -56, Size = 1.25f, FallHeight = 300, FallSeconds = 0.3f, LidY = 55;

    /// <summary>
    /// The box moves and tilts inside the component's own object, so the shadow and the dust beside
    /// it stay on the ground.
    /// </summary>
    SceneObject box = null!;
    Image body = null!, lid = null!, shadow = null!;
    CanvasGroup group = null!;
    Sequence? clip;

    /// <summary>Raised when the lid flies off.</summary>
    public event Action Opened = delegate { };

    public static AnimatedBox Add(SceneObject parent) =>
        parent.AddRect("case", TextAnchor.MiddleCenter, 0, GroundY, 0, 0).Object.Add<AnimatedBox>();

    /// <summary>Whether a tap opens the box. The Halloween box bursts when it lands.</summary>
    public static bool WaitsForTap(Shop.Box kind) => kind != Shop.Box.HWBox;

    protected override void OnCreate()
    {
        Object.Scale = new Vector2(Size);
        group = Object.Add<CanvasGroup>();
        shadow = Object.AddIcon("boxes/shadow", TextAnchor.MiddleCenter, 0, 3);
        box = Object.AddRect("box", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        body = box.AddIcon("boxes/LegBox-body", TextAnchor.MiddleCenter, 0, 33);
        lid = box.AddIcon("boxes/LegBox-lid", TextAnchor.MiddleCenter, 0, 0);
    }

    protected override void OnDisable() => TweenUtils.KillAndNull(ref clip);

    public void Drop(Shop.Box kind)
    {
        body.Sprite = Assets.GetSprite($"boxes/{kind}-body");
        lid.Sprite = Assets.GetSprite($"boxes/{kind}-lid");
        // The last opening left the lid thrown off and the group at opacity 0. The lines below
        // then override part of this rest pose for the start of the fall.
        ResetPose();
        box.Rect.AnchoredPosition = new Vector2(0, FallHeight);
        box.Scale = new Vector2(0.85f, 1.2f);
        shadow.Object.Scale = Vector2.Zero;

        // The fall takes 0.3 s, the squash 0.06 s and the spring back 0.5 s, so the fidget or the
        // opening starts 0.86 s after the drop.
        Play()
            .Append(box.Rect.TweenAnchoredY(0, FallSeconds).WithEase(Ease.InQuad))
            .Join(shadow.Object.TweenScale(1, FallSeconds).WithEase(Ease.InQuad))
            .AppendCallback(RaiseDust)
            .Append(box.TweenScale(new Vector2(1.25f, 0.7f), 0.06f))
            .Append(box.TweenScale(1, 0.5f).WithEase(Ease.OutElastic))
            .OnComplete(WaitsForTap(kind) ? Fidget : Open);
    }

    void ResetPose()
    {
        box.Rect.AnchoredPosition = Vector2.Zero;
        box.Scale = Vector2.One;
        box.Angle = 0;
        // Half the lid's height is added, so lids of different heights rest on the same line: one
        // 40 high goes to 55 + 20 = 75.
        lid.Rect.AnchoredPosition = new Vector2(0, LidY + lid.Rect.SizeDelta.Y / 2);
        lid.Object.Angle = 0;
        shadow.Object.Scale = Vector2.One;
        group.Opacity = 1;
    }

    Sequence Play()
    {
        TweenUtils.KillAndNull(ref clip);
        clip = new Sequence().LinkedTo(Object);
        return clip;
    }

    void RaiseDust()
    {
        const float seconds = 0.6f;
        foreach (float offsetX in (float[])[-62, -38, -18, 18, 38, 62])
        {
            // A puff starts 44 to its side and drifts on by its offset. At 62 it is 18.5 wide,
            // rises about 3 and ends at 106; at 18 it is 29.5 wide and rises 18.
            var puff = Object.AddIcon("stage/puff", TextAnchor.MiddleCenter, 44 * Math.Sign(offsetX), 4);
            puff.Rect.SizeDelta = new Vector2(34 - Math.Abs(offsetX) / 4);
            puff.Color = Color.FromHex("f0dcae");

            var drift = new Vector2(offsetX, 24 - Math.Abs(offsetX) / 3);
            puff.Rect.TweenAnchoredPosition(puff.Rect.AnchoredPosition + drift, seconds).WithEase(Ease.OutCubic);
            puff.Object.TweenScale(0, seconds).WithEase(Ease.InCubic).OnComplete(puff.Object.Destroy);
        }
    }

    void Fidget() => AppendRattle(Play().AppendInterval(0.7), degrees: 3, times: 4).WithLoops();

    Sequence AppendRattle(Sequence sequence, float degrees, int times)
    {
        const float seconds = 0.05f;
        for (int i = 0; i < times; i++)
            sequence.Append(box.TweenAngle(i % 2 == 0 ? degrees : -degrees, seconds));

        // Ends upright, so that a loop or the next step starts without a tilt: 3 degrees and 4
        // times give 3, -3, 3, -3, 0 in 0.25 s.
        return sequence.Append(box.TweenAngle(0, seconds));
    }

    /// <summary>
    /// The rattle has 6 swings and a return, 7 × 0.05 = 0.35 s, as long as the squeeze inserted
    /// beside it. Change both together, or the burst no longer comes at the tightest squeeze.
    /// </summary>
    public void Open()
    {
        const float flight = 0.5f;
        // A tap can come while the box still falls or wobbles, so it is first put on the ground.
        ResetPose();

        // Weak, because the burst follows at once: with a stronger one, the light straps of the box make too many flashes.
        AppendRattle(Play(), degrees: 4, times: 6)
            .Insert(0, box.TweenScale(new Vector2(1.18f, 0.8f), 0.35f).WithEase(Ease.InQuad))
            .AppendCallback(Burst)
            .Append(lid.Rect.TweenAnchoredPosition(new Vector2(70, 260), flight).WithEase(Ease.OutQuad))
            .Join(lid.Object.TweenAngle(-110, flight))
            .Join(box.TweenScale(1, flight).WithEase(Ease.OutElastic))
            .Join(group.TweenOpacity(0, flight).WithEase(Ease.InCubic));
    }

    void Burst()
    {
        // Shown in the parent, outside the group that fades out during the next 0.5 s.
        FlyingMoneyExplosion.Show(Object.Parent, Object.Parent.WorldPosition);
        Opened();
    }
}
