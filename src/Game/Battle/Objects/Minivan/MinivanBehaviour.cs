using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A minivan as the base of a side. While its shield lasts, each hit costs one point of shield and nearly always kills the attacker.
/// Between two waves the event moves the minivan with the methods here.
/// </summary>
public sealed class MinivanBehaviour : CommonBaseBehaviour
{
    public const float BusWidth = 133, BusExtraHalfWidthForAttackers = 10, BusCenterX = 256;

    /// <summary>How far behind its normal position the minivan starts a wave, and how far it backs out after one.</summary>
    const float MoveFromBackDelta = 30, MoveBackDelta = 400;
    const float BoundsDepth = 1000, BarY = 145;
    const float ShockSeconds = 0.2f, FireproofResist = 0.9f;
    const int ShockDamage = 500;

    static readonly BlastChain.Blast[] explosion = [new(0, 75, 1.3f)];

    Tween? move;

    public Minivan Minivan { get; private set; } = null!;

    public override CreatureType CreatureType => CreatureType.h_base;

    public bool NeedsToFollowUnits
    {
        get => Minivan.NeedsToFollowUnits;
        set => Minivan.NeedsToFollowUnits = value;
    }

    /// <summary>The sign of the minivan's X: each side has its own end of the road.</summary>
    int TeamSideMultiplier => Team == UnitTeam.Left ? -1 : 1;

    protected override Vector3 GetPositionForHealParticles() => new(0, 70, 1);

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Minivan = Object.Require<Minivan>();
        Width = BusWidth + 2 * BusExtraHalfWidthForAttackers;
        Depth = BoundsDepth;

        // A placeholder until InitHealth is called.
        HealthPoints = new HealthPoints(1, shieldMax: 0);

        BlinkMasks.Add(Minivan.Presenter.CarcassSprite);
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);
        InitSounds();
        SoundManager.Instance?.AddBattleAudioChecker(Minivan.CarAudioSource, isGamePaused => !isGamePaused);
    }

    public void InitHealth(int health, int shield)
    {
        HealthPoints = new HealthPoints(health, shield);
        HealthPoints.RestoreFullShield();
        HealthBar?.Object.Destroy();
        HealthBar = GameController.Instance.BattleEffects.CreateBaseBar(Object, new Vector3(0, BarY, 0), isEnemy: Team != UnitTeam.Left);
        HealthBar?.Init(HealthPoints, big: true);
        Minivan.Presenter.OnShieldChanged(shield);
    }

    public void ResetPosition() => PlaceAt(distanceBehind: 0);

    /// <param name="distanceBehind">how far behind its normal position, in units</param>
    void PlaceAt(float distanceBehind)
    {
        TweenUtils.KillAndNull(ref move);
        Minivan.StopMoving();
        Object.Position = Object.Position with { X = (BusCenterX + distanceBehind) * TeamSideMultiplier };
    }

    /// <summary>Moves the minivan into its normal position, from a little behind it.</summary>
    public void MoveFromBack(float duration)
    {
        Minivan.ResetState();
        Minivan.CarState = CommonCar.State.Slows;
        PlaceAt(MoveFromBackDelta);
        move = Object.TweenX(BusCenterX * TeamSideMultiplier, duration)
            .WithEase(Ease.OutCirc).On(TweenClock.Fixed).OnComplete(Minivan.ResetState);
    }

    /// <summary>Moves the minivan backwards off screen.</summary>
    public void MoveBack(float duration)
    {
        TweenUtils.KillAndNull(ref move);
        Minivan.StopMoving();
        Minivan.CarState = CommonCar.State.MoveBack;
        move = Object.TweenX((BusCenterX + MoveBackDelta) * TeamSideMultiplier, duration)
            .WithEase(Ease.OutSine).On(TweenClock.Fixed).OnComplete(Minivan.ResetState);
    }

    /// <summary>Makes the minivan drive down the road.</summary>
    public void MoveForward() => Minivan.CarState = CommonCar.State.Moving;

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;

        // An event that runs out of time ends with the base hitting itself, which no shield may prevent.
        bool isOwnBlow = ReferenceEquals(dealer, this) && options.DamagePastShield;
        if (HealthPoints.ShieldCurrent > 0 && !isOwnBlow)
        {
            // Items such as turrets can't wear the shield down.
            bool isByItem = dealer != null && UnitsManager.IsHumanItem(dealer.CreatureType);
            if (!isByItem)
                TakeDamage(dealer, amount: 1, dmgType, dmgDirX, options, pastShield: false);

            StrikeBack(dealer as CommonUnitBehaviour);
            Minivan.Presenter.OnShieldChanged(HealthPoints.ShieldCurrent);
            return false;
        }

        TakeDamage(dealer, damage, dmgType, dmgDirX, options, isOwnBlow);
        if (!IsDead)
            return false;

        Collapse(CoDeathExplosion());
        return true;
    }

    void TakeDamage(ICommonBehaviour? dealer, int amount, DamageType dmgType, int dmgDirX, AttackOptions options, bool pastShield)
    {
        PlayBarricadeAttackedSound();

        if (options.TransformPosition is { } marker)
        {
            SpawnSparkOnHit(marker.WorldPosition);
            SpawnDamageTextOnHit(marker.WorldPosition + new Vector3(20, 0, 0), amount);
        }

        base.Attacked(dealer, amount, dmgType, dmgDirX, options);
        if (!Settings.Instance.LocalSave.IsImmortalBasesOn)
            HealthPoints.Subtract(amount, pastShield);

        DoBlinkOnHit();
        Minivan.ShakeCarcassOnHit();
    }

    /// <summary>Gives the attacker an electric shock, or runs him over if the minivan is moving.</summary>
    void StrikeBack(CommonUnitBehaviour? unit)
    {
        if (unit == null || unit.IsDead)
            return;

        if (Minivan.CarState == CommonCar.State.Waiting)
            GameController.Instance.RunRoutineOnSceneObject(CoKillByBumper(unit), Segment.FixedStep);
        else
            CarBumper.KillByBumper(unit);
    }

    /// <summary>Gives the attacker an electric shock, and kills a fireproof one as if run over.</summary>
    static IEnumerator<float> CoKillByBumper(CommonUnitBehaviour unit)
    {
        // The shock freezes the attacker for a moment, as strongly as nitrogen.
        float strength = UnitsManager.GetTemplate(CreatureType.item_nitrogen).FreezeConfig?.Strength ?? 1;
        GameController.Instance.FreezeManager.AddZoneFreeze(unit, ShockSeconds, strength);
        yield return Timing.WaitForSeconds(ShockSeconds);

        if (unit.IsDead)
            yield break;

        // The shock does fire damage, which a fireproof unit would survive.
        if (unit.GetResist(DamageType.Fire) >= FireproofResist)
            CarBumper.KillByBumper(unit);
        else
            AttackManager.DoAttack(dealer: null, unit, ShockDamage, DamageType.Fire, dmgDirX: 1);
    }

    IEnumerator<float> CoDeathExplosion()
    {
        PlayBarricadeExplosionSound();
        yield return Timing.WaitFor(BlastChain.CoExplode(XYZ.X, explosion, (_, _) => { }));
        Minivan.CarState = CommonCar.State.MoveBack;
        RaiseExplosionsFinished();
    }
}
