namespace Skelmoor;

/// <summary>A leaf that the wind blows to the left, swinging up and down.</summary>
public sealed class FxLeaf : Component, IFixedStepHandler
{
    const float OffscreenX = -432;

    static readonly Color[] colors = [Color.FromHex("c9692f"), Color.FromHex("a8452c"), Color.FromHex("d99a3a"), Color.FromHex("7d5a35")];

    readonly Vector2 accel = new(GameRandom.GetFloat(-30, -10), GameRandom.GetFloat(-5, 5));
    readonly float swing = GameRandom.GetFloat(15, 40), swingFrequency = GameRandom.GetFloat(3, 6), spin = GameRandom.GetFloat(-320, 320);
    readonly double spawnTime = Clock.Fixed;
    Vector2 velocity = new(GameRandom.GetFloat(-300, -100), GameRandom.GetFloat(-80, 20));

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
