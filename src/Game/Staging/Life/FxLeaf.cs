namespace Skelmoor;

/// <summary>A leaf that the wind blows to the left, swinging up and down.</summary>
public sealed class FxLeaf : Component, IFixedStepHandler
{
    const float OffscreenX = -432;

    static readonly Color[] colors = [Color.FromHex("c9692f"), Color.FromHex("a8452c"), Color.FromHex("d99a3a"), Color.FromHex("7d5a35")];

    readonly Vector2 accel = new(GetRandom(-30, -10), GetRandom(-5, 5));
    readonly float swing = GetRandom(15, 40), swingFrequency = GetRandom(3, 6), spin = GetRandom(-320, 320);
    readonly double spawnTime = Clock.Fixed;
    Vector2 velocity = new(GetRandom(-300, -100), GetRandom(-80, 20));

    static float GetRandom(float min, float max) => new FloatRange(min, max).GetRandom();

    protected override void OnCreate() => Object.Add(new SpriteRenderer
    {
        Sprite = Assets.GetSprite("stage/leaf"),
        Tint = colors.GetRandomElement(),
    });

    public void OnFixedStep()
    {
        velocity += accel * Clock.Step;
        float flutter = MathF.Cos((float)(Clock.Fixed - spawnTime) * swingFrequency) * swing;
        Object.Position += new Vector3(velocity.X, velocity.Y + flutter, 0) * Clock.Step;
        Object.Angle += spin * Clock.Step;

        if (Object.Position.X < OffscreenX)
            Object.Destroy();
    }
}
