namespace Skelmoor;

/// <summary>A leaf that the wind blows to the left, swinging up and down.</summary>
public sealed class FxLeaf : Component, IFixedStep
{
    const float OutOfSight = -432;

    static readonly Color[] colors = [Color.FromHex("c9692f"), Color.FromHex("a8452c"), Color.FromHex("d99a3a"), Color.FromHex("7d5a35")];

    readonly Vector2 accel = new(Any(-30, -10), Any(-5, 5));
    readonly float swing = Any(15, 40), beat = Any(3, 6), spin = Any(-320, 320);
    readonly double born = Clock.Fixed;
    Vector2 velocity = new(Any(-300, -100), Any(-80, 20));

    static float Any(float min, float max) => new Spread(min, max).Any();

    protected override void OnCreate() => Object.Add(new SpriteRenderer
    {
        Sprite = Assets.GetSprite("stage/leaf"),
        Tint = colors[Luck.Shared.Next(colors.Length)],
    });

    public void OnFixedStep()
    {
        velocity += accel * Clock.Step;
        float flutter = MathF.Cos((float)(Clock.Fixed - born) * beat) * swing;
        Object.Position += new Vector3(velocity.X, velocity.Y + flutter, 0) * Clock.Step;
        Object.Angle += spin * Clock.Step;
        if (Object.Position.X < OutOfSight)
            Object.Destroy();
    }
}
