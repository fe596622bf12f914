using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The last boss, who blocks the last road instead of a barricade. At three quarters and at half of his health he clears the road and
/// takes a quarter of the bus's health; then a countdown starts, and his final strike destroys it. In between he slams the road with fire.
/// </summary>
[BehaviourOf(CreatureType.z_cephalopoda)]
public sealed class CephalopodaBehaviour : ZombieBehaviour
{
    const float OpeningSeconds = 2;
    const int FirstUltPercent = 75, SecondUltPercent = 50;
    const float UltBusFraction = 0.25f;

    /// <summary>Range of a slam, as a multiple of the distance to the bus.</summary>
    const float SlamRangeFactor = 1.25f;

    /// <summary>Distance from the boss's position, which is his front, to the middle of his picture, where the health bar is.</summary>
    const float CenterOffset = 103;

    const int HitSoundCount = 4;

    /// <summary>Brightness of the blink after a hit. The boss fills a third of the screen, so it has to be faint.</summary>
    const float BlinkStrength = 0.35f;

    /// <summary>
    /// The flash of the whole screen at an ultimate strike. It fades in and out softly, and only once, because a strobe hurts the eyes and
    /// is dangerous to some people.
    /// </summary>
    const float FlashSeconds = 0.12f, AfterglowSeconds = 0.6f, FlashStrength = 0.75f;

    static readonly int hashAsleep = ClipData.Hash("Idle3"), hashRising = ClipData.Hash("Idle2");

    readonly List<AudioSource> audioSources = [];
    double lastSimpleAttackFixTime = Clock.Fixed;

    /// <summary>The distance at which a slam does no more damage.</summary>
    float simpleAttackRange;

    /// <summary>Raised when the boss starts one of his three ultimate strikes.</summary>
    public event Action UltimateStrike = delegate { };

    static GameController Battle => GameController.Instance;
    static BattleParams Params => BattleParams.Instance;

    float HealthPercent => Creature.HealthPoints.CurrentInPercent;

    protected override float BarOffsetX => CenterOffset * -MoveDirectionX;

