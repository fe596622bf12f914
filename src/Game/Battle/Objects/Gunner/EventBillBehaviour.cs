using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The bandits' gunner behind the barricade of their camp. He comes up to fire a burst at random targets, or to throw a grenade,
/// preferably at units that heal or strengthen others. Both have a cooldown. He can't be hurt.
/// </summary>
public sealed class EventBillBehaviour : HumanRangeBehaviour, IGrenadeThrower
{
    /// <summary>Times are in seconds; damage is per hit.</summary>
    public sealed record Stats(int Cooldown, int GrenadeCooldown, int Damage, int GrenadeDamage, int ShootingDuration);

    const float SecondsBeforeFirstBurst = 5;

    /// <summary>How far in front of the gunner the shots may hit the road if there is no target.</summary>
    const float StrayShotRange = 300;

    /// <summary>The gunner's position on the caravan's roof.</summary>
    static readonly Vector3 roofPosition = new(118, 0, 222);

    static readonly int hashAppear = ClipData.Hash("Appear"), hashDisappear = ClipData.Hash("Disappear");

    /// <summary>Set by <see cref="UpdateStats"/> before the first burst.</summary>
    Stats stats = new(Cooldown: int.MaxValue, GrenadeCooldown: int.MaxValue, Damage: 0, GrenadeDamage: 0, ShootingDuration: 0);

    /// <summary>When the last burst and the last grenade began. The first burst needs no cooldown, the first grenade does.</summary>
    double lastShootingTime = double.MinValue, lastGrenadeTime = Clock.Fixed;
    bool isFiring;

    public int GetGrenadeDamage => stats.GrenadeDamage;

    public override bool IsDeployed => false;

    static GameController Battle => GameController.Instance;

    /// <returns>null if the gunner has no picture</returns>
    public static EventBillBehaviour? Add(Spawner spawner)
    {
        var options = new Spawner.Options(CreatureType.b_bill, x: 0, z: 0, level: 0);
        var body = new SceneObject(nameof(CreatureType.b_bill), Battle.Object) { Position = roofPosition }.Add<BattleUnit>();
        if (!body.Init(options, spawner))
        {
            body.Object.Destroy();
            return null;
        }

        var gunner = body.Object.Add<EventBillBehaviour>();
        gunner.SpawnerInitialization(new Spawner.SpawnInfo { Options = options, Spawner = spawner, BattleUnit = body });
        gunner.HideFromBattle();
        SoundManager.Instance?.AddBattleAudioChecker(body.AudioSource, isGamePaused => !isGamePaused || !gunner.isFiring);
        body.BehaviourAdded();

        return gunner;
    }

    public void UpdateStats(Stats newStats) => stats = newStats;

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) => false;

    /// <summary>Does nothing, because gunners never panic.</summary>
    protected override void OnMoralDebuffApplied(bool debuffApplied) { }

    protected override IEnumerator<float> CoStates()
    {
        yield return Timing.WaitForSeconds(SecondsBeforeFirstBurst);

        while (Battle.IsInProgress)
        {
            if (Clock.HasReached(lastShootingTime + stats.Cooldown))
                yield return Timing.WaitFor(CoAppearFor(CoBurst()));
            if (Battle.IsInProgress && Clock.HasReached(lastGrenadeTime + stats.GrenadeCooldown))
                yield return Timing.WaitFor(CoAppearFor(CoThrowGrenade()));

            yield return Timing.WaitForFrame;
        }
    }

    IEnumerator<float> CoAppearFor(IEnumerator<float> action)
    {
        BattleUnit.AnimatorSprite.Visible = true;
        yield return Timing.WaitFor(CoPlayClipOnce(BattleUnit.GetClip(hashAppear)));
        yield return Timing.WaitFor(action);
        BattleUnit.AudioSource.Stop();
        yield return Timing.WaitFor(CoPlayClipOnce(BattleUnit.GetClip(hashDisappear)));
        BattleUnit.AnimatorSprite.Visible = false;
    }

    IEnumerator<float> CoBurst()
    {
        int clip = BattleUnit.GetClip(ClipData.HashFireMinigun);
        lastShootingTime = Clock.Fixed;
        isFiring = true;
        BattleUnit.PlayClip(clip, Shoot);

        while (Battle.IsInProgress && !Clock.HasReached(lastShootingTime + stats.ShootingDuration))
            yield return Timing.WaitForFrame;

        BattleUnit.ClearEventDelegate(clip);
        isFiring = false;
    }

    void Shoot()
    {
        Fire(spawnBullet: false, playSound: false);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayMinigun(BattleUnit.AudioSource));
        Battle.BattleEffects.Shaker?.ShakeOnBulletShot();

        if (Targeter.GetEventBillRandomTarget() is { IsDead: false } target)
        {
            AttackManager.DoAttack(this, target, stats.Damage, DamageType.Range, MoveDirectionX);
            return;
        }

        float x = GameRandom.GetFloat(roofPosition.X - StrayShotRange, roofPosition.X);
        float z = GameRandom.GetFloat(0, GameController.RoadMaxZ);
        Battle.BattleEffects.ShowBulletHit(new Vector3(x, 0, z));
    }

    static CommonUnitBehaviour? FindGrenadeTarget()
    {
        // The first person is a target only if there is no better one.
        var people = Battle.UnitRegister.LeftUnits.OfType<CommonUnitBehaviour>().ToList();
        return people.Skip(1).FirstOrDefault(it => it.CreatureType is CreatureType.h_medic or CreatureType.h_turbogirl)
            ?? people.FirstOrDefault()
            ?? Battle.UnitRegister.NeutralUnits.OfType<CommonUnitBehaviour>().FirstOrDefault();
    }

    IEnumerator<float> CoThrowGrenade()
    {
        lastGrenadeTime = Clock.Fixed;
        if (FindGrenadeTarget()?.XYZ is not { } aim)
            yield break;

        int clip = BattleUnit.GetClip(ClipData.HashThrowGrenade);
        yield return Timing.WaitFor(CoPlayClipOnce(clip, () => RageEventGrenadeBehaviour.ShowThrow(BattleUnit.Animator, aim)));
        this.RunRoutineOnSceneObject(RageEventGrenadeBehaviour.CoDrop(this, aim), Segment.FixedStep);
    }
}
