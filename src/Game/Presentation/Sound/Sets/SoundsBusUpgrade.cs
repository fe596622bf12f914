namespace Skelmoor;

/// <summary>The sounds of the garage.</summary>
public sealed class SoundsBusUpgrade : SoundSet
{
    readonly SoundClip soundBusSpray = LoadClip();
    readonly SoundClip soundBusPartMount = LoadClip();
    readonly SoundClip soundBusPartUnMount = LoadClip();

    public void PlayBusSpray() => PlayCommon(soundBusSpray, common => common.SourceGuiAddit);

    public void PlayBusPartMount(bool isMounted) =>
        PlayCommon(isMounted ? soundBusPartMount : soundBusPartUnMount, common => common.SourceGuiAddit);
}
