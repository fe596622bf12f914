namespace Skelmoor;

/// <summary>A piece of the barricade that flies off with a blast, or lies where it fell.</summary>
public sealed class BarricadeBreakParticle : Component, IFixedStep
{
    const float Gravity = 420;
    const float FadeSeconds = 0.4f;

    /// <summary>In front of the whole battle.</summary>
    const float FlightDepth = -200;

    static readonly string[] pictures = ["fxExplosion/bit1", "fxExplosion/bit2", "fxExplosion/bit3", "fxExplosion/bit4"];

    Vector3 velocity;
    float spin;

    /// <summary>One or two fly, one or two lie there at once.</summary>
    public static void Scatter(SceneObject container, Vector3 at)
    {
        for (int i = Random.Shared.Next(1, 3); i > 0; i--)
            Fly(container, at);
        for (int i = Random.Shared.Next(1, 3); i > 0; i--)
            Lie(container, at);
    }

    static void Fly(SceneObject container, Vector3 at)
    {
        var place = Add(container, new Vector3(at.X + Any(-20, 20), at.Y + ApplySpriteOffsetY.Get(at.Z) + Any(0, 20), FlightDepth), 1.6f);
        place.Add(new BarricadeBreakParticle
        {
            velocity = new Vector3(Side() * Any(40, 160), Any(120, 260), 0),
            spin = Any(-500, 500),
        });
    }

    static void Lie(SceneObject container, Vector3 at)
    {
        float z = Math.Clamp(at.Z + Any(-15, 15), GameController.RoadMinZ, GameController.RoadMaxZ);
        var place = Add(container, new Vector3(at.X + Side() * Any(35, 80), ApplySpriteOffsetY.Get(z) - 3, z), 1.3f);
        place.Angle = Any(0, 360);
    }

    static SceneObject Add(SceneObject container, Vector3 at, float size)
    {
        var place = new SceneObject("BarricadeParticle", container) { Position = at, Scale = new Vector2(size) };
        place.Add(new SpriteRenderer { Sprite = Assets.GetSprite(pictures[Random.Shared.Next(pictures.Length)]) });
        return place;
    }

    static float Any(float min, float max) => min + (max - min) * Random.Shared.NextSingle();

    static int Side() => Random.Shared.Next(2) == 0 ? -1 : 1;

    protected override void OnCreate() =>
        Object.Get<SpriteRenderer>()!.TweenAlpha(0, FadeSeconds).After(Any(0.8f, 1.4f)).OnComplete(Object.Destroy);

    public void OnFixedStep()
    {
        velocity.Y -= Gravity * Clock.Step;
        Object.Position += velocity * Clock.Step;
        Object.Angle += spin * Clock.Step;
    }
}
