/*
 * Show builds a temporary object at a world position and attaches the component, whose OnCreate
 * puts all tweens into one half-second sequence. When that sequence completes, the object destroys
 * itself, so callers get no reference and have nothing to stop.
 */
namespace Skelmoor;

/// <summary>The flash at the start of a flight: a ring, and faster sparks.</summary>
public sealed class FlyingMoneyExplosion : Component
{
    const float Seconds = 0.5f, Radius = 46;
    const int SparkCount = 8;

    TweenClock clock;

    public static void Show(SceneObject parent, Vector3 worldPosition, TweenClock clock = TweenClock.Frame)
    {
        var root = parent.AddRect("explosion", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        root.WorldPosition = worldPosition;
        root.SiblingIndex = 0;
        // The initializer sets the clock before Add, because OnCreate reads it to build the
        // sequence.
        root.Add(new FlyingMoneyExplosion { clock = clock });
        SoundManager.TryPlayOn<SoundsCommon>(it => it.RewardExplosion());
    }

    protected override void OnCreate()
    {
        var clip = new Sequence().On(clock).LinkedTo(Object).OnComplete(OnAnimationFinished);
        ExpandIcon(clip, "lights/Yellow", 1.3f);
        ExpandIcon(clip, "rewards/ring", 1.6f);

        // A random fraction of the 45° step between sparks turns the whole circle: with 0.5, they
        // leave at 22.5°, 67.5° and so on.
        float turn = GameRandom.Shared.NextSingle();
        for (int i = 0; i < SparkCount; i++)
        {
            var spark = Object.AddIcon("rewards/sparkle", TextAnchor.MiddleCenter, 0, 0);
            var (sine, cosine) = MathF.SinCos((i + turn) * MathF.Tau / SparkCount);
            // Every second spark is shorter.
            float reach = i % 2 == 0 ? Radius : 0.7f * Radius;
            clip.Insert(0, spark.Rect.TweenAnchoredPosition(new Vector2(cosine, sine) * reach, Seconds).WithEase(Ease.OutCubic))
                .Join(spark.Object.TweenScale(0, Seconds).WithEase(Ease.InCubic));
        }
    }

    void ExpandIcon(Sequence clip, string spriteName, float scale)
    {
        var image = Object.AddIcon(spriteName, TextAnchor.MiddleCenter, 0, 0, scale);
        image.Object.Scale = new Vector2(0.2f);
        // The alpha reaches 0 after 0.4 of the 0.5 seconds, so the picture vanishes before it
        // stops growing.
        clip.Insert(0, image.Object.TweenScale(1, Seconds).WithEase(Ease.OutCubic))
            .Join(image.TweenAlpha(0, 0.8f * Seconds).WithEase(Ease.InQuad));
    }

    public void OnAnimationFinished() => Object.Destroy();
}
