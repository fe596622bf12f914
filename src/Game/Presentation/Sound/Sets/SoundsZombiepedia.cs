namespace Skelmoor;

/// <summary>The sounds of the zombie book's pages.</summary>
public sealed class SoundsZombiepedia : SoundSet
{
    readonly SoundClip[] soundsPages = LoadTakesByFieldName();
    readonly SoundClip[] soundsPagesFast = LoadTakesByFieldName();
    readonly SoundClip soundLastPage = LoadByFieldName();
    int lastZombiepediaPageTurnSoundPlayed = -1;
    int lastZombiepediaFastPageTurnSound = -1;

    public void PlayZombiepediaPageFlip(bool fastFlip)
    {
        var page = fastFlip
            ? Manager.GetRandomArrayElement(soundsPagesFast, ref lastZombiepediaFastPageTurnSound)
            : Manager.GetRandomArrayElement(soundsPages, ref lastZombiepediaPageTurnSoundPlayed);
        PlayCommon(page, common => common.SourceGuiAddit);
    }

    /// <summary>Plays the sound of trying to turn past the first or last page.</summary>
    public void PlayZombiepediaOutsidePage() => PlayCommon(soundLastPage, common => common.SourceGuiAddit);
}
