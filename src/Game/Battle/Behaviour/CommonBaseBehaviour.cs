using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Anything on the road that doesn't walk: the bases of both sides, and items from the roof rack.</summary>
public abstract class CommonBaseBehaviour : CommonBehaviour
{
    /// <summary>Added to the height of damage numbers over items, which are lower than bases.</summary>
    protected const float DefaultDamageTextOffsetY = -10;

    const int SoundSourceCount = 5;

    /// <summary>Number of cracks, one per second, that destroy a base without defenders, because nothing is left to decide.</summary>
    const int CracksToCollapse = 8;

    readonly FxEmitRateController healParticlesController = new();
    readonly List<AudioSource> audioSources = [];
    Sequence? maskAnim;
    Particles? healParticles;

    /// <summary>Raised by the hit that destroys the base.</summary>
    public event Action BaseDestroyed = delegate { };

    /// <summary>Raised when the explosions are over and the battle can end.</summary>
    public event Action ExplosionsFinished = delegate { };

    /// <summary>Empty until the derived class sets the real ones.</summary>
    public HealthPoints HealthPoints { get; set; } = new(0, 0);

    /// <summary>The bar that shows the base's health; null without a window.</summary>
    public FxHealthBar? HealthBar { get; protected set; }

    /// <summary>The pictures that blink white on a hit.</summary>
    protected List<Renderer> BlinkMasks { get; } = [];

    /// <summary>Plays the engine and the explosions. Hits use other sources.</summary>
    public AudioSource AudioSource { get; private set; } = null!;

    public override CreatureInstance? Creature { get; set; }
    public override bool IsDead => HealthPoints.IsEmpty || base.IsDead;

    /// <summary>Always 1, because bases and items never turn.</summary>
    public override Vector2 Scale
    {
        get => Vector2.One;
        set { }
    }

    /// <summary>Whether the base can be repaired.</summary>
    public virtual bool CanHeal => !HealthPoints.IsMax;

    protected override void OnDisable()
    {
        StopHealParticles();
        if (GameController.Instance.Exists())
            GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    protected override void OnDestroy() => maskAnim?.Kill();

    /// <summary>Returns where healing sparkles rise, relative to the base.</summary>
    protected virtual Vector3 GetPositionForHealParticles() => new(0, 40, 1);

    protected void InitSounds()
    {
        for (int i = 0; i < SoundSourceCount; i++)
            audioSources.Add(Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup }));

        AudioSource = Object.Add(new AudioSource { Group = SoundManager.MasterSoundGroup });
    }

    protected void PlayBarricadeAttackedSound() => SoundManager.TryPlayOn<SoundsBattle>(it => it.BarricadeAttacked(audioSources));

    protected void PlayBarricadeExplosionSound() => SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBaseExplosion(AudioSource));

    /// <summary>
    /// Makes the base blink after a hit, unless it still blinks from an earlier one. The bus is so large that more than three flashes per
    /// second could cause a seizure.
    /// </summary>
    protected void DoBlinkOnHit()
    {
        if (maskAnim == null)
            InitMasksTween();

        bool isBlinking = maskAnim is { Paused: false, Finished: false };
        if (!isBlinking)
            maskAnim?.Restart();
    }

    /// <summary>Sets up the blink for all current <see cref="BlinkMasks"/>.</summary>
    protected void InitMasksTween()
    {
        if (BlinkMasks.Count == 0)
            return;

        // During a siege hits are so frequent that whiter blinks would hide the bus.
        var white = Color.White.WithAlpha(0.3f);
        var blink = new Sequence();
        foreach (var mask in BlinkMasks)
        {
            blink.Insert(0, mask.TweenMix(white, 0.05f));
            blink.Insert(0.05f, mask.TweenMix(white.WithAlpha(0), 0.5f));
        }

        maskAnim = blink.KeepAlive().LinkedTo(Object);
        maskAnim.Pause();
    }

    /// <summary>Shows the damage number near the hit, but at the base's depth, so that it clearly belongs to the base.</summary>
    protected void SpawnDamageTextOnHit(Vector3 pos, int dmgValue)
    {
        pos.Y += ApplySpriteOffsetY.Get(XYZ.Z) - ApplySpriteOffsetY.Get(pos.Z);
        GameController.Instance.BattleEffects.ShowDamage(pos, dmgValue, new FloatRange(-10, 10), new FloatRange(55, 70), this);
    }

    protected static void SpawnSparkOnHit(Vector3 pos) =>
        GameController.Instance.BattleEffects.Show("fxBigSpark", pos, x: new FloatRange(-10, 10), y: new FloatRange(5, 10), z: -0.02f);

    public void RaiseBaseDestroyed() => BaseDestroyed();

    /// <summary>Destroys the base: it stops being a target, and <see cref="BaseDestroyed"/> ends most battles.</summary>
    /// <param name="coEnd">shows the collapse, in fixed steps</param>
    protected void Collapse(IEnumerator<float> coEnd)
    {
        GameController.Instance.UnitRegister.UnregisterUnit(this);
        RaiseBaseDestroyed();
        this.RunRoutineOnSceneObject(coEnd, Segment.FixedStep);
    }

    /// <summary>Makes the base crumble once its last wave has come and all defenders are dead.</summary>
    /// <param name="crack">removes this much health</param>
    protected IEnumerator<float> CoCrumbleWhenAbandoned(Spawner waves, Action<int> crack)
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(1);
            // The defeat screen shows how much health the base had left, so that must not change any more.
            if (IsDead || !GameController.Instance.IsInProgress)
                yield break;

            // Each crack is one point more than its share, because the division rounds down.
            // Where bandits defend the road, the last wave is neutral.
            bool isAbandoned = GameController.Instance.AllUnitsDead(Team) && GameController.Instance.AllUnitsDead(UnitTeam.Neutral);
            if (waves.HaveWavesEnded && isAbandoned)
                crack(HealthPoints.Max / CracksToCollapse + 1);
        }
    }

    public void RaiseExplosionsFinished() => ExplosionsFinished();

    /// <summary>Subtracts a hit from the health and shows it. The caller then calls <see cref="CommonBehaviour.Attacked"/>.</summary>
    /// <returns>true if this hit killed</returns>
    protected bool CommonAttacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;

        int val = ApplyResistToDamage(dealer, dmgType, damage);
        if (val > 0)
        {
            HealthPoints.Subtract(val, options.DamagePastShield);
            SpawnDamageTextOnHit(XYZ + new Vector3(0, DefaultDamageTextOffsetY, 0), val);
        }

        SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.ObjectHit());
        if (!IsDead)
            return false;

        StopHealParticles();
        GameController.Instance.UnitRegister.UnregisterUnit(this);
        return true;
    }

    public override void Heal(int healValue)
    {
        if (IsDead || !CanHeal)
            return;

        HealthPoints.Restore(healValue);
        healParticles ??= GameController.Instance.BattleEffects.CreateHealParticles(Object, GetPositionForHealParticles());
        healParticlesController.EmitFromMaxToMin(healParticles, FxEmitRateController.EmitReason.UnitHeal);
    }

    protected void StopHealParticles() => healParticlesController.StopMinToMaxEmit();
}
