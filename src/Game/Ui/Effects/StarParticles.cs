using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows sparkles that come and go around something precious.</summary>
public sealed class StarParticles : Component
{
    public const string SpriteName = "rewards/sparkle";

    /// <summary>Time in which a sparkle grows, and then shrinks again.</summary>
    const float Seconds = 0.45f;

    RoutineHandle? routine;

    public float IntervalSeconds { get; init; } = 0.2f;

    /// <summary>The size of the largest sparkle.</summary>
    public float Size { get; init; } = 1;

    public Color Color { get; init; } = Color.White;

    protected override void OnEnable() => routine = this.RunRoutineOnSceneObject(CoTwinkle());

    protected override void OnDisable()
    {
        Timing.KillAndNull(ref routine);
        Object.DestroyChildren();
    }

    IEnumerator<float> CoTwinkle()
    {
        while (true)
        {
            var random = GameRandom.Shared;
            var (y, x) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            // Around the object rather than on it.
            var position = new Vector2(x, y) * Object.Rect.Size * (0.3f + 0.2f * random.NextSingle());
            var icon = Object.AddIcon(SpriteName, TextAnchor.MiddleCenter, position.X, position.Y);
            icon.Color = Color;
            var light = icon.Object;
            light.Scale = Vector2.Zero;
            light.TweenScale(Size * (0.5f + 0.5f * random.NextSingle()), Seconds).WithYoyo(2).OnComplete(light.Destroy);
            yield return Timing.WaitForSeconds(IntervalSeconds);
        }
    }
}
