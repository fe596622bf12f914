namespace Skelmoor;

/// <summary>Pauses music and sounds during an advert. Repeated calls have no effect.</summary>
sealed class AdvertMuter
{
    bool isMuted;

    /// <summary>The sound manager that was suspended for the advert.</summary>
    SoundManager? suspended;

    public void Begin()
    {
        if (isMuted)
            return;

        isMuted = true;
        AudioPlayer.Instance.PauseMusic();
        suspended = SoundManager.Instance;
        suspended?.IncreaseSuspendSoundsCounter();
    }

    public void End()
    {
        if (!isMuted)
            return;

        isMuted = false;
        suspended?.DecreaseSuspendSoundsCounter();
        suspended = null;
        AudioPlayer.Instance.ResumeMusic();
    }
}
