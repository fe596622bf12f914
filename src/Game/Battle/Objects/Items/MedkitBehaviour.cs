/*
 * Heals in pulses from a single routine, CoMain, which starts when the medkit has landed or, if a
 * unit placed it, at once. InitSpawnable has to be called before OnStart and chooses between these
 * two ways. Each pulse is a separate HealExplosion object, whose callback shows the green zone the
 * first time. After the last pulse the routine fades out hearts and zone and destroys the object,
 * and OnDisable takes the medkit out of the unit register.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A medkit on the road, drawn as a tea urn. It heals nearby units of its side a few times, each with a <see cref="HealExplosion"/>, and
/// then tips over. It can't be attacked.
/// </summary>
public sealed class MedkitBehaviour : Component, ISpawnable
{
    const float GreenZoneFadeInTime = 0.8f, GreenZoneFadeOutTime = 0.8f;

    /// <summary>How long a heart is visible. The medkit waits for the last one, even in a battle that isn't drawn.</summary>
    const float HeartSeconds = 0.9f;
    const float HeartSize = 0.6f;

    static readonly Vector2 heartArea = new(128, 16);

    readonly FxEmitRateController particlesControler = new();
    Spawner.SpawnInfo spawnInfo = null!;
    Animator startAnimation = null!;
    Particles? particles;
    SpriteRenderer? greenZone;
    Tween? greenZoneTween;
    bool initCalled;

    public CreatureType CreatureType => CreatureType.item_medkit;

    /// <summary>
    /// The position on the road: the vector's Y is the world's Z, and setting it keeps the height.
    /// </summary>
    public Vector2 XZ
    {
        get => new(Object.WorldPosition.X, Object.WorldPosition.Z);
        set => Object.WorldPosition = new Vector3(value.X, Object.WorldPosition.Y, value.Y);
    }

    protected override void OnCreate()
    {
        startAnimation = ItemBody.AddTo(Object, CreatureType);
        particles = GameController.Instance.BattleEffects.CreateHealParticles(startAnimation.Object.Parent, Vector3.Zero);
        if (particles == null)
            return;

        particles.EmitterSize = heartArea;
        particles.Size = HeartSize;
        particles.Lifetime = HeartSeconds;
    }

    public void InitSpawnable(Spawner.SpawnInfo spawnInfo)
    {
        initCalled = true;
        this.spawnInfo = spawnInfo;

        // A medkit placed by a unit is ready at once; others fall from the roof rack.
        if (spawnInfo.SpawnedByUnit != CreatureType.None)
        {
            OnMedkitDropped();
            return;
        }

        // The event in the spawn clip marks the impact, which can come before the clip's end.
        startAnimation.Event += OnMedkitDropped;
        startAnimation.Play(ClipData.HashSpawn, ClipData.StartTime);
    }

    protected override void OnStart()
    {
        if (!initCalled)
            throw new InvalidOperationException("!initCalled");
    }

    public void OnMedkitDropped()
    {
        // Later clips may raise events too, and each would start another CoMain. Without a
        // subscription this does nothing.
        startAnimation.Event -= OnMedkitDropped;
        if (startAnimation.State == ClipData.HashSpawn)
            GameController.Instance.BattleEffects.SpawnDust(Object.WorldPosition, small: true);

        this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    IEnumerator<float> CoMain()
    {
        GameController.Instance.UnitRegister.Medkits.Add(this);
        particlesControler.EmitMax(particles);

        // The first pulse is due at once, and there is no delay after the last. With 3 pulses and
        // a delay of 2 seconds, they come at about 0, 2 and 4, and the ending starts right after
        // the third.
        double nextPulseTime = Clock.Fixed;
        for (int pulse = 0; pulse < BattleParams.Instance.MedkitHealCount; pulse++)
        {
            while (!Clock.HasReached(nextPulseTime))
                yield return Timing.WaitForFrame;

            Heal();
            nextPulseTime = Clock.Fixed + BattleParams.Instance.MedkitHealDelaySec;
        }

        particlesControler.EmitFromMaxToMin(particles, FxEmitRateController.EmitReason.MedkitExplosion);
        // Hiding the zone kills a fade-in that is still running, so this gives it time to finish.
        yield return Timing.WaitForSeconds(GreenZoneFadeInTime);
        HideGreenZone();
        startAnimation.Play(ClipData.HashDeath);
        // Waits 0.9 + 0.8 = 1.7 seconds. The zone is a child of this object, so destroying it
        // earlier would cut off the fade.
        yield return Timing.WaitForSeconds(HeartSeconds + GreenZoneFadeOutTime);
        Destroy();
    }

    void Heal()
    {
        // During the first pulse the medkit is still landing.
        bool isLanding = startAnimation.State == ClipData.HashSpawn && startAnimation.NormalizedTime < 1;
        if (!isLanding)
            startAnimation.Play(ClipData.HashSpecial, ClipData.StartTime);

        var spawner = spawnInfo.Spawner;
        // The cast below drops the fraction, so 12.9 heals 12.
        float healing = spawner.UnitUpgradesProvider.GetItemParameterValue(
            CreatureType, BattleItemUpgradeManager.UpgradeType.Healing, spawnInfo);
        var pulse = HealExplosion.CreateUnder(Object);
        pulse.Init(spawner.Team, (int)healing);

        pulse.Explode(() =>
        {
            ShowGreenZone();
            pulse.Object.Destroy();
        });
    }

    public void ShowGreenZone()
    {
        // The zone is created once and kept for the later pulses. In a battle that isn't drawn it
        // stays null, and the fades do nothing.
        if (!BattleEffects.IsShown || greenZone != null)
            return;

        greenZone = HealExplosion.CreateGroundObject("green zone", Object)
            .Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/tea-zone"), Tint = Color.White.WithAlpha(0) });
        FadeGreenZone(alpha: 1, GreenZoneFadeInTime);
    }

    public void HideGreenZone() => FadeGreenZone(alpha: 0, GreenZoneFadeOutTime);

    void FadeGreenZone(float alpha, float seconds)
    {
        // Two tweens would otherwise pull the same alpha in different directions.
        greenZoneTween?.Kill();
        greenZoneTween = greenZone?.TweenAlpha(alpha, seconds);
    }

    public void Destroy()
    {
        greenZoneTween?.Kill();
        Object.Destroy();
    }

    protected override void OnDisable()
    {
        particlesControler.StopMinToMaxEmit();
        // The battle may already be gone when the medkit is disabled.
        if (GameController.Instance.Exists())
            GameController.Instance.UnitRegister.Medkits.Remove(this);
    }
}
