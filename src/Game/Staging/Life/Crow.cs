namespace Skelmoor;

/// <summary>A crow that flies past from right to left, as a sign of the last wave.</summary>
public sealed class Crow : Component, IFixedStepHandler
{
    const float MinVelocity = 50, MaxVelocity = 200;
    const float OffscreenX = -2000;

    Vector2 velocity, accel;
    string clip = ClipData.CrowFly;

    /// <param name="position">the visible start position in the sky</param>
    /// <param name="figure">can also be another flying animal, such as a bat</param>
    public static void Create(SceneObject parent, Vector3 position, string figure = "crow", string clip = ClipData.CrowFly) =>
        new SceneObject(figure, parent) { Position = position, Scale = new Vector2(-1, 1) }.Add(new Crow { clip = clip });

    protected override void OnCreate()
    {
        velocity = new Vector2(GameRandom.GetFloat(-MaxVelocity, -MinVelocity), GameRandom.GetFloat(2, 10));
        accel = new Vector2(GameRandom.GetFloat(-50, -10), GameRandom.GetFloat(0, 20));

        // The faster the crow, the faster its wings beat. Its object has the name of its figure.
        float share = Math.Clamp((-velocity.X - MinVelocity) / (MaxVelocity - MinVelocity), 0, 1);
        var animator = Object.Add(new Animator { Figure = Figures.Get(Object.Name), Speed = 1 + share });
        animator.Play(ClipData.Hash(clip), GameRandom.Shared.NextSingle());
        Object.Add<FigureRenderer>();
    }

    public void OnFixedStep()
    {
        velocity += accel * Clock.Step;
        Object.Position += new Vector3(velocity * Clock.Step, 0);
        if (Object.Position.X < OffscreenX)
            Object.Destroy();
    }
}
