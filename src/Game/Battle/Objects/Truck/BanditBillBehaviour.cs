using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The gunner on the roof of the bandits' truck. He comes up, fires a burst and ducks again. He can't be hurt or targeted.
/// </summary>
public sealed class BanditBillBehaviour : HumanRangeBehaviour
{
    public enum LocationState { Hidden, Engaging, Hiding }

    public const int ShootCooldown = 3, MaxShootCount = 7;

    /// <summary>The gunner misses only targets farther to his right than this.</summary>
    const float SureHitDistance = 30;

    /// <summary>Chance to hit at the end of the range, in percent.</summary>
    const float MinHitChancePercent = 10;

    static readonly int hashAppear = ClipData.Hash("Appear"), hashDisappear = ClipData.Hash("Disappear");

    double lastShootingTime = double.MinValue;

    /// <summary>Where the last hit was, which missed shots scatter around; a random place until the first hit.</summary>
    Vector2 lastShootTargetPosition;

    public LocationState State { get; private set; }

    public override bool IsDeployed => false;

    static Dice Dice => GameController.Instance.Dice;

    public void InitBandit(Spawner.SpawnInfo info)
    {
        lastShootTargetPosition = new Vector2(Dice.Range(BusBehaviour.BusRight, XZ.X), ZombieSpawner.GetConstRandomZ());
        SpawnerInitialization(info);
        HideFromBattle();
    }

    /// <summary>Makes the gunner fight or take cover. If he is up, he finishes his shot first.</summary>
    public void SetShouldEngage(bool shouldEngage)
    {
        if (shouldEngage)
            State = LocationState.Engaging;
        else
            State = BattleUnit.AnimatorSprite.Visible ? LocationState.Hiding : LocationState.Hidden;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) => false;

    /// <summary>Does nothing, because gunners never panic.</summary>
    protected override void OnMoralDebuffApplied(bool debuffApplied) { }

    protected override IEnumerator<float> CoStates()
    {
        while (true)
        {
            bool isReady = State != LocationState.Hidden && Clock.HasReached(lastShootingTime + ShootCooldown);
            if (isReady && FindShootableTarget())
                yield return Timing.WaitFor(CoBurst());
            else
                yield return Timing.WaitForFrame;
        }
    }

    /// <summary>Targets the best enemy in range.</summary>
    /// <returns>whether there is one</returns>
    bool FindShootableTarget()
    {
        if (Target is { IsDead: true })
            ClearTarget();

        SetTarget(Targeter.FindBestDistTargetForRangedHumanAttacker(Target, ShootingUtils.IsTargetInShootRangeRadius));
        return Target != null;
    }

    IEnumerator<float> CoBurst()
    {
        BattleUnit.AnimatorSprite.Visible = true;
        yield return Timing.WaitFor(CoPlayClipOnce(BattleUnit.GetClip(hashAppear)));

        for (int shots = 0; shots < MaxShootCount && State != LocationState.Hiding && FindShootableTarget(); shots++)
        {
            yield return Timing.WaitFor(CoShoot());
            lastShootingTime = Clock.Fixed;
        }

        ClearTarget();
        yield return Timing.WaitFor(CoPlayClipOnce(BattleUnit.GetClip(hashDisappear)));
        BattleUnit.AnimatorSprite.Visible = false;

        if (State == LocationState.Hiding)
            State = LocationState.Hidden;
    }

    protected override void Fire(bool spawnBullet, bool playSound)
    {
        // There is no bullet: the damage is done right here.
        base.Fire(spawnBullet: false, playSound: true);

        if (Target is { IsDead: false } target && WillBulletHit(target) && ShootingUtils.IsTargetInShootRangeRadius(target))
        {
            lastShootTargetPosition = target.XZ;
            AttackManager.DoAttack(this, target, Creature.Template.Weapon!.Damage.Value, DamageType.Range, MoveDirectionX);
            return;
        }

        FakeMissedShot();
    }

    /// <summary>
    /// Decides at random whether the gunner hits this target: always on the side of the bus, and seldom if the target has got far behind
    /// him.
    /// </summary>
    bool WillBulletHit(ICommonBehaviour target)
    {
        float distanceShare = Math.Clamp((target.XZ.X - XZ.X - SureHitDistance) / (Weapon.RangeRadius - SureHitDistance), 0, 1);
        float hitChance = float.Lerp(100, MinHitChancePercent, distanceShare);
        return hitChance > Dice.Range(0, 100);
    }

    void FakeMissedShot()
    {
        const float minDistanceFromGunner = 100;
        var scatter = new FloatRange(-15, 15);
        float x = Math.Min(lastShootTargetPosition.X, XZ.X - minDistanceFromGunner) + scatter.GetRandom();
        float z = lastShootTargetPosition.Y + scatter.GetRandom();
        GameController.Instance.BattleEffects.ShowBulletHit(new Vector3(x, 0, z));
    }
}
