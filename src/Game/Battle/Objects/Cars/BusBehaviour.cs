using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The bus as the player's base. Its shield is the sum of the plates on its windows; a plate without health breaks off and is lost. The
/// remaining health decides the stars.
/// </summary>
public sealed class BusBehaviour : CommonBaseBehaviour
{
    public const float BusWidth = 300, BusHalfWidth = 150;
    public const float BusCenterX = -347, BusRight = -197, BusMinZ = 72;
    public const float BusExtraHalfWidthForAttackers = 10;
    public const float HealthBarWidth = 60;

    /// <summary>The area in which attackers find the bus.</summary>
    const float BoundsWidth = 320, BoundsDepth = 1000;

    const float BarX = 130, BarY = 152;

    public const float BarWorldX = BusCenterX + BarX;

    const float DamageWordX = 112, DamageWordY = 92;

    /// <summary>The explosions that destroy the bus, starting with the engine. By the last one it has backed away a little.</summary>
    static readonly BlastChain.Blast[] explosions = [new(135, 85, 1), new(30, 75, 1), new(85, 65, 0.9f), new(45, 95, 1.5f)];

    readonly List<CarPartId> lostParts = [];

    /// <summary>The plates that the bus can still lose, in the order in which they are hit; null if the battle began without any.</summary>
    Queue<CarPartBase>? partsForDamage;

    /// <summary>The shield of the bus when the plates were last updated.</summary>
    int lastShieldValue;

    /// <summary>Whether the battle began with parts in the boot that could have been fitted.</summary>
    public bool HadPartToFit { get; private set; }

    /// <summary>Plates that broke off in this fight.</summary>
    public IReadOnlyList<CarPartId> LostParts => lostParts;

    /// <summary>Raised when the health of the bus has been set.</summary>
    public event Action BusInited = delegate { };

    public override CreatureType CreatureType => CreatureType.h_base;
    public BattleBus Bus { get; private set; } = null!;

    public override bool CanHeal => base.CanHeal && GameController.Instance.IsInProgress;

    /// <summary>The full health: that of the player's bus, unless a trial sets another.</summary>
    static int Durability =>
        GameController.Settings.BusDurability > 0 ? GameController.Settings.BusDurability : BusManager.Instance.Durability;

    protected override Vector3 GetPositionForHealParticles() => new(BusHalfWidth, 78, 10);

    protected override void OnCreate() => Bus = Object.Require<BattleBus>();

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Width = BoundsWidth;
        Depth = BoundsDepth;

        lastShieldValue = BusManager.Instance.Shield;
        HadPartToFit = CarPartsManager.Instance.HasPartToFit;
        HealthPoints = new HealthPoints(Durability, lastShieldValue);
        HealthPoints.RestoreFullShield();
        partsForDamage = Bus.Presenter.GetWindowsForMakeDamage();
        CreateBar();

