namespace Skelmoor;

/// <summary>One leaf on its way to the left, down and up again.</summary>
public sealed class FxLeaf : Component, IFixedStep
{
    static readonly Color[] colors = [Color.FromHex("c9692f"), Color.FromHex("a8452c"), Color.FromHex("d99a3a"), Color.FromHex("7d5a35")];

    readonly float speed = Any(70, 130), fall = Any(8, 20), swing = Any(8, 22), beat = Any(1.5f, 3), spin = Any(-220, 220);
    readonly double born = Clock.Fixed;

    /// <summary>Beyond that nobody sees it.</summary>
    public required float LeavesAt { get; init; }

    static float Any(float min, float max) => min + (max - min) * Random.Shared.NextSingle();

    protected override void OnCreate() => Object.Add(new SpriteRenderer
    {
        Sprite = Assets.GetSprite("stage/leaf"),
        Tint = colors[Random.Shared.Next(colors.Length)],
    });

    public void OnFixedStep()
    {
        float rise = MathF.Cos((float)(Clock.Fixed - born) * beat) * swing - fall;
        Object.Position += new Vector3(-speed, rise, 0) * Clock.Step;
        Object.Angle += spin * Clock.Step;
        if (Object.Position.X < LeavesAt)
            Object.Destroy();
    }
}
