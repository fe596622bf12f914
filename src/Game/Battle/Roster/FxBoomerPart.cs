using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A piece of a boomer flies some way, and hurts whoever it lands on. Then it lies there until it fades.</summary>
public sealed class FxBoomerPart : Component
{
    const int NearestLanding = 65, FarthestLanding = 70;
    const float FlightSeconds = 0.6f, ImpactSeconds = 0.2f, LifeTime = 5, HidingTime = 2;
    const float ImpactRadius = 12;
    const int Damage = 10;
    const float StartHeight = 30, TopHeight = 70, Turn = -410;

    Vector3 landing;

    public static void Throw(Vector3 from)
    {
        var dice = GameController.Instance.Dice;
        var part = new SceneObject("boomer part") { Position = from }.Add<FxBoomerPart>();
        part.landing = from + new Vector3(dice.Direction() * dice.Next(NearestLanding, FarthestLanding), 0, 0);
        part.Show();
        part.RunRoutineOnSceneObject(part.CoFly(), Segment.FixedStep);
    }

    IEnumerator<float> CoFly()
    {
        yield return Timing.WaitForSeconds(FlightSeconds);
        DamageExplosion.Make(landing).InitImpact(Damage, ImpactRadius, ImpactSeconds);
        GameController.Instance.BattleEffects.SpawnDust(landing, small: true);
        yield return Timing.WaitForSeconds(LifeTime + HidingTime);
        Object.Destroy();
    }

    void Show()
    {
        if (!BattleEffects.IsShown)
            return;
        float ground = ApplySpriteOffsetY.Get(landing.Z);
        var piece = new SceneObject("piece", Object) { Position = new Vector3(0, ground + StartHeight, 0), Scale = new Vector2(0.25f) };
        var sprite = piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite("z_boomer/forearm_near") });
        float side = landing.X - Object.WorldPosition.X;
        piece.TweenX(side, FlightSeconds).Eased(Ease.Linear).On(TweenClock.Fixed);
        piece.TweenAngle(MathF.CopySign(Turn, -side), FlightSeconds).On(TweenClock.Fixed);
        new Sequence()
            .Append(piece.TweenY(ground + TopHeight, FlightSeconds * 0.4f).Eased(Ease.OutQuad))
            .Append(piece.TweenY(ground, FlightSeconds * 0.6f).Eased(Ease.InQuad))
            .AppendInterval(LifeTime)
            .Append(sprite.TweenAlpha(0, HidingTime))
            .On(TweenClock.Fixed).TiedTo(piece);
    }
}
