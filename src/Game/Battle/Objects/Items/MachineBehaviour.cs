using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// An item that works automatically and wears out. If it is destroyed, it explodes; if it wears out, it just falls apart. The lengths of
/// its clips decide how long each action takes.
/// </summary>
public abstract class MachineBehaviour : DestructibleItem, ISpawnable
{
    /// <summary>The pictures of its remains, after an explosion and after wearing out.</summary>
    const string ExplodedRemains = "wreck", WornOutRemains = "heap";

    /// <summary>Direction of the machine: 1 or -1.</summary>
    protected virtual int MoveDirectionX => 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        Width = 2 * Footprint.Radius;
        Depth = 2 * Footprint.Radius;
        // Bullets can't hit it while it is falling.
        Footprint.Enabled = false;
        Animator.Event += OnAnimationEvent;
        InitSounds();
    }

    public void InitSpawnable(Spawner.SpawnInfo spawnInfo) => Init(spawnInfo);

    protected virtual void OnAnimationEvent()
    {
        if (Animator.State == ClipData.HashSpawn)
            ItemBody.ShowLanding(XYZ);
    }

    public bool IsClipEnded(int clipHash) => Animator.State == clipHash && Animator.NormalizedTime >= 1;

    /// <summary>Waits until the clip has ended, or the machine's death has replaced it.</summary>
    protected IEnumerator<float> CoPlay(int clipHash)
    {
        Animator.Play(clipHash, ClipData.StartTime);
        while (!IsDead && !IsClipEnded(clipHash))
            yield return Timing.WaitForFrame;
    }

    protected virtual IEnumerator<float> CoSpawn()
    {
        yield return Timing.WaitFor(CoPlay(ClipData.HashSpawn));
        Footprint.Enabled = !IsDead;
    }

    /// <summary>Whether the machine is alive and has to wait until this fixed time.</summary>
    protected bool IsWaitingUntil(double end) => !IsDead && !Clock.HasReached(end);

    /// <summary>Makes the machine lose health by hitting itself.</summary>
    protected void WearDown(int damage, int dmgDirX) => AttackManager.DoAttack(this, this, damage, DamageType.Melee, dmgDirX);

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;

        bool isKill = CommonAttacked(dealer, damage, dmgType, dmgDirX, options);
        DoBlinkOnHit();

        bool isWornOut = dealer == this;
        if (isKill)
            this.RunRoutineOnSceneObject(CoDie(explode: !isWornOut), Segment.FixedStep);

        base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        return isKill;
    }

    protected virtual void OnDying() { }

    IEnumerator<float> CoDie(bool explode)
    {
        OnDying();
        SoundManager.TryPlayOn<SoundsBattle>(it => it.ObjectExplosion(AudioSource));

        if (explode)
            GameController.Instance.AoeTemplates.Spawn(Aoe.Template.SmallFireExplosion, XYZ, SpawnInfo);

        var (clip, remains) = explode ? (ClipData.HashDeath, ExplodedRemains) : (ClipData.HashSuicide, WornOutRemains);
        Footprint.Enabled = false;
        Animator.Play(clip, ClipData.StartTime);

        while (!IsClipEnded(clip))
            yield return Timing.WaitForFrame;

        if (BattleEffects.IsShown)
            CorpseManager.SpawnStandingDecal(Assets.RequireSprite($"{CreatureType}/{remains}"), XYZ, MoveDirectionX);

        Destroy();
    }
}
