namespace Skelmoor;

/// <summary>The picture of an attack that hits the whole road: dust and a ring spread from the point of impact.</summary>
public sealed class GroundWave : Component, IFixedStep
{
    const float Speed = 900, Reach = 480, PuffEvery = 45;

    /// <summary>Distance from the feet of a boss to where his blow lands.</summary>
    const float ArmsLength = 42;

    float travelled;
    int puffs;

    public static Template Template { get; } = new("ground wave", static it => it.Add<GroundWave>());

    /// <summary>The effect that appears along the wave's path.</summary>
    public string Puff { get; init; } = "fxSmallDust";

    /// <summary>Returns where a boss's blow lands.</summary>
    public static Vector3 PlaceBefore(Vector2 feet, int direction) => new(feet.X + direction * ArmsLength, 0, feet.Y);

    public static void Show(Vector2 feet, int direction, string puff = "fxSmallDust")
    {
        if (!BattleEffects.IsShown)
            return;
        var place =
            new SceneObject("ground wave", GameController.Instance.BattleEffects.EffectsParent) { Position = PlaceBefore(feet, direction) };
        place.Add(new GroundWave { Puff = puff });
    }

    protected override void OnCreate()
    {
        GameController.Instance.BattleEffects.SpawnDust(Object.Position);
        var ring =
            new SceneObject("ring", Object) { Position = new Vector3(0, ApplySpriteOffsetY.Get(Object.WorldDepth), 100), Scale = default };
        ring.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/shock-ring"), Size = new Vector2(2 * Reach, 90) })
            .TweenAlpha(0, Reach / Speed).Eased(Ease.InQuad);
        ring.TweenScale(1, Reach / Speed).Eased(Ease.Linear);
    }

    public void OnFixedStep()
    {
        travelled += Speed * Clock.Step;
        for (; (puffs + 1) * PuffEvery < travelled; puffs++)
        {
            ShowPuff(-(puffs + 1) * PuffEvery);
            ShowPuff((puffs + 1) * PuffEvery);
        }
        if (travelled > Reach)
            Object.Destroy();
    }

    void ShowPuff(float aside) => GameController.Instance.BattleEffects.Show(
        Puff, new Vector3(Object.Position.X + aside, 0, Luck.Shared.NextSingle() * GameController.RoadMaxZ), 0, 0);
}
