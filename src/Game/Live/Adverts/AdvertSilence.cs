namespace Skelmoor;

/// <summary>Pauses music and sounds during an advert. Repeated calls have no effect.</summary>
sealed class AdvertSilence
{
    bool isSilent;

    /// <summary>The sound manager that was suspended for the advert.</summary>
    SoundManager? suspended;

    public void Begin()
    {
        if (isSilent)
            return;
        isSilent = true;
        AudioPlayer.Instance.PauseMusic();
        suspended = SoundManager.Instance;
        suspended?.IncreaseSuspendSoundsCounter();
    }

    public void End()
    {
        if (!isSilent)
            return;
        isSilent = false;
        suspended?.DecreaseSuspendSoundsCounter();
        suspended = null;
        AudioPlayer.Instance.ResumeMusic();
    }
}
