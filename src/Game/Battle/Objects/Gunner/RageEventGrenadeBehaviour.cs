using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A gunner's falling jam jar. It explodes close to its target; the thrower decides the damage.</summary>
public sealed class RageEventGrenadeBehaviour : Component
{
    const float ThrowSeconds = 0.55f, SecondsOutOfSight = 0.5f, FallSeconds = 0.55f;

    /// <summary>Height at which the jar is off screen.</summary>
    const float SkyHeight = 340;
    const float Spin = 500;

    /// <summary>Offset from the target to the start of the fall, and from there to the explosion, for a throw to the right.</summary>
    static readonly Vector3 start = new(-133, 0, 62), path = new(138, 0, -72);

    /// <summary>Lets a thrown jar come down after a moment out of sight.</summary>
    public static IEnumerator<float> CoDrop(CommonUnitBehaviour thrower, Vector3 aim)
    {
        yield return Timing.WaitForSeconds(SecondsOutOfSight);
        Drop(thrower, aim);
    }

    static void Drop(CommonUnitBehaviour thrower, Vector3 aim) =>
        new SceneObject("jam jar").Add<RageEventGrenadeBehaviour>().InitSpawnable(new Spawner.SpawnInfo
        {
            Spawner = thrower.SpawnInfo.Spawner,
            SpawnedByUnit = thrower.CreatureType,
            Options = new Spawner.Options(XRayManager.Grenade, aim.X, aim.Z, Spawner.Options.UnsetLevel)
            {
                SpawnLookDirectionX = Spawner.TeamToDir(thrower.Team),
            },
            BattleUnit = thrower.BattleUnit,
        });

    /// <param name="info">its options contain the target and the direction of the throw</param>
    public void InitSpawnable(Spawner.SpawnInfo info)
    {
        var direction = new Vector3(info.Options.SpawnLookDirectionX, 1, 1);
        Object.Position = new Vector3(info.Options.X, 0, info.Options.Z) + start * direction;

        var landing = Object.Position + path * direction;
        var ground = new Vector2(landing.X, ApplySpriteOffsetY.Get(landing.Z));
        if (BattleEffects.IsShown)
            Fly(new Vector2(Object.Position.X, SkyHeight), ground, FallSeconds, Ease.InSine);

        this.RunRoutineOnSceneObject(CoFallAndExplode(landing, info), Segment.FixedStep);
    }

    IEnumerator<float> CoFallAndExplode(Vector3 landing, Spawner.SpawnInfo spawnInfo)
    {
        yield return Timing.WaitForSeconds(FallSeconds);
        GameController.Instance.AoeTemplates.Spawn(Aoe.Template.GrenadeExplosion, landing, spawnInfo);
        SoundManager.TryPlayAt<SoundsBattle>(landing, it => it.PlayGrenadeBlast());
        Object.Destroy();
    }

    /// <summary>Only shows the jar flying up from the hand and off screen.</summary>
    public static void ShowThrow(Animator thrower, Vector3 aim)
    {
        if (BattleEffects.IsShown && thrower.FindJointPosition("grenade") is { } hand)
            Fly(hand, new Vector2(float.Lerp(hand.X, aim.X, 0.3f), SkyHeight), ThrowSeconds, Ease.OutSine);
    }

    static void Fly(Vector2 from, Vector2 to, float seconds, Ease easeY)
    {
        var jar = new SceneObject("jar", GameController.Instance.BattleEffects.EffectsParent) { Position = new Vector3(from, 0) };
        jar.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/jam-jar") });

        new Sequence()
            .Insert(0, jar.TweenX(to.X, seconds).WithEase(Ease.Linear))
            .Insert(0, jar.TweenY(to.Y, seconds).WithEase(easeY))
            .Insert(0, jar.TweenAngle(MathF.CopySign(Spin, from.X - to.X), seconds).WithEase(Ease.Linear))
            .On(TweenClock.Fixed).LinkedTo(jar).OnComplete(jar.Destroy);
    }
}
