using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The driver in the hatch of the bus. She comes up and shoots automatically when there is a target, and goes down after a while without
/// one. She can't be hurt, and the units on the road ignore her.
/// </summary>
public sealed partial class BillBehaviour : HumanRangeBehaviour
{
    /// <summary>What the gunner is doing. IdleAndFireDefault is unused.</summary>
    public enum AnimState
    {
        None, Hidden, AppearingDefault, IdleAndFireDefault, IdleAndFireAuto, HidingDefault, AppearingMinigun, FireMinigun, HidingMinigun,
        AppearingGrenade, ThrowGrenade, HidingGrenade, Finish,
    }

    /// <summary>Seconds without a target before the gunner goes down.</summary>
    const float AwaitingTime = 3;

    readonly Func<ICommonBehaviour, bool> isWorthShooting = it => it.Type != UnitType.Base;
    BattleBus bus = null!;
    WaterManager resourceManager = null!;
    int clipAppearDefault, clipDisappearDefault, clipFireAuto;
    bool isBattleEnded;

    /// <summary>The next state. Each state sets it before it ends.</summary>
    AnimState nextState;

    public AnimState CurrentState { get; private set; } = AnimState.Hidden;

    /// <summary>Whether the gunner is inside the bus with the hatch shut.</summary>
    public bool IsInside => CurrentState == AnimState.Hidden;

    /// <summary>Whether the gunner has fired in this battle, which wakes the zombies waiting on the road.</summary>
    public static bool DidFire { get; private set; }

    public override bool IsDeployed => false;

    protected override int ClipFire => clipFireMinigun;

    /// <summary>Whether the gunner has to put down her rifle, perhaps because she is out on the road as the driver.</summary>
    bool IsInterrupted => isBattleEnded || IsSpecialRequested || GameController.Instance.BillReferenceManager.IsBillActive;

    bool IsSpecialRequested => isMinigunRequested || IsGrenadeRequested;

    /// <summary>Sets the gunner up, hidden in the bus. Called once per battle.</summary>
    public void InitBill(HumanSpawner spawner, CreatureType humanType, BattleUnit battleUnit, BattleBus bus, WaterManager waterManager)
    {
        this.bus = bus;
        resourceManager = waterManager;
        DidFire = false;
        GameController.Instance.BattleEnded += OnBattleEnded;
        XRayManager.Instance.SpecialActivated += OnSpecialActivated;

        // A pause silences only the minigun, because its sound is long.
        SoundManager.Instance?.AddBattleAudioChecker(
            battleUnit.AudioSource, isGamePaused => !isGamePaused || CurrentState != AnimState.FireMinigun);

        var options = new Spawner.Options(humanType, x: 0, z: 0, level: 0) { SpawnLookDirectionX = 1 };
        SpawnerInitialization(new Spawner.SpawnInfo { Options = options, Spawner = spawner, BattleUnit = battleUnit });
        HideFromBattle();
    }

    protected override void OnDestroy()
    {
        XRayManager.Instance.SpecialActivated -= OnSpecialActivated;
        if (GameController.Instance.Exists())
            GameController.Instance.BattleEnded -= OnBattleEnded;

        base.OnDestroy();
    }

    void OnBattleEnded() => isBattleEnded = true;

    void OnSpecialActivated(XRayManager.SpecialsType type, Vector3 battlePoint)
    {
        if (type == XRayManager.SpecialsType.Minigun)
            isMinigunRequested = true;
        else if (type == XRayManager.SpecialsType.Grenade)
            BuyGrenade(battlePoint);
    }

    protected override void InitAnimationClips()
    {
        base.InitAnimationClips();
        clipAppearDefault = BattleUnit.GetClip(ClipData.HashAppearDefault);
        clipDisappearDefault = BattleUnit.GetClip(ClipData.HashDisappearDefault);
        clipFireAuto = BattleUnit.GetClip(ClipData.HashFireDefault);
        clipAppearMinigun = BattleUnit.GetClip(ClipData.HashAppearMinigun);
        clipDisappearMinigun = BattleUnit.GetClip(ClipData.HashDisappearMinigun);
        clipFireMinigun = BattleUnit.GetClip(ClipData.HashFireMinigun);
        clipAppearGrenade = BattleUnit.GetClip(ClipData.HashAppearGrenade);
        clipDisappearGrenade = BattleUnit.GetClip(ClipData.HashDisappearGrenade);
        clipThrowGrenade = BattleUnit.GetClip(ClipData.HashThrowGrenade);
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) => false;

    /// <summary>Does nothing, because gunners never panic.</summary>
    protected override void OnMoralDebuffApplied(bool debuffApplied) { }

    /// <summary>Does nothing, because the lines are for passengers, not for the gunner.</summary>
    public override void SpawnBalloon(UnitReplics.ReplicType replicType, bool ignoreCooldown = false) { }

    protected override IEnumerator<float> CoStates()
    {
        while (CurrentState != AnimState.Finish)
        {
            yield return Timing.WaitFor(CurrentState switch
            {
                AnimState.Hidden => CoHidden(),
                AnimState.AppearingDefault => CoAppear(clipAppearDefault, AnimState.IdleAndFireAuto),
                AnimState.IdleAndFireAuto => CoIdleAndFireAuto(),
                AnimState.HidingDefault => CoDisappear(clipDisappearDefault),
                AnimState.AppearingMinigun => CoAppear(clipAppearMinigun, AnimState.FireMinigun),
                AnimState.FireMinigun => CoFireMinigun(),
                AnimState.HidingMinigun => CoDisappear(clipDisappearMinigun),
                AnimState.AppearingGrenade => CoAppear(clipAppearGrenade, AnimState.ThrowGrenade),
                AnimState.ThrowGrenade => CoThrowGrenade(),
                AnimState.HidingGrenade => CoDisappear(clipDisappearGrenade),
                _ => throw new InvalidOperationException("Unexpected state: " + CurrentState),
            });

            if (nextState == AnimState.None)
                throw new InvalidOperationException("nextState is None");

            CurrentState = nextState;
        }
    }

