namespace Skelmoor;

/// <summary>Silences the sounds of a battle in its pause, and lets them grow faint when it is over.</summary>
public sealed partial class SoundManager
{
    /// <summary>Returns whether a source should play now.</summary>
    public delegate bool BattleAudioCheckerDelegate(bool isGamePaused);

    /// <summary>Decibels of a battle's sounds after its end.</summary>
    public const float BattleFadeVolume = -24;

    /// <summary>How long the sounds take to grow faint, in seconds of game time.</summary>
    public const float BattleSoundFadeTime = 5;

    readonly Dictionary<AudioSource, BattleAudioCheckerDelegate> battleAudioCheckers = [];
    Tween? battleFadeTween;

    /// <summary>Decibels of the battle's sounds after a pause.</summary>
    float resumeBattleVolume;

    public bool IsBattlePaused { get; private set; }

    public float GetBattleVolume() => BattleSoundGroup.Decibels;

    public void SetBattleVolume(float v) => BattleSoundGroup.Decibels = v;

    /// <summary>Sets the battle's sounds to full volume, and forgets those of the last battle.</summary>
    public void ResetBattleSounds()
    {
        battleFadeTween?.Kill();
        SetBattleVolume(MixerNormalVolume);
        resumeBattleVolume = MixerNormalVolume;
        battleAudioCheckers.Clear();
        IsBattlePaused = false;
        AudioPlayer.Instance.EndDucking(this);
    }

    /// <summary>Stops a source in pauses, as the checker says. Only long sounds need it: a short one ends unheard.</summary>
    public void AddBattleAudioChecker(AudioSource source, BattleAudioCheckerDelegate checker)
    {
        if (!battleAudioCheckers.TryAdd(source, checker))
            throw new InvalidOperationException("Already have checker for audioSource");
    }

    /// <summary>Lets the sounds of a battle that is over grow faint.</summary>
    public void FadeBattleSounds()
    {
        if (battleFadeTween != null)
            return;
        resumeBattleVolume = BattleFadeVolume;
        battleFadeTween = Motion.To(GetBattleVolume, SetBattleVolume, BattleFadeVolume, BattleSoundFadeTime)
            .OnKill(() => battleFadeTween = null);
    }

    public void PauseBattleSounds()
    {
        IsBattlePaused = true;
        AudioPlayer.Instance.DuckFor(this);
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
            if (!source.Exists())
                battleAudioCheckers.Remove(source);
            else if (shouldSound(IsBattlePaused))
                source.Unpause();
            else
                source.Pause();
        }
    }
}
