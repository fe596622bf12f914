/*
 * Throws a piece whose picture and effect run side by side: Show animates the sprite, while CoFly
 * waits out the same flight time, sets off the impact at the landing point and finally destroys
 * the object.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A piece of a boomer flies some way, and hurts whoever it lands on. Then it lies there until it fades.</summary>
public sealed class FxBoomerPart : Component
{
    const int NearestLanding = 65, FarthestLanding = 70;
    const float FlightSeconds = 0.6f, ImpactSeconds = 0.2f, LifeTime = 5, HidingTime = 2;
    const float ImpactRadius = 12;
    const int Damage = 10;
    const float TopHeight = 70, Turn = 410;

    Vector3 landing;

    public static void Throw(Vector3 from)
    {
        var dice = GameController.Instance.Dice;
        var part = new SceneObject("boomer part") { Position = from }.Add<FxBoomerPart>();
        // Has to be set before Show and CoFly start, since both read it.
        part.landing = from + new Vector3(dice.Direction() * dice.Next(NearestLanding, FarthestLanding), 0, 0);
        part.Show();
        part.RunRoutineOnSceneObject(part.CoFly(), Segment.FixedStep);
    }

    IEnumerator<float> CoFly()
    {
        yield return Timing.WaitForSeconds(FlightSeconds);
        DamageExplosion.Make(landing).InitImpact(Damage, ImpactRadius, ImpactSeconds);
        GameController.Instance.BattleEffects.SpawnDust(landing, small: true);
        // Covers lying and fading: 0.6 + 5 + 2 puts the removal 7.6 seconds after the throw, when
        // the fade ends.
        yield return Timing.WaitForSeconds(LifeTime + HidingTime);
        Object.Destroy();
    }

    void Show()
    {
        // Without a sprite there is nothing to fade, but CoFly still sets off the impact.
        if (ThrownPicture.Throw(Object, "z_boomer/forearm_near", 0.25f, landing, FlightSeconds, TopHeight, Turn) is not { } sprite)
            return;
        new Sequence()
            .AppendInterval(FlightSeconds + LifeTime)
            .Append(sprite.TweenAlpha(0, HidingTime))
            .On(TweenClock.Fixed).TiedTo(sprite.Object);
    }
}
