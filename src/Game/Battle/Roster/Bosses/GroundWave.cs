namespace Skelmoor;

/// <summary>The picture of an attack that hits the whole road: dust and a ring spread from the point of impact.</summary>
public sealed class GroundWave : Component, IFixedStepHandler
{
    const float Speed = 900, MaxDistance = 480, PuffSpacing = 45;

    /// <summary>Distance from the feet of a boss to where his blow lands.</summary>
    const float ArmLength = 42;

    float travelledDistance;
    float nextPuffDistance = PuffSpacing;

    /// <summary>For cutscenes, which create the wave at a set time. Bosses call <see cref="Show"/>.</summary>
    public static Template Template { get; } = new("ground wave", it => it.Add<GroundWave>());

    /// <summary>The effect that appears along the wave's path.</summary>
    public string PuffFigure { get; init; } = "fxSmallDust";

    /// <summary>Returns where a boss's blow lands.</summary>
    public static Vector3 GetImpactPosition(Vector2 feet, int direction) => new(feet.X + direction * ArmLength, 0, feet.Y);

    public static void Show(Vector2 feet, int direction, string puffFigure = "fxSmallDust")
    {
        if (!BattleEffects.IsShown)
            return;

        var container = new SceneObject("ground wave", GameController.Instance.BattleEffects.EffectsParent)
        {
            Position = GetImpactPosition(feet, direction),
        };
        container.Add(new GroundWave { PuffFigure = puffFigure });
    }

    protected override void OnCreate()
    {
        GameController.Instance.BattleEffects.SpawnDust(Object.Position);
        // Deep enough to be drawn behind all units.
        var ringPosition = new Vector3(0, ApplySpriteOffsetY.Get(Object.WorldDepth), 100);
        var ring = new SceneObject("ring", Object) { Position = ringPosition, Scale = Vector2.Zero };
        ring.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/shock-ring"), Size = new Vector2(2 * MaxDistance, 90) })
            .TweenAlpha(0, MaxDistance / Speed).WithEase(Ease.InQuad);
        ring.TweenScale(1, MaxDistance / Speed).WithEase(Ease.Linear);
    }

    public void OnFixedStep()
    {
        travelledDistance += Speed * Clock.Step;
        while (nextPuffDistance < travelledDistance)
        {
            ShowPuff(-nextPuffDistance);
            ShowPuff(nextPuffDistance);
            nextPuffDistance += PuffSpacing;
        }

        if (travelledDistance > MaxDistance)
            Object.Destroy();
    }

    void ShowPuff(float offsetX)
    {
        float randomZ = GameRandom.Shared.NextSingle() * GameController.RoadMaxZ;
        GameController.Instance.BattleEffects.Show(PuffFigure, new Vector3(Object.Position.X + offsetX, 0, randomZ), x: 0, y: 0);
    }
}