        BlinkMasks.AddRange(Bus.Presenter.Skin.LayerFront.Object.GetInChildren<SpriteRenderer>());
        BlinkMasks.AddRange(Bus.Presenter.Skin.LayerMiddle.Object.GetInChildren<SpriteRenderer>());
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);

        InitSounds();
        SoundManager.Instance?.AddBattleAudioChecker(Bus.CarAudioSource, isGamePaused => !isGamePaused);
        GameController.Instance.BattleEffects.CreateDamageWords(Object, new Vector3(DamageWordX, DamageWordY, 0), this);
        BusInited();
    }

    void CreateBar()
    {
        var bar = GameController.Instance.BattleEffects.CreateBaseBar(Object, new Vector3(BarX, BarY, 0), isEnemy: false);
        HealthBar = bar;
        if (bar == null)
            return;

        bar.HiddenByPreparing = true;
        // A bus that began with plates keeps its bar when they are gone.
        bar.ShowHealthWhenFull = partsForDamage != null;

        // The first plate to be hit is at the right end of the bar, as on the bus.
        var plates = partsForDamage?.Select(it => it.HP!).Reverse().ToArray() ?? [];
        // The health of the plates is the shield of the bus.
        bar.Init([HealthPoints], plates, HealthPoints.ValueType.HP, HealthPoints.ValueType.HP, big: true);
        Bus.CarSlowsFinished += () => bar.HiddenByPreparing = false;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        PlayBarricadeAttackedSound();
        if (GameController.Instance.IsTeamWon(Team) || IsDead || dealer == null)
            return false;

        if (options.TransformPosition is { } marker)
            SpawnSparkOnHit(marker.WorldPosition);

        var position = GetHitEffectPosition(dealer, options);
        base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        if (!Settings.Instance.LocalSave.IsImmortalBasesOn)
            HealthPoints.Subtract(damage, options.DamagePastShield);

        CheckDamageForShieldParts();
        SpawnDamageTextOnHit(position, damage);
        DoBlinkOnHit();
        Bus.ShakeCarcassOnHit();

        if (!IsDead)
            return false;

        Bus.Spawner.LockDoorNow();
        Collapse(CoDie());
        return true;
    }

    /// <summary>Lets the player keep the plates that are still on the bus, even if it is destroyed.</summary>
    public void KeepPlates() => partsForDamage?.Clear();

    Vector3 GetHitEffectPosition(ICommonBehaviour dealer, AttackOptions options)
    {
        if (options.TransformPosition is { } marker)
            return marker.WorldPosition + new Vector3(20, 0, 0);
        if (dealer is CommonUnitBehaviour { HitsFromAnywhere: true })
            return XYZ + new Vector3(140, 0, 0);

        return dealer.XYZ - new Vector3(20, 0, 0);
    }

    /// <summary>
    /// Subtracts the shield's losses from the plates, starting at the door. The player loses a broken plate permanently.
    /// </summary>
    void CheckDamageForShieldParts()
    {
        int lost = lastShieldValue - HealthPoints.ShieldCurrent;
        lastShieldValue = HealthPoints.ShieldCurrent;

        if (lost < 0)
            Log.Warning("Look bus shield healed, remove this warning, if bus can restore shield");

        while (lost > 0 && partsForDamage != null && partsForDamage.TryPeek(out var plate))
        {
            int before = plate.HP!.Total;
            if (plate.Attacked(lost))
            {
                // Only a part that isn't fitted to a bus can be deleted.
                plate.OwnedPart.SetNoCar();
                CarPartsManager.Instance.DeleteUnequippedOwnedPart(plate.OwnedPart.Id, count: 1);
                lostParts.Add(plate.OwnedPart.Id);
                partsForDamage.Dequeue();
            }

            // The next plate loses what this one couldn't.
            lost -= before;
        }
    }

    IEnumerator<float> CoDie()
    {
        while (Bus.CarState == CommonCar.State.Slows)
            yield return Timing.WaitForFrame;

        PlayBarricadeExplosionSound();
        Bus.CarState = CommonCar.State.MoveBack;
        yield return Timing.WaitFor(BlastChain.CoExplode(XYZ.X, explosions, (number, _) => Bus.ShowBlastDamage(number)));
        RaiseExplosionsFinished();
    }

    /// <summary>Shuts the door and makes the bus drive on after a won battle.</summary>
    public void BeginVictoryMove()
    {
        Bus.Spawner.Stop();
        Bus.Spawner.LockDoorNow();
        // The sounds of the fight fade out now, but the engine mustn't.
        SoundManager.SetMasterMixerGroupToSource(Bus.CarAudioSource);
        this.RunRoutineOnSceneObject(CoDriveOn(), Segment.FixedStep);
    }

    IEnumerator<float> CoDriveOn()
    {
        // Wait for the driver, who may be on the road or in the hatch.
        while (Bus.DriverMoveFromBus.Object.Active || Bus.Bill is { IsInside: false })
            yield return Timing.WaitForFrame;

        Bus.CarState = CommonCar.State.Moving;
    }
}
