namespace Skelmoor;

/// <summary>Silences battle sounds during a pause, and makes them quiet after the battle.</summary>
public sealed partial class SoundManager
{
    /// <summary>Returns whether a source should play now.</summary>
    public delegate bool BattleAudioCheckerDelegate(bool isGamePaused);

    /// <summary>Volume of battle sounds after the end, in decibels.</summary>
    public const float BattleFadeVolume = -24;

    /// <summary>Duration of the fade to <see cref="BattleFadeVolume"/>, in seconds of game time.</summary>
    public const float BattleSoundFadeTime = 5;

    readonly Dictionary<AudioSource, BattleAudioCheckerDelegate> battleAudioCheckers = [];
    Tween? battleFadeTween;

    /// <summary>Volume of battle sounds after a pause, in decibels.</summary>
    float resumeBattleVolume;

    public bool IsBattlePaused { get; private set; }

    public float GetBattleVolume() => BattleSoundGroup.Decibels;

    public void SetBattleVolume(float v) => BattleSoundGroup.Decibels = v;

    /// <summary>Resets battle sounds to full volume, and forgets those of the last battle.</summary>
    public void ResetBattleSounds()
    {
        battleFadeTween?.Kill();
        SetBattleVolume(MixerNormalVolume);
        resumeBattleVolume = MixerNormalVolume;
        battleAudioCheckers.Clear();
        IsBattlePaused = false;
        AudioPlayer.Instance.EndDucking(this);
    }

    /// <summary>
    /// Asks the checker whenever the battle is paused or resumed, and pauses the source if it returns false. Only needed for long sounds;
    /// short ones end unheard.
    /// </summary>
    public void AddBattleAudioChecker(AudioSource source, BattleAudioCheckerDelegate checker)
    {
        if (!battleAudioCheckers.TryAdd(source, checker))
            throw new InvalidOperationException("Already have checker for audioSource");
    }

    /// <summary>Fades the sounds to a low volume after a battle.</summary>
    public void FadeBattleSounds()
    {
        if (battleFadeTween != null)
            return;

        resumeBattleVolume = BattleFadeVolume;
        battleFadeTween = Tweener.To(GetBattleVolume, SetBattleVolume, BattleFadeVolume, BattleSoundFadeTime)
            .OnKill(() => battleFadeTween = null);
    }

    public void PauseBattleSounds()
    {
        IsBattlePaused = true;
        AudioPlayer.Instance.BeginDucking(this);
        battleFadeTween?.Kill();
        SetBattleVolume(MixerMuteVolume);
        UpdateBattleSources();
    }

    public void ResumeBattleSounds()
    {
        IsBattlePaused = false;
        AudioPlayer.Instance.EndDucking(this);
        battleFadeTween?.Kill();
        SetBattleVolume(resumeBattleVolume);
        UpdateBattleSources();
    }

    void UpdateBattleSources()
    {
        foreach (var (source, shouldSound) in battleAudioCheckers)
        {
            // Removing an entry doesn't disturb the loop.
            if (!source.Exists())
                battleAudioCheckers.Remove(source);
            else if (shouldSound(IsBattlePaused))
                source.Unpause();
            else
                source.Pause();
        }
    }
}
