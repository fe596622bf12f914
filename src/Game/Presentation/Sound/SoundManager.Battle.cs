namespace Skelmoor;

/// <summary>The sounds of a battle rest with it and grow faint when it is over.</summary>
public sealed partial class SoundManager
{
    /// <summary>Says whether a source should sound now.</summary>
    public delegate bool BattleAudioCheckerDelegate(bool isGamePaused);

    /// <summary>Decibels.</summary>
    public const float BattleFadeVolume = -24;

    /// <summary>Seconds of game time.</summary>
    public const float BattleSoundFadeTime = 5;

    readonly Dictionary<AudioSource, BattleAudioCheckerDelegate> battleAudioCheckers = [];
    Tween? battleFadeTween;
    float resumeBattleVolume;

    public bool IsBattlePaused { get; private set; }

    public float GetBattleVolume() => BattleSoundGroup.Decibels;

    public void SetBattleVolume(float v) => BattleSoundGroup.Decibels = v;

    /// <summary>Forgets the sounds of the last battle.</summary>
    public void ResetBattleSounds()
    {
        battleFadeTween?.Kill();
        SetBattleVolume(MixerNormalVolume);
        resumeBattleVolume = MixerNormalVolume;
        battleAudioCheckers.Clear();
        IsBattlePaused = false;
        AudioPlayer.Instance.EndDucking(this);
    }

    /// <summary>For long sounds, which a pause has to hold: a short one may run out unheard.</summary>
    public void AddBattleAudioChecker(AudioSource source, BattleAudioCheckerDelegate checker)
    {
        if (!battleAudioCheckers.TryAdd(source, checker))
            throw new InvalidOperationException("Already have checker for audioSource");
    }

    /// <summary>The battle is over.</summary>
    public void FadeBattleSounds()
    {
        if (battleFadeTween != null)
            return;
        battleFadeTween = Motion.To(GetBattleVolume, SetBattleVolume, BattleFadeVolume, BattleSoundFadeTime)
            .OnKill(() => battleFadeTween = null);
    }

    public void PauseBattleSounds()
    {
        IsBattlePaused = true;
        AudioPlayer.Instance.DuckFor(this);
        if (battleFadeTween != null)
        {
            battleFadeTween.Kill();
            resumeBattleVolume = BattleFadeVolume;
        }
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
            if (!source.Exists())
                battleAudioCheckers.Remove(source);
            else if (shouldSound(IsBattlePaused))
                source.Unpause();
            else
                source.Pause();
        }
    }
}
