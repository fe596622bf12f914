using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A quarry charge or a rocket that a unit throws far ahead. It explodes where it lands.</summary>
public sealed class GrenadeBehaviour : Component
{
    public const float FlightSeconds = 0.9f;

    const float ThrowDistance = 190, ThrowOffsetZ = 11;
    const float ArcHeight = 95, ChargeSpinDegrees = 540;

    /// <summary>Angle at which a rocket takes off and lands, in degrees.</summary>
    const float RocketAngle = 50;

    Vector3 landing;
    Aoe.Template blast;

    /// <summary>Returns where the unit's throw lands: a fixed distance ahead, and a little nearer to the viewer if there is room.</summary>
    public static Vector3 GetLandingPosition(CommonUnitBehaviour unit) => new(
        unit.XZ.X + ThrowDistance * unit.MoveDirectionX, 0,
        Math.Clamp(unit.XZ.Y - ThrowOffsetZ, GameController.RoadMinZ, GameController.RoadMaxZ));

    /// <summary>Throws the unit's quarry charge or rocket.</summary>
    /// <param name="unit">may already be dead</param>
    public static void SpawnGrenade(CommonUnitBehaviour unit)
    {
        var grenade = new SceneObject("grenade") { Position = unit.XYZ }.Add<GrenadeBehaviour>();
        bool isRocket = unit is QueenBehaviour;
        grenade.landing = GetLandingPosition(unit);
        grenade.blast = isRocket && unit.IsSpecialBought ? Aoe.Template.QueenSpecialGrenadeExplosion : Aoe.Template.GrenadeExplosion;

        if (isRocket)
            grenade.ShowRocket(unit);
        else
            ThrownSprite.Throw(
                grenade.Object, "stage/quarry-charge", scale: 1, grenade.landing, FlightSeconds, ArcHeight, ChargeSpinDegrees,
                unit.BattleUnit.Animator);

        var cause = new Spawner.SpawnInfo
        {
            Spawner = unit.SpawnInfo.Spawner,
            Options = unit.SpawnInfo.Options,
            SpawnedByUnit = unit.CreatureType,
        };
        grenade.RunRoutineOnSceneObject(grenade.CoFlyAndExplode(cause), Segment.FixedStep);
    }

    /// <summary>For developers: marks where the unit's throws would land. The mark moves with the unit.</summary>
    public static void SetupAsPreview(CommonUnitBehaviour unit)
    {
        var position = ApplySpriteOffsetY.Get(new Vector3(ThrowDistance, 0, -ThrowOffsetZ));
        new SceneObject("landing", unit.BattleUnit.Animator.Object) { Position = position }
            .Add(new SpriteRenderer { Sprite = Assets.GetSprite("ui/glyph-close") });
    }

    void ShowRocket(CommonUnitBehaviour unit)
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayGrenadeLauncherSound(unit.BattleUnit.AudioSource));
        var animator = unit.BattleUnit.Animator;
        if (ThrownSprite.Throw(Object, "stage/rocket", scale: 1, landing, FlightSeconds, ArcHeight, RocketAngle, animator) is not { } rocket)
            return;

        rocket.Object.Scale = new Vector2(unit.MoveDirectionX, 1);
        rocket.Object.Angle = RocketAngle * unit.MoveDirectionX;
    }

    IEnumerator<float> CoFlyAndExplode(Spawner.SpawnInfo cause)
    {
        yield return Timing.WaitForSeconds(FlightSeconds);
        GameController.Instance.AoeTemplates.Spawn(blast, landing, cause);
        SoundManager.TryPlayAt<SoundsBattle>(landing, it => it.PlayGrenadeBlast());
        Object.Destroy();
    }
}
