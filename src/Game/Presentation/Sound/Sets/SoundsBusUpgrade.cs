/*
 * Plays the garage's spray and the mounting or removal of a bus part on SourceGuiAddit of
 * SoundsCommon, because this set has no source of its own.
 */
namespace Skelmoor;

/// <summary>The sounds of the garage.</summary>
public sealed class SoundsBusUpgrade : SoundSet
{
    readonly SoundClip soundBusSpray = LoadByFieldName();
    readonly SoundClip soundBusPartMount = LoadByFieldName();
    readonly SoundClip soundBusPartUnMount = LoadByFieldName();

    public void PlayBusSpray() => PlayCommon(soundBusSpray, common => common.SourceGuiAddit);

    public void PlayBusPartMount(bool isMounted) =>
        PlayCommon(isMounted ? soundBusPartMount : soundBusPartUnMount, common => common.SourceGuiAddit);
}
