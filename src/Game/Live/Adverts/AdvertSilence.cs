namespace Skelmoor;

/// <summary>Holds music and the game's sounds back during an advert. Beginning or ending twice does no harm.</summary>
sealed class AdvertSilence
{
    bool isSilent;

    /// <summary>The sound manager whose sounds wait for the end of the advert.</summary>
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