    protected override void CustomZombieInit()
    {
        for (int i = 0; i < HitSoundCount; i++)
            audioSources.Add(Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup }));

        DenyFireDisintegration = true;
        FaceMoveDirection();
    }

    protected override IEnumerator<float> CoMain()
    {
        float busX = Battle.LeftTeam.BattleBus?.Object.WorldPosition.X ?? BusBehaviour.BusCenterX;
        simpleAttackRange = SlamRangeFactor * MathF.Abs(busX - XZ.X);

        double openingEnd = Clock.Fixed + OpeningSeconds;
        while (!IsDead && !Clock.HasReached(openingEnd))
            yield return Timing.WaitFor(CoIdle(BattleUnit.GetClip(hashAsleep)));

        yield return Timing.WaitFor(CoRise());
        while (!IsDead && HealthPercent > FirstUltPercent)
            yield return Timing.WaitFor(CoIdle(ClipIdle));

        yield return Timing.WaitFor(SpecialAttack(UltBusFraction));
        while (!IsDead && HealthPercent > SecondUltPercent)
            yield return Timing.WaitFor(CoSlamOrIdle());

        yield return Timing.WaitFor(SpecialAttack(UltBusFraction));
        if (!IsDead)
            Battle.HudOrNull?.FinalStrikeUI.ShowTimer(TimeSpan.FromSeconds(Params.CephalopodaFinalStrikeCooldown));

        double finalStrikeTime = Clock.Fixed + Params.CephalopodaFinalStrikeCooldown;
        while (!IsDead && !Clock.HasReached(finalStrikeTime))
            yield return Timing.WaitFor(CoSlamOrIdle());

        yield return Timing.WaitFor(SpecialAttack(busFraction: 1));
        while (!IsDead)
            yield return Timing.WaitFor(CoIdle(ClipIdle));
    }

    IEnumerator<float> CoRise()
    {
        const float rumbleSeconds = 3;
        if (IsDead)
            yield break;

        SoundManager.TryPlayOn<SoundsBattle>(it => it.CephStart(BattleUnit.AudioSource));
        Battle.BattleEffects.Shaker?.ShakeOnGroundHit(rumbleSeconds, multiplier: 0.5f);
        yield return Timing.WaitFor(CoIdle(BattleUnit.GetClip(hashRising)));
    }

    IEnumerator<float> CoSlamOrIdle()
    {
        if (!Clock.HasReached(lastSimpleAttackFixTime + Params.CephalopodaSimpleAttackCooldown))
            return CoIdle(ClipIdle);

        lastSimpleAttackFixTime = Clock.Fixed;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.CephMelee(BattleUnit.AudioSource));
        return CoAttack();
    }

    /// <summary>Hits everybody on the road, including zombies, and sets them on fire. The damage decreases with distance.</summary>
    public override bool Attack(bool isCritical)
    {
        Battle.BattleEffects.Shaker?.ShakeOnGroundHit(duration: 0.5f, multiplier: 2);
        GroundWave.Show(XZ with { Y = GameController.RoadMiddleZ }, MoveDirectionX, "fxBurning");

        foreach (var unit in GetVictims(Battle.UnitRegister.Units))
        {
            float falloff = Math.Min(1, MathF.Abs(unit.XZ.X - XZ.X) / simpleAttackRange);
            int damage = (int)((1 - falloff) * Params.CephalopodaSimpleAttackDamage);
            Scorch(unit, damage);
            Battle.FireManager.MakeRepeatDamage(unit, FireManager.DefaultInterval, Params.CephalopodaFireRepeatDamage, CreatureType, Team);
        }

        return true;
    }

    /// <param name="busFraction">share of the bus's full health that it takes</param>
    IEnumerator<float> SpecialAttack(float busFraction)
    {
        if (IsDead)
            yield break;

        UltimateStrike();
        SoundManager.TryPlayOn<SoundsBattle>(it => it.CephUlt(BattleUnit.AudioSource));
        yield return Timing.WaitFor(CoPlayClipOnce(BattleUnit.GetClip(ClipData.HashFire), () => Strike(busFraction)));
    }

    void Strike(float busFraction)
    {
        Battle.BattleEffects.Shaker?.ShakeOnGroundHit(duration: 0.5f, multiplier: 8);
        Flash();
        GroundWave.Show(XZ with { Y = GameController.RoadMiddleZ }, MoveDirectionX, "fxExplosion");

        foreach (var unit in GetVictims(Battle.UnitRegister.Units))
            Scorch(unit, Params.CephalopodaUltDamage);

        if (Battle.LeftTeam.BattleBus?.CarBehaviour is { } bus)
            Scorch(bus, (int)(busFraction * bus.HealthPoints.Max));
    }

    static void Flash()
    {
        if (Battle.BattleEffects.Camera is not { } camera)
            return;

        var overlay = ScreenColorOverlay.GetOrAdd(camera);
        new Sequence()
            .Append(overlay.TweenColor(Color.Lerp(overlay.OverlayColor, Color.White, FlashStrength), FlashSeconds))
            .Append(overlay.TweenColor(overlay.OverlayColor, AfterglowSeconds))
            .LinkedTo(camera.Object);
    }

    /// <summary>Returns the units that a strike hits. The ultimate strikes also hit the bus, but by a share of its health.</summary>
    static ICommonBehaviour[] GetVictims(IEnumerable<ICommonBehaviour> units) =>
        [.. units.Where(it => it is not (BusBehaviour or BarricadeBehaviour or CephalopodaBehaviour))];

    void Scorch(ICommonBehaviour unit, int damage) =>
        AttackManager.DoAttack(this, unit, damage, DamageType.Fire, dmgDirX: -1, options => options.DenySpawnDamageEffect = true);

    /// <summary>The boss takes hits like a base: without blood or critical hits.</summary>
    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;

        BattleUnit.ColorController.BlinkOnHit(BlinkStrength);
        if (options.PlaySound)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.BarricadeAttacked(audioSources));

        options.PlaySound = false;
        options.Critical = false;
        options.DenySpawnDamageEffect = true;

        return base.Attacked(dealer, damage, dmgType, dmgDirX, options);
    }

    public override Vector2 GetDieAnimationScaleX() => new(MoveDirectionX, 1);

    protected override void Die()
    {
        new SceneObject("death explosions", Battle.BattleEffects.EffectsParent) { Position = XYZ }
            .Add<FxCephalopodaDeathExplosions>().PlayExplosions();

        // Removes the tint.
        BattleUnit.ColorController.SetMainColor(Color.White.WithAlpha(0));
        KillOwnSide();
        base.Die();

        // The boss's own body is gone before the last zombie has climbed out of the ground.
        Battle.RunRoutineOnSceneObject(CoKillLatecomers(), Segment.FixedStep);
    }

    IEnumerator<float> CoKillLatecomers()
    {
        while (true)
        {
            yield return Timing.WaitForFrame;
            KillOwnSide();
        }
    }

    void KillOwnSide()
    {
        // Far more than any unit has, but short enough to be read over its head.
        const int fatalDamage = 9999;
        foreach (var unit in GetVictims(Battle.UnitRegister.RightUnits))
        {
            if (unit.IsDead || unit is CommonUnitBehaviour { IsImmortal: true })
                continue;

            var damageType = FireManager.CanBurnTarget(unit) ? DamageType.Fire : DamageType.Melee;
            AttackManager.DoAttack(this, unit, fatalDamage, damageType, dmgDirX: -1, options =>
            {
                options.DenySpawnDamageEffect = true;
                options.DamagePastShield = true;
            });
        }
    }
}
