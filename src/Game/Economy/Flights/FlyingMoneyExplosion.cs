namespace Skelmoor;

/// <summary>The flash at the start of a flight: a ring, and faster sparks.</summary>
public sealed class FlyingMoneyExplosion : Component
{
    const float Seconds = 0.5f, Reach = 46;
    const int Sparks = 8;

    TweenClock clock;

    public static void Show(SceneObject parent, Vector3 worldPosition, TweenClock clock = TweenClock.Frame)
    {
        var place = parent.AddRect("explosion", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        place.WorldPosition = worldPosition;
        place.Sibling = 0;
        place.Add(new FlyingMoneyExplosion { clock = clock });
        SoundManager.TryPlayOn<SoundsCommon>(static it => it.RewardExplosion());
    }

    protected override void OnCreate()
    {
        var clip = new Sequence().On(clock).TiedTo(Object).OnComplete(OnAnimationFinished);
        Swell(clip, "lights/Yellow", 1.3f);
        Swell(clip, "rewards/ring", 1.6f);
        float turn = Luck.Shared.NextSingle();
        for (int i = 0; i < Sparks; i++)
        {
            var spark = Object.AddIcon("rewards/sparkle", TextAnchor.MiddleCenter, 0, 0);
            var (sine, cosine) = MathF.SinCos((i + turn) * MathF.Tau / Sparks);
            float reach = i % 2 == 0 ? Reach : 0.7f * Reach;
            clip.Insert(0, spark.Rect.TweenAnchored(new Vector2(cosine, sine) * reach, Seconds).Eased(Ease.OutCubic))
                .Join(spark.Object.TweenScale(0, Seconds).Eased(Ease.InCubic));
        }
    }

    void Swell(Sequence clip, string picture, float scale)
    {
        var image = Object.AddIcon(picture, TextAnchor.MiddleCenter, 0, 0, scale);
        image.Object.Scale = new Vector2(0.2f);
        clip.Insert(0, image.Object.TweenScale(1, Seconds).Eased(Ease.OutCubic))
            .Join(image.TweenAlpha(0, 0.8f * Seconds).Eased(Ease.InQuad));
    }

    public void OnAnimationFinished() => Object.Destroy();
}
