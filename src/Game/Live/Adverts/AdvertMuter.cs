namespace Skelmoor;

/// <summary>Pauses music and sounds during an advert. Repeated calls have no effect.</summary>
sealed class AdvertMuter
{
    bool isMuted;

    /// <summary>The sound manager that was suspended for the advert.</summary>
    SoundManager? suspendedSounds;

    public void Begin()
    {
        if (isMuted)
            return;

        isMuted = true;
        AudioPlayer.Instance.PauseMusic();
        suspendedSounds = SoundManager.Instance;
        suspendedSounds?.IncreaseSuspendSoundsCounter();

        // Loops such as rain are still playing when an advert follows a battle.
        SoundManager.BattleSoundGroup.Paused = true;
    }

    public void End()
    {
        if (!isMuted)
            return;

        isMuted = false;
        SoundManager.BattleSoundGroup.Paused = false;
        suspendedSounds?.DecreaseSuspendSoundsCounter();
        suspendedSounds = null;
        AudioPlayer.Instance.ResumeMusic();
    }
}
