namespace Skelmoor;

/// <summary>Fires invisible burning bullets, and shows a flame while he fires.</summary>
[BehaviourOf(CreatureType.h_flamethrower)]
public sealed class FlamethrowerBehaviour : HumanRangeBehaviour
{
    static readonly Vector3 nozzleOffset = new(27, 27, -0.1f);

    Particles? fireEffect;
    AudioSource? flamethrowerSource;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        // Attached to the figure, the flame turns with the unit. A sandstorm shortens it along with the weapon's range.
        fireEffect = GameController.Instance.BattleEffects.CreateFlamethrowerFire(
            BattleUnit.Animator.Object, nozzleOffset, Weapon.RangeRadius);
        flamethrowerSource = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        // The hiss is so long that it has to pause with the game.
        SoundManager.Instance?.AddBattleAudioChecker(flamethrowerSource, isGamePaused => !isGamePaused);
    }

    protected override bool WillOnlyMeleeAttackTarget(ICommonBehaviour target)
    {
        // Two flamethrowers that can't burn each other would stand there forever.
        bool wouldStandForEver = !GameController.Instance.BattleMode.AllowsStandoff && target.GetResist(DamageType.Fire) >= 1;
        return wouldStandForEver || base.WillOnlyMeleeAttackTarget(target);
    }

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
