namespace Skelmoor;

/// <summary>His bullets burn and can't be seen. What is seen and heard is a flame, for as long as he fires.</summary>
[BehaviourOf(CreatureType.h_flamethrower)]
public sealed class FlamethrowerBehaviour : HumanRangeBehaviour
{
    static readonly Vector3 nozzle = new(27, 27, -0.1f);

    Particles? fireEffect;
    AudioSource? flamethrowerSource;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        // On the figure it turns with him, and a sandstorm shortens it with his range.
        fireEffect = GameController.Instance.BattleEffects.MakeFlamethrowerFire(BattleUnit.Animator.Object, nozzle, Weapon.RangeRadius);
        flamethrowerSource = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        SoundManager.Instance?.AddBattleAudioChecker(flamethrowerSource, static isGamePaused => !isGamePaused);
    }

    /// <summary>In the arena two who can't burn each other would stand there for ever.</summary>
    protected override bool WillOnlyMeleeAttackTarget(ICommonBehaviour target) =>
        base.WillOnlyMeleeAttackTarget(target) || GameController.Settings.Mode == GameController.Mode.PvP && target.GetResist(DamageType.Fire) >= 1;

    public override void ClipChangingCallback(int clip)
    {
        base.ClipChangingCallback(clip);
        if (clip != ClipFire)
        {
            fireEffect?.Stop();
            flamethrowerSource?.Stop();
            return;
        }
        fireEffect?.Play();
        if (flamethrowerSource is { IsPlaying: false })
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayFlamethrower(flamethrowerSource));
    }
}
