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
    }

    public void End()
    {
        if (!isMuted)
            return;

        isMuted = false;
        suspendedSounds?.DecreaseSuspendSoundsCounter();
        suspendedSounds = null;
        AudioPlayer.Instance.ResumeMusic();
    }
}
