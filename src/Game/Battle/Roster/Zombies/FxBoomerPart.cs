using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A piece of a boomer, which flies a short way and hurts every unit that it lands on, on any side. Then it fades.</summary>
public sealed class FxBoomerPart : Component
{
    const int MinLandingDistance = 65, MaxLandingDistance = 70;
    const float FlightSeconds = 0.6f, ImpactSeconds = 0.2f, LifeTime = 5, HidingTime = 2;
    const int Damage = 10;
    const float ArcHeight = 70, SpinDegrees = 720;

    static readonly Vector2 impactSize = new(24, 16);

    Vector3 landing;
    SpriteRenderer? sprite;

    /// <summary>Throws a piece to the left or right.</summary>
    public static void SpawnPart(Vector3 from)
    {
        var dice = GameController.Instance.Dice;
        // A little higher or lower, so that no two pieces overlap exactly. Height doesn't affect the damage.
        var start = from + new Vector3(0, GameRandom.Shared.Next(-2, 5), 0);
        var part = new SceneObject("boomer part") { Position = start }.Add<FxBoomerPart>();
        part.landing = from + new Vector3(dice.Direction() * dice.Next(MinLandingDistance, MaxLandingDistance), 0, 0);
        part.sprite = ThrownSprite.Throw(part.Object, "stage/boomer-part", scale: 1, part.landing, FlightSeconds, ArcHeight, SpinDegrees);
        part.RunRoutineOnSceneObject(part.CoFlyAndHit(), Segment.FixedStep);
    }

    IEnumerator<float> CoFlyAndHit()
    {
        yield return Timing.WaitForSeconds(FlightSeconds);

        var effects = GameController.Instance.BattleEffects;
        effects.SpawnDust(landing);

        var targetArea = new SceneObject("impact", Object) { WorldPosition = landing, Layer = BattleLayers.AllAttacker };
        targetArea.Add(new Footprint { Size = impactSize }).Entered += OnEntered;
        yield return Timing.WaitForSeconds(ImpactSeconds);
        targetArea.Destroy();

        // From now on the piece is drawn beneath all units.
        if (sprite != null)
            effects.StackedEffects.Push(Object);

        yield return Timing.WaitForSeconds(LifeTime);
        sprite?.TweenAlpha(0, HidingTime).On(TweenClock.Fixed);
        yield return Timing.WaitForSeconds(HidingTime);
        Object.Destroy();
    }

    void OnEntered(Footprint other)
    {
        var unit = other.Object.GetInParents<CommonUnitBehaviour>();
        if (unit == null || unit.Type == UnitType.Base)
            return;

        int direction = unit.XZ.X > landing.X ? 1 : -1;
        AttackManager.DoAttack(
            dealer: null, unit, Damage, DamageType.Explosion, direction, it => it.CausedBy = CreatureType.z_boomer);
    }
}
