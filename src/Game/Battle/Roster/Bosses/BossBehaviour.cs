using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The first boss. He can't be hurt while he holds his stone in front of him. He is vulnerable from lifting it until he has stamped twice,
/// with a rest in between. A stamp hits everybody on the road, including zombies.
/// </summary>
[BehaviourOf(CreatureType.z_boss)]
public sealed class BossBehaviour : ZombieBehaviour
{
    public const int DamageToBase = 5;

    const float ShakeDuration = 2, ColliderRadius = 25;
    const float BarricadeClearX = 120, VisualOffsetFactor = 0.45f, MaxVisualOffset = 41;
    const int WalkCycles = 2, IdleMin = 3, IdleMax = 10;

    /// <summary>The idle clip with the stone in front of him.</summary>
    static readonly int hashImmortalIdle = ClipData.Hash("Idle2");

    /// <summary>Whether hits currently hurt the boss.</summary>
    public bool IsMortal
    {
        get;
        private set
        {
            field = value;
            BattleUnit.SetShieldEffects(!value);
        }
    } = true;

    public override bool CanBePushed => false;

    public override bool HitsFromAnywhere => true;

    public override Vector2? FixedVisualOffset => new Vector2(GetVisualOffsetX(XZ.X), 0);

    /// <summary>Returns the horizontal offset at which the boss is drawn: to the left near the barricade, which would hide him.</summary>
    public static float GetVisualOffsetX(float x) => Math.Clamp((BarricadeClearX - x) * VisualOffsetFactor, -MaxVisualOffset, 0);

    /// <summary>Whether the boss has left the barricade; true if there is none.</summary>
    bool IsOnRoad => GameController.Instance.RightTeam.Base is not { } barricade || XZ.X < barricade.XZ.X;

    public override void SpawnerInitialization(Spawner.SpawnInfo info)
    {
        info.BattleUnit!.Footprint!.Radius = ColliderRadius;
        base.SpawnerInitialization(info);
    }

    protected override void CustomZombieInit()
    {
        // His clips mark a kick with the freeze event, because the ordinary event is the blow.
        BattleUnit.Animator.Freeze += OnKick;
        FaceMoveDirection();
    }

    void OnKick() => SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBossKick(BattleUnit.AudioSource));

    protected override IEnumerator<float> CoMain()
    {
        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();
            SetTarget(Targeter.GetMeleeTarget(Target, ExtraMoveX));
            yield return Timing.WaitFor(DoWalk());

            if (Target == null)
                yield return Timing.WaitFor(DoIdle(BattleUnit.GetClip(hashImmortalIdle), isMortal: false));

            yield return Timing.WaitFor(DoAttack());
            yield return Timing.WaitFor(DoIdle(ClipIdle, isMortal: true));
            yield return Timing.WaitFor(DoAttack());

            if (!IsDead && IsAwayFromBattlefield())
                Destroy();
        }
    }

    IEnumerator<float> DoWalk()
    {
        IsMortal = false;

        int cyclesLeft = WalkCycles;
        while (cyclesLeft > 0 && !IsDead)
        {
            // Inside the barricade a cycle doesn't count. It may end at once, so this loop needs its own pause.
            if (IsOnRoad)
                cyclesLeft--;
            else
                yield return Timing.WaitForFrame;

            if (!IsDead)
                yield return Timing.WaitFor(CoWalk());
        }
    }

    IEnumerator<float> DoIdle(int clip, bool isMortal)
    {
        if (IsDead)
            yield break;

        IsMortal = isMortal;
        int repetitions = GameController.Instance.Dice.Next(IdleMin, IdleMax + 1);
        for (int i = 0; i < repetitions && !IsDead; i++)
            yield return Timing.WaitFor(CoIdle(clip));
    }

    IEnumerator<float> DoAttack()
    {
        if (IsDead)
            yield break;

        IsMortal = true;
        yield return Timing.WaitFor(CoAttack());
    }

    /// <summary>Stamps on the ground, which hits everybody on the road at any distance, except other bosses.</summary>
    public override bool Attack(bool isCritical)
    {
        var battle = GameController.Instance;

        // Only startles the crows, which fly away from any noise.
        Events.Instance.RaiseBattleNoise(noiseAmount: 0);
        battle.BattleEffects.Shaker?.ShakeOnGroundHit(ShakeDuration, multiplier: 1);
        GroundWave.Show(XZ + BattleUnit.VisualOffset, MoveDirectionX);

        foreach (var unit in battle.UnitRegister.Units.Where(it => it is not BossBehaviour).ToArray())
        {
            int damage = UnitsManager.IsBase(unit.CreatureType) ? DamageToBase : Creature.MeleeDamage.Value;
            AttackManager.DoAttack(this, unit, damage, DamageType.Melee, MoveDirectionX);
        }

        return true;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsMortal)
            return base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        // While the boss holds his stone, a hit only makes sparks.
        options.Critical = false;
        return base.Attacked(dealer, damage: 0, DamageType.ImmortalBoss, dmgDirX, options);
    }
}
