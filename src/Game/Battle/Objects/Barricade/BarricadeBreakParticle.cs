namespace Skelmoor;

/// <summary>A piece of the barricade that is thrown through the air by an explosion.</summary>
public sealed class BarricadeBreakParticle : Component, IFixedStepHandler
{
    const float Gravity = 420;
    const float FadeSeconds = 0.3f;
    const float DropSeconds = 0.7f;
    const int SplintersPerBlast = 9;

    /// <summary>The depth at which splinters fly: in front of the whole battle.</summary>
    const float FlightDepth = -200;

    static readonly string[] pieces = ["plank", "stake", "sheet", "board", "tyre", "sack"];

    Vector3 velocity;
    float spin;

    /// <summary>Throws splinters and one or two large pieces into the air, and drops one or two on the road.</summary>
    /// <param name="position">on the screen</param>
    public static void SpawnBarricadeParticles(SceneObject container, Vector2 position)
    {
        int flyingCount = GameRandom.Shared.Next(1, 3);
        for (int i = 0; i < flyingCount; i++)
            Fling(Create(container, pieces.GetRandomElement(), position), force: 1);

        int droppedCount = GameRandom.Shared.Next(1, 3);
        for (int i = 0; i < droppedCount; i++)
            Drop(Create(container, pieces.GetRandomElement(), position));

        SpawnSplinters(container, position, SplintersPerBlast);
    }

    public static void SpawnSplinters(SceneObject? container, Vector2 position, int count)
    {
        for (int i = 0; i < count; i++)
            Fling(Create(container, "splinter", position), GameRandom.GetFloat(0.7f, 1.4f));
    }

    static SceneObject Create(SceneObject? container, string picture, Vector2 position)
    {
        var piece = new SceneObject("BarricadeParticle", container) { Position = new Vector3(position, FlightDepth) };
        piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/debris-" + picture) });
        return piece;
    }

    static void Fling(SceneObject piece, float force)
    {
        piece.Position += new Vector3(GameRandom.GetFloat(-15, 15), GameRandom.GetFloat(-15, 15), 0);
        piece.Angle = GameRandom.GetFloat(0, 360);

        piece.Add(new BarricadeBreakParticle
        {
            velocity = new Vector3(GetRandomSide() * GameRandom.GetFloat(40, 170), GameRandom.GetFloat(130, 270), 0) * force,
            spin = GetRandomSide() * GameRandom.GetFloat(200, 600),
        });
    }

    /// <summary>Makes a piece jump up, turn over once and fall flat on the road.</summary>
    static void Drop(SceneObject piece)
    {
        int side = GetRandomSide();
        float z = GameController.RoadMiddleZ + GameRandom.GetFloat(-40, 15);
        var from = piece.Position with { Z = z };
        piece.Position = from;
        piece.Scale = new Vector2(-side * 0.8f, 0.8f);

        _ = new Sequence()
            .Append(piece.TweenY(from.Y + GameRandom.GetFloat(25, 50), DropSeconds / 3).WithEase(Ease.OutQuad))
            .Append(piece.TweenY(ApplySpriteOffsetY.Get(z) - 3, DropSeconds).WithEase(Ease.OutBounce))
            .Insert(0, piece.TweenX(from.X + side * GameRandom.GetFloat(35, 80), DropSeconds))
            .Insert(0, piece.TweenAngle(-side * 360 + GameRandom.GetFloat(-12, 12), DropSeconds))
            // From now on it is drawn beneath all units.
            .Append(piece.TweenZ(z + GameController.RoadMaxZ, 0.01f))
            .LinkedTo(piece);
    }

    static int GetRandomSide() => GameRandom.Shared.Next(2) == 0 ? -1 : 1;

    protected override void OnCreate() =>
        Object.Require<SpriteRenderer>().TweenAlpha(0, FadeSeconds).WithDelay(GameRandom.GetFloat(0.8f, 1.3f)).OnComplete(Object.Destroy);

    public void OnFixedStep()
    {
        velocity.Y -= Gravity * Clock.Step;
        Object.Position += velocity * Clock.Step;
        Object.Angle += spin * Clock.Step;
    }
}