    ICommonBehaviour? FindDistantTarget() => Targeter.FindBestDistTargetForHumanAttacker(isWorthShooting);

    IEnumerator<float> CoHidden()
    {
        // The gunner is also the driver: while she is beside the bus, the hatch stays shut.
        var driver = GameController.Instance.BillReferenceManager;
        while (isBattleEnded || driver.IsBillActive || !IsNeeded())
            yield return Timing.WaitForFrame;

        if (isMinigunRequested)
            nextState = AnimState.AppearingMinigun;
        else
            nextState = IsGrenadeRequested ? AnimState.AppearingGrenade : AnimState.AppearingDefault;

        bool IsNeeded() => IsSpecialRequested || FindDistantTarget() != null;
    }

    IEnumerator<float> CoAppear(int clip, AnimState next)
    {
        bus.Presenter.Skin.DoorTop.Object.Active = true;
        yield return Timing.WaitFor(CoMoveHatch(BusSkin.DoorTopAnimation.open));
        BattleUnit.AnimatorSprite.Visible = true;
        yield return Timing.WaitFor(CoPlayClipOnce(clip));
        nextState = next;
    }

    IEnumerator<float> CoDisappear(int clip)
    {
        yield return Timing.WaitFor(CoPlayClipOnce(clip));
        BattleUnit.AnimatorSprite.Visible = false;
        yield return Timing.WaitFor(CoMoveHatch(BusSkin.DoorTopAnimation.close));
        bus.Presenter.Skin.DoorTop.Object.Active = false;
        nextState = AnimState.Hidden;
    }

    IEnumerator<float> CoMoveHatch(BusSkin.DoorTopAnimation animation)
    {
        var hatch = bus.Presenter.Skin.DoorTop;
        bus.Presenter.Skin.SetDoorTopAnimation(animation);
        hatch.Restart();

        do
            yield return Timing.WaitForFrame;
        while (!hatch.Ended);
    }

    IEnumerator<float> CoIdleAndFireAuto()
    {
        BattleUnit.PlayClip(ClipIdle);

        double idleSince = Clock.Fixed;
        nextState = AnimState.HidingDefault;

        while (!IsInterrupted)
        {
            var target = FindDistantTarget();
            if (target == null && Clock.HasReached(idleSince + AwaitingTime))
                yield break;

            SetTarget(target);

            if (target == null || !ShootingUtils.IsTargetInShootRangeRadius(target))
            {
                BattleUnit.PlayClipIfNotPlaying(ClipIdle);
                yield return Timing.WaitForFrame;
                continue;
            }

            yield return Timing.WaitFor(CoHesitate());
            if (IsInterrupted || target.IsDead)
                continue;

            yield return Timing.WaitFor(CoPlayClipOnce(clipFireAuto, OnRifleShotTriggered));
            idleSince = Clock.Fixed;
        }
    }

    /// <summary>Waits for a moment before a shot, like other units. Ends early if the minigun is requested or the battle ends.</summary>
    IEnumerator<float> CoHesitate()
    {
        bool isReady = false;
        RoutineHandle? waitRoutine = this.RunRoutineOnSceneObject(CoWait(), Segment.FixedStep);
        while (!isReady && !isBattleEnded && !isMinigunRequested)
            yield return Timing.WaitForFrame;

        Timing.KillAndNull(ref waitRoutine);

        IEnumerator<float> CoWait()
        {
            // Despite its name, this also delays shots.
            yield return Timing.WaitFor(CoBeforeMeleeAttack(ClipIdle));
            isReady = true;
        }
    }

    void OnRifleShotTriggered()
    {
        DidFire = true;
        Fire(spawnBullet: false, playSound: true);
        if (Target is { IsDead: false } target)
            DoAttack(target, BusManager.Instance.Damage);
    }

    /// <summary>Damages the target, which the gunner never misses, and shows the bullet.</summary>
    void DoAttack(ICommonBehaviour target, int damage)
    {
        GameController.Instance.BattleEffects.ShowBulletHit(FindBulletHit(target.XYZ));
        bool isKill = AttackManager.DoAttack(this, target, damage, DamageType.Range, MoveDirectionX);
        if (isKill && UnitsManager.IsZombie(target.CreatureType))
            AchievementService.Instance.Post(Achievement.UseXRay, 1);
    }

    /// <summary>Returns where a bullet through the target's chest hits the road.</summary>
    Vector3 FindBulletHit(Vector3 target)
    {
        const int minHeight = 41, maxHeight = 49;
        var gun = XYZ;
        float headHeight = target.Y + GameRandom.Shared.Next(minHeight, maxHeight);
        float chestHeight = headHeight * 0.5f;
        float heightShare = chestHeight / gun.Y;
        // Extends the line from the gun through the chest down to the road.
        var hit = (gun * heightShare - target) / (heightShare - 1);
        // A horizontal shot never hits the road.
        return float.IsFinite(hit.X) && float.IsFinite(hit.Z) ? hit with { Y = 0 } : target;
    }
}
