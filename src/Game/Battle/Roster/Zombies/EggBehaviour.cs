using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Never moves. Bullets can't hurt it while it is closed. Other hits make it hatch a sphere and stay open for a while.</summary>
[BehaviourOf(CreatureType.z_egg)]
public sealed class EggBehaviour : ZombieBehaviour
{
    const float SphereOffsetZ = 0.01f;

    double previousSpawnTime;

    /// <summary>Whether the egg was hurt, and will hatch a sphere as soon as it is closed.</summary>
    bool requireSpawnSphere;

    public bool IsOpen { get; private set; }

    public override bool DeflectsBullets => !IsOpen;

    protected override void CustomZombieInit()
    {
        // A closed egg shimmers.
        BattleUnit.SetShieldEffects(true);
        Creature.HealthPoints.Subtracted += OnHpSubtracted;
    }

    void OnHpSubtracted()
    {
        if (!IsDead)
            requireSpawnSphere = true;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (!DeflectsBullets || dmgType != DamageType.Range)
            return base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        if (!IsDead && !options.DenySpawnDamageEffect)
            SpawnDamageEffect(dealer, dmgDirX, damageValue: 0, DamageType.Range, needSparkSpawn: true);

        return false;
    }

    protected override IEnumerator<float> CoMain()
    {
        int direction = MoveDirectionX;
        // Only the picture turns, so this doesn't use the battle's dice.
        if (WaitingBeforeMoving)
            direction = GameRandom.Shared.Next(2) == 0 ? -1 : 1;

        Scale = new Vector2(direction, 1);

        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();

            // If the cooldown ends together with a clip, the egg stays open for one clip more. So with a cooldown of 6 s and a clip of
            // 1 s, the player sees it open for 7 s.
            if (IsOpen && Clock.Fixed > previousSpawnTime + BattleParams.Instance.EggChargeCooldown + Clock.Tolerance)
                SetOpen(false);

            if (IsOpen)
                yield return Timing.WaitFor(CoPlayClipOnce(ClipData.HashIdleCharging));
            else
                yield return Timing.WaitFor(requireSpawnSphere ? CoHatch() : CoPlayClipOnce(ClipIdle));
        }
    }

    void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        BattleUnit.SetShieldEffects(!isOpen);
    }

    IEnumerator<float> CoHatch()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayHatching(BattleUnit.AudioSource));
        yield return Timing.WaitFor(CoPlayClipOnce(ClipSpecial));

        if (IsDead)
            yield break;

        requireSpawnSphere = false;
        SetOpen(true);
        SpawnSphere();
        previousSpawnTime = Clock.Fixed;
    }

    void SpawnSphere() =>
        SpawnInfo.Spawner.SpawnUnit(new Spawner.Options(CreatureType.z_sphere, XZ.X, XZ.Y - SphereOffsetZ, SpawnInfo.Options.Level));

    protected override void Die()
    {
        GameController.Instance.BattleEffects.SpawnAlienDeathExplosion(XYZ);
        base.Die();
    }

    protected override void PlayDeathSound() => SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlayEggDeath());
}
