using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows falling flakes and creeping fog over frozen ground. Both end before the frost begins to thaw.</summary>
public static class FxSnow
{
    /// <summary>How many seconds before the thaw the flakes and the fog end.</summary>
    const float FlakesSecondsBeforeThaw = 1, FogSecondsBeforeThaw = 3;

    const float FlakesHeight = 46, FogHeight = 5;

    static readonly Color fogColor = Color.FromHex("d6f2ff").WithAlpha(0.3f);

    public static void Create(AoeObject area)
    {
        float width = 2 * area.HalfSize.X;
        Play(area, FlakesHeight, FlakesSecondsBeforeThaw, new Particles
        {
            Sprite = Assets.GetSprite("stage/snowflake"),
            EmitterSize = new Vector2(width, 30),
            Rate = 12,
            Lifetime = new FloatRange(1.2f, 1.8f),
            Size = new FloatRange(0.4f, 0.9f),
            SizeOverLifetime = (0.6f, 1),
            VelocityX = new FloatRange(-6, 6),
            VelocityY = new FloatRange(-26, -16),
            FadeStart = 0.7f,
        });

        Play(area, FogHeight, FogSecondsBeforeThaw, new Particles
        {
            Sprite = Assets.GetSprite("ui/glow"),
            StartColor = fogColor,
            EmitterSize = new Vector2(width, area.HalfSize.Y / 2),
            Rate = 8,
            Lifetime = new FloatRange(1.6f, 2.4f),
            Size = new FloatRange(0.4f, 0.6f),
            SizeOverLifetime = (0.3f, 1.3f),
            VelocityX = new FloatRange(-7, 7),
            VelocityY = new FloatRange(0, 3),
            FadeStart = 0.3f,
        });
    }

    static void Play(AoeObject area, float height, float secondsBeforeThaw, Particles particles)
    {
        float groundY = ApplySpriteOffsetY.Get(area.XYZ.Z);
        // Drawn in front of everybody in the area.
        var position = new Vector3(0, groundY + height, -area.HalfSize.Y);
        var container = new SceneObject("snow", area.Object) { Position = position };
        // A sandstorm blows flakes and fog away like smoke.
        SandEffect.MoveSmoke(particles);
        container.Add(particles).Play();
        Timing.CallDelayed(area.Template.VisualLifeTime - secondsBeforeThaw, particles.Stop, container, Segment.FixedStep);
    }
}
